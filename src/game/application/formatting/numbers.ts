export interface NumberOptions {
  /** If false, the number isn't shortened. */
  truncate?: boolean;
  comma_split?: boolean;
  /** Number of digits that a shortened number keeps. */
  digit_count?: number;
  long_form?: boolean;
}

interface TruncatedNumber {
  val: unknown;
  short_form: string | false;
  long_form: string | false;
}

/** Units of shortened numbers: the smallest number that uses it, its factor, its short and its long name. */
const UNITS = [
  [1e18, 1e18, 'qt', 'Quintrillion'],
  [1e15, 1e15, 'q', 'Quadrillion'],
  [1e12, 1e12, 't', 'Trillion'],
  [1e9, 1e9, 'b', 'Billion'],
  [1e6, 1e6, 'm', 'Million'],
  [1e4, 1e3, 'k', 'Thousand'],
] as const;

const SUFFIXES = ['th', 'st', 'nd', 'rd'] as const;

/** Formats a number for display: 12345 becomes "12.3k", and 1500000 in the long form "1.50 Million". */
function formatNumber<V>(value: V, options: NumberOptions = {}): V | string {
  const { truncate, comma_split, digit_count, long_form } = options;
  if (!isNumeric(value)) return value;
  if (truncate === false) return comma_split ? commaSplitNumber(value) : value;
  const short = truncateNumber(value, digit_count);
  return long_form && short.long_form ? `${short.val} ${short.long_form}` : `${short.val}${short.short_form}`;
}

function truncateNumber(value: unknown, digitCount: unknown = 3): TruncatedNumber {
  if (!isNumeric(value)) return { val: value, short_form: false, long_form: false };
  const whole = Math.trunc(Number(value));
  const size = UNITS.find(([least]) => whole >= least);
  if (!size) return { val: whole, short_form: '', long_form: '' };
  const [, unit, short_form, long_form] = size;
  const digits = isNumeric(digitCount) ? Number(digitCount) : 3;
  const decimals = Math.max(0, digits - String(Math.trunc(whole / unit)).length);
  // Round first, because `toFixed` alone turns 1.005 into "1.00".
  const rounded = Math.round((whole * 10 ** decimals) / unit) / 10 ** decimals;
  return { val: rounded.toFixed(decimals), short_form, long_form };
}

/** Adds commas to a number: 1234567 becomes "1,234,567". Missing numbers are "0". Signs and decimals stay unchanged. */
function commaSplitNumber(value: number | string | null | undefined): string {
  return String(value ?? 0).replace(/\d+/, (digits) => digits.replace(/\B(?=(\d{3})+$)/g, ','));
}

function getOrdinalSuffix(n: number): 'st' | 'nd' | 'rd' | 'th' {
  const isTeen = Math.trunc(n / 10) % 10 === 1;
  return isTeen ? 'th' : (SUFFIXES[n % 10] ?? 'th');
}

/**
 * Reads an amount that the server has already formatted, such as "$500", "1,200", "1.2M" or "3 Trillion". Returns 0 if
 * there is no number in it.
 */
export function readAmount(amount: unknown): number {
  const [, digits = '', unit = ''] = /([\d.,]+)\s*([a-z]*)/i.exec(String(amount ?? '')) ?? [];
  const isUnit = (name: string) => name.toLowerCase() === unit.toLowerCase();
  const [, factor] = UNITS.find(([, , short, long]) => isUnit(short) || isUnit(long)) ?? [1, 1];
  return Math.round(Number(digits.replace(/,/g, '')) * factor) || 0;
}

export const numbers = { formatNumber, truncateNumber, commaSplitNumber, getOrdinalSuffix };

/** Returns whether the value is a number, or a text that contains only a number. */
function isNumeric(value: unknown): value is number | string {
  const isText = typeof value === 'string' && value.trim() !== '';
  return (isText || typeof value === 'number') && Number.isFinite(Number(value));
}
