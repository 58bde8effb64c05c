/*
 * Checks which parts of the server's markup reach the page, by comparing the exact text that is
 * left. Ordinary texts lose nearly everything but their form, while pages of the staff also keep
 * buttons, fields and some styles. The game is started before each test, because the address of
 * its pictures comes from the configuration.
 */
import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../testing/game';
import { OrrinMobile } from '../application';
import { pictureUrlOf, safeMarkup, safePageMarkup } from '../shell';

/**
 * Only known once a test runs, so the rows of `test.each`, which are built when the file loads,
 * can't use it.
 */
let cdn: string;
beforeEach(async () => {
  await startGame();
  cdn = OrrinMobile.framework.config('deployment.root_cdn_url');
});

test.each([
  [
    'its form',
    '<p>Be <b>kind</b>.<br></p><ul><li>Always</li></ul>',
    '<p>Be <b>kind</b>.<br></p><ul><li>Always</li></ul>',
  ],
  ['no scripts', '<b onclick="x()">a</b><script>x()</script><svg onload="x()"></svg>', '<b>a</b>'],
  ['no frames, styles and fields', '<iframe src="https://a.test"></iframe><style>a{}</style><input>b', 'b'],
  ['no look of its own', '<p style="position:fixed" class="button" id="buy" data-id="7">Buy</p>', '<p>Buy</p>'],
  ['only links that lead outside', '<a href="javascript:x()">a</a><a href="/buy">b</a>', '<a>a</a><a>b</a>'],
  ['no pictures of strangers', '<img src="https://a.test/you.png"><img src="x">', ''],
  ['nothing where nothing came', null, ''],
])('a text of the server keeps %s', (_what, text, cleaned) => {
  expect(safeMarkup(text)).toBe(cleaned);
});

test('a text keeps the pictures of the game, and the taps that its view names', () => {
  const picture = `<img src="${cdn}axe.png">`;
  expect(safeMarkup(picture)).toBe(picture);
  const link = '<a class="shared_link" data-stub="quests/7">here</a>';
  // Only the class that is named here keeps its attributes. The other link loses `class` and
  // `data-id`, but its text stays.
  expect(safeMarkup(`${link}<a class="attack" data-id="7">Bo</a>`, 'shared_link')).toBe(`${link}<a>Bo</a>`);
});

test('a page of the staff keeps its buttons and fields, but nothing that runs', () => {
  const page = '<button class="forum_button" data-option="2">Play</button><input id="forum_button_data">';
  // Unlike in ordinary texts, a picture from elsewhere stays here and only loses its handler.
  expect(safePageMarkup(`${page}<img src="x" onerror="x()"><script>x()</script>`)).toBe(`${page}<img src="x">`);
});

test('a page of the staff shapes its text, but stays where it is put', () => {
  // Of these six properties, the four that could move or layer the paragraph are dropped.
  const style = 'position: fixed; inset: 0; z-index: 9; font-weight: 700; margin-top: -90px; text-align: center';
  expect(safePageMarkup(`<p style="${style}">Rules</p>`)).toBe(
    '<p style="font-weight: 700; text-align: center;">Rules</p>',
  );
});

test('the address of a picture is taken out of its markup', () => {
  expect(pictureUrlOf(`<div><img class="key" src="${cdn}key.png" onload="x()"></div>`)).toBe(`${cdn}key.png`);
  // Markup without a picture gives an empty text, but a plain address is returned as it is.
  expect(['<b>no picture</b>', 'key.png', null].map(pictureUrlOf)).toEqual(['', 'key.png', '']);
});

test('a link opens outside, also where every tap closes the card', () => {
  const opened = vi.spyOn(window, 'open').mockReturnValue(null);
  const address = 'https://forum.test/rules';
  // Returning false from a jQuery handler stops the event and cancels the browser's own action.
  // The link must therefore be handled before the tap bubbles past this element.
  $('#game_content')
    .on('click', () => false)
    .html(safeMarkup(`<a href="${address}"><b>Rules</b></a>`));
  // The tap hits the bold text, so the link around it has to be found from there.
  $('#game_content b')[0]?.click();
  expect(opened).toHaveBeenCalledExactlyOnceWith(address, '_system', 'location=yes');
});
