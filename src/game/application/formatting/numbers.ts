export interface NumberOptions {
  /** False shows the whole number. */
  truncate?: boolean;
  comma_split?: boolean;
  /** Digits that a shortened number keeps. */
  digit_count?: number;
  long_form?: boolean;
}

interface TruncatedNumber {
  val: unknown;
  short_form: string | false;
  long_form: string | false;
}

/** From where on, divided by what, and the names. */
const UNITS = [
  [1e18, 1e18, 'qt', 'Quintrillion'],
  [1e15, 1e15, 'q', 'Quadrillion'],
  [1e12, 1e12, 't', 'Trillion'],
  [1e9, 1e9, 'b', 'Billion'],
  [1e6, 1e6, 'm', 'Million'],
  [1e4, 1e3, 'k', 'Thousand'],
] as const;

const SUFFIXES = ['th', 'st', 'nd', 'rd'] as const;

/** The number texts of every screen: 12345 is "12.3k", and 1500000 in the long form "1.50 Million". */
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
  // Rounded before it is written: `toFixed` alone takes 1.005 down to 1.00.
  const rounded = Math.round((whole * 10 ** decimals) / unit) / 10 ** decimals;
  return { val: rounded.toFixed(decimals), short_form, long_form };
}

/** 1234567 is "1,234,567", and what the server has left out is 0. Neither a sign nor decimals are taken for digits. */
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
  const isMeant = (name: string) => name.toLowerCase() === unit.toLowerCase();
  const [, factor] = UNITS.find(([, , short, long]) => isMeant(short) || isMeant(long)) ?? [1, 1];
  return Math.round(Number(digits.replace(/,/g, '')) * factor) || 0;
}

export const numbers = { formatNumber, truncateNumber, commaSplitNumber, getOrdinalSuffix };

/** A number, or a text that is nothing but one. */
function isNumeric(value: unknown): value is number | string {
  const isText = typeof value === 'string' && value.trim() !== '';
  return (isText || typeof value === 'number') && Number.isFinite(Number(value));
}
