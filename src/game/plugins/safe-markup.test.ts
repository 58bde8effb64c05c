/*
 * Checks how server texts, staff pages and picture markup are cleaned. The game starts before each
 * test because `safeMarkup` compares the source of a picture with the `deployment.root_cdn_url`
 * setting, and the expected sources are built from the same setting. Most tests compare strings,
 * but the last one puts cleaned markup into the page and taps it, so it also covers how the
 * running game opens links.
 */
import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../testing/game';
import { OrrinMobile } from '../application';
import { pictureUrlOf, safeMarkup, safePageMarkup } from '../shell';

let cdn: string;
beforeEach(async () => {
  await startGame();
  cdn = OrrinMobile.framework.config('deployment.root_cdn_url');
});

test.each([
  [
    'its formatting',
    '<p>Be <b>kind</b>.<br></p><ul><li>Always</li></ul>',
    '<p>Be <b>kind</b>.<br></p><ul><li>Always</li></ul>',
  ],
  ['no scripts', '<b onclick="x()">a</b><script>x()</script><svg onload="x()"></svg>', '<b>a</b>'],
  ['no frames, styles and fields', '<iframe src="https://a.test"></iframe><style>a{}</style><input>b', 'b'],
  ['no styles, classes or ids', '<p style="position:fixed" class="button" id="buy" data-id="7">Buy</p>', '<p>Buy</p>'],
  ['only links to websites', '<a href="javascript:x()">a</a><a href="/buy">b</a>', '<a>a</a><a>b</a>'],
  ['no pictures from other servers', '<img src="https://a.test/you.png"><img src="x">', ''],
  ['nothing if it is missing', null, ''],
])('a text from the server keeps %s', (_what, text, cleaned) => {
  expect(safeMarkup(text)).toBe(cleaned);
});

test("a text keeps the game's pictures, and elements with the allowed classes", () => {
  const picture = `<img src="${cdn}axe.png">`;
  expect(safeMarkup(picture)).toBe(picture);
  // The second link keeps its element and its text, but loses `class` and `data-id`, because
  // `attack` isn't among the classes passed to `safeMarkup`.
  const link = '<a class="shared_link" data-stub="quests/7">here</a>';
  expect(safeMarkup(`${link}<a class="attack" data-id="7">Bo</a>`, 'shared_link')).toBe(`${link}<a>Bo</a>`);
});

test('a page written by staff keeps its buttons and fields, but no scripts', () => {
  const page = '<button class="forum_button" data-option="2">Play</button><input id="forum_button_data">';
  // The picture stays although its source isn't on the game's server: only `safeMarkup` compares
  // sources, and a staff page just loses the `onerror` code.
  expect(safePageMarkup(`${page}<img src="x" onerror="x()"><script>x()</script>`)).toBe(`${page}<img src="x">`);
});

test('a page written by staff can style its text, but not its position', () => {
  // `position`, `inset` and `z-index` match none of the allowed beginnings. `margin-top` would be
  // allowed, but its value starts with a minus sign, which could pull the text over something
  // else.
  const style = 'position: fixed; inset: 0; z-index: 9; font-weight: 700; margin-top: -90px; text-align: center';
  expect(safePageMarkup(`<p style="${style}">Rules</p>`)).toBe(
    '<p style="font-weight: 700; text-align: center;">Rules</p>',
  );
});

test('the URL of a picture is read from its markup', () => {
  expect(pictureUrlOf(`<div><img class="key" src="${cdn}key.png" onload="x()"></div>`)).toBe(`${cdn}key.png`);
  // A value without `<` is taken as a URL and returned as it is. Null and markup without a picture
  // both give an empty text.
  expect(['<b>no picture</b>', 'key.png', null].map(pictureUrlOf)).toEqual(['', 'key.png', '']);
});

test('a link opens outside the game, even on a card that closes with any tap', () => {
  const opened = vi.spyOn(window, 'open').mockReturnValue(null);
  const url = 'https://forum.test/rules';
  // Returning false from a jQuery handler stops the event from bubbling, so a handler further up
  // the page would miss this tap.
  $('#game_content')
    .on('click', () => false)
    .html(safeMarkup(`<a href="${url}"><b>Rules</b></a>`));
  // The tap lands on the bold word, so the link has to be found from an element inside it.
  $('#game_content b')[0]?.click();
  expect(opened).toHaveBeenCalledExactlyOnceWith(url, '_system', 'location=yes');
});
