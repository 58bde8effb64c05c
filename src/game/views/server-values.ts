/** A number as the server sends it: some come as text. */
export type Numeric = number | string;

/** A boolean as the server sends it: also 1, 0, "1", "0", "true" or "false". */
export type Flag = boolean | Numeric;

/** Reads a number, also from text such as "1,200". Returns 0 for anything else. */
export const numberIn = (value: unknown): number => Number(String(value ?? '').replace(/,/g, '')) || 0;

/** Compares ids, which come as numbers or as text. */
export const isSameId = (one: unknown, other: unknown): boolean => String(one) === String(other);

const TRUE_VALUES: unknown[] = [true, 1, '1', 'true'];
const FALSE_VALUES: unknown[] = [false, 0, '0', 'false', ''];

/** Reads a boolean that may come as a number or text. Returns undefined if the value is missing or isn't a boolean. */
export function flagIn(value: unknown): boolean | undefined {
  if (TRUE_VALUES.includes(value)) return true;
  return FALSE_VALUES.includes(value) ? false : undefined;
}

/** Reads a flag that may also hold a text or record. Any record or list counts as true, even an empty one. */
export const isTruthy = (value: unknown): boolean => flagIn(value) ?? Boolean(value);

/**
 * Returns the entries of a list. The server may send an empty list as null, an empty text or an empty map, and a list
 * with gaps as a map.
 */
export function listOf<T>(list: readonly T[] | Record<string, T> | null | undefined): NonNullable<T>[] {
  return Object.values(list ?? []).filter((entry): entry is NonNullable<T> => entry !== null && entry !== undefined);
}

/** Returns a share in whole percent. Only a complete one gives 100, so 99.9 becomes 99. */
export function percentOf(part: unknown, whole: unknown): number {
  const percent = numberIn(whole) && (100 * numberIn(part)) / numberIn(whole);
  return percent < 100 ? Math.min(99, Math.round(percent)) : 100;
}

const EMPTY_VALUES: unknown[] = [undefined, null, false, ''];

/** Returns whether a value is missing, false, or an empty text, list or record. */
export const isEmpty = (value: unknown): value is undefined | null | false | '' =>
  EMPTY_VALUES.includes(value) || (typeof value === 'object' && Object.keys(value ?? {}).length === 0);
