/** The server counts in numbers, and in texts of digits. */
export type Numeric = number | string;

/** A yes or no, in any of the server's ways. */
export type Flag = boolean | Numeric;

/** "1,200" too; words are 0. */
export const numberIn = (value: unknown): number => Number(String(value ?? '').replace(/,/g, '')) || 0;

/** Ids come as numbers and as texts. */
export const isSameId = (one: unknown, other: unknown): boolean => String(one) === String(other);

const YES: unknown[] = [true, 1, '1', 'true'];
const NO: unknown[] = [false, 0, '0', 'false', ''];

/** The server says yes and no in any of these ways. Undefined is what says neither, or isn't there. */
export function flagIn(value: unknown): boolean | undefined {
  if (YES.includes(value)) return true;
  return NO.includes(value) ? false : undefined;
}

/** For what counts with any value but a no. */
export const isTruthy = (value: unknown): boolean => flagIn(value) ?? Boolean(value);

/** The server writes an empty list also as null, as an empty text or map, and one with gaps as a map. */
export function listOf<T>(list: readonly T[] | Record<string, T> | null | undefined): NonNullable<T>[] {
  return Object.values(list ?? []).filter((entry): entry is NonNullable<T> => entry !== null && entry !== undefined);
}

/** In whole percent. Only all of it is 100, and of nothing it is 0. */
export function percentOf(part: unknown, whole: unknown): number {
  const percent = numberIn(whole) && (100 * numberIn(part)) / numberIn(whole);
  return percent < 100 ? Math.min(99, Math.round(percent)) : 100;
}

const NOTHING: unknown[] = [undefined, null, false, ''];

/** The server writes an empty list also as null, as an empty text or map. */
export const isEmpty = (value: unknown): value is undefined | null | false | '' =>
  NOTHING.includes(value) || (typeof value === 'object' && Object.keys(value ?? {}).length === 0);
