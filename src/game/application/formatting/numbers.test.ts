/*
 * Runs the number formatters and `readAmount` on tables of inputs and exact texts, with an
 * emphasis on limits, rounding and values that aren't numbers.
 */
import { expect, test } from 'vitest';
import { formatFull, formatShort } from './number-formats';
import { type NumberOptions, numbers, readAmount } from './numbers';

// The unit and the decimals are chosen before rounding. 99999 has two digits before the point, so
// it keeps one decimal and 99.999 becomes "100.0k"; 999999 has three, so it becomes "1000k" and
// not "1.00m". Negative numbers are below the limit of each unit and stay whole.
test.each<[unknown, NumberOptions | undefined, unknown]>([
  [9999, {}, '9999'],
  ['9999.9', {}, '9999'],
  [10000, {}, '10.0k'],
  [99999, {}, '100.0k'],
  [999999, {}, '1000k'],
  // Halves are rounded up, even if the computer's own fraction is slightly lower.
  [1005000, {}, '1.01m'],
  ['25000000', undefined, '25.0m'],
  [12345, { digit_count: 4 }, '12.35k'],
  [1234567, { digit_count: 4 }, '1.235m'],
  [1500000, { long_form: true }, '1.50 Million'],
  [999, { long_form: true }, '999'],
  [2e18, { long_form: true }, '2.00 Quintrillion'],
  [-12345, {}, '-12345'],
  ['abc', {}, 'abc'],
  ['', {}, ''],
  [12345, { truncate: false }, 12345],
  [12345, { truncate: false, comma_split: true }, '12,345'],
])('%j with %j is shown as %j', (value, options, text) => {
  expect(numbers.formatNumber(value, options)).toBe(text);
});

// Only the first run of digits gets commas, so the decimals of -1234.5678 stay as they are.
test.each([
  [999, '999'],
  [1000, '1,000'],
  ['1234567', '1,234,567'],
  [-123, '-123'],
  [-1234.5678, '-1,234.5678'],
  [undefined, '0'],
])('%j with commas is %s', (value, text) => {
  expect(numbers.commaSplitNumber(value)).toBe(text);
});

// Units match in either case, by short or long name. "LP" is no unit, so its factor is 1.
test.each([
  [1500, 1500],
  ['$1,500', 1500],
  ['1.2M', 1_200_000],
  ['1.2t', 1_200_000_000_000],
  ['3 Trillion', 3_000_000_000_000],
  ['2.00 Quintrillion', 2e18],
  ['500 LP', 500],
  ['free', 0],
  [null, 0],
])('%j is read as the amount %d', (text, amount) => {
  expect(readAmount(text)).toBe(amount);
});

// The tens digit decides first: 111 has a 1 there and gets "th", while 21 gets "st".
test('ordinals have the right suffix', () => {
  const ordinals = [1, 2, 3, 4, 10, 11, 12, 13, 21, 22, 23, 111, 113].map((n) => n + numbers.getOrdinalSuffix(n));
  expect(ordinals.join(' ')).toBe('1st 2nd 3rd 4th 10th 11th 12th 13th 21st 22nd 23rd 111th 113th');
});

// The second row exceeds the default limit of ten million, so its short form has four digits.
test.each([
  [1234567, '1,234,567', '1,234,567'],
  ['12,345,678', '12,345,678', '12.35m'],
  [null, '0', '0'],
  ['', '0', '0'],
  ['+5%', '+5%', '+5%'],
  ['12.3k', '12.3k', '12.3k'],
])('%j is formatted as %s, or short as %s', (value, whole, short) => {
  expect([formatFull(value), formatShort(value)]).toEqual([whole, short]);
});
