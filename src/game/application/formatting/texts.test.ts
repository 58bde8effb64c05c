/*
 * Checks which addresses are accepted, how hashes overflow, and that markup in players' texts
 * stays visible as text.
 */
import { expect, test } from 'vitest';
import { openPage } from '../../../testing/page';
import { OrrinMobile } from '../index';

test.each([
  ["o'neil.mac+game_1-x@mail-1.example.co.uk", true],
  ['player@example', false],
  ['play er@example.com', false],
  ['player@exa_mple.com', false],
  ['player@example.com\n', false],
  ['<b>@example.com', false],
])('%j is an e-mail address: %s', (text, valid) => {
  expect(OrrinMobile.validateEmail(text)).toBe(valid);
});

// "ab" gives 31 * 97 + 98 = 3105, and 1001 is hashed as the text "1001". `map` calls the method
// without its object, which works because it doesn't use `this`.
test('hashes stay signed 32-bit integers', () => {
  expect(['', 'a', 'ab', 1001, 'polygenelubricants'].map(OrrinMobile.hashCode)).toEqual([
    0,
    97,
    3105,
    1507424,
    -(2 ** 31),
  ]);
});

// "$&" would be expanded by a plain `replace`. The "%2" inside the first link's text must stay,
// and so must the second "%1", since each link replaces one placeholder.
test("only the links in a player's text become markup", async () => {
  OrrinMobile.framework = await openPage();
  const message = {
    base_string: '<i>$& %1 beat %2, %1</i>',
    link_count: 2,
    a: { stub: '%1', link: 'profile/user/7"', txt: '<b>%2$&</b>' },
    b: { stub: '%2', link: 'profile/user/8', txt: 'Olaf' },
  };
  const page = document.createElement('p');
  page.innerHTML = OrrinMobile.renderSocialLink(message);
  expect(page.textContent).toBe('<i>$& <b>%2$&</b> beat Olaf, %1</i>');
  const links = [...page.querySelectorAll<HTMLElement>('*')].map(({ className, dataset }) => [className, dataset.stub]);
  expect(links).toEqual([
    ['bb_shared_link', 'profile/user/7"'],
    ['bb_shared_link', 'profile/user/8'],
  ]);
  // Without a `link_count` the result is empty, even though there is a text.
  expect(OrrinMobile.renderSocialLink({ base_string: 'no links' })).toBe('');
});
