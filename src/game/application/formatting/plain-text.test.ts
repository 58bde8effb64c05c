/*
 * Checks that line breaks and paragraph ends become spaces, while entities are decoded.
 */
import { expect, test } from 'vitest';
import { plainTextOf } from './plain-text';

test.each([
  ['Win.<br>Lose.', 'Win. Lose.'],
  ['<p>Win <b>all</b>.</p><p>Lose&lt;3.</p>', 'Win all. Lose<3.'],
  [undefined, ''],
])('the plain text of %s is %s', (markup, text) => {
  expect(plainTextOf(markup)).toBe(text);
});
