/*
 * Provides random ids, a lookup of globals by dotted name, and checks on one field of an options
 * value of unknown type. The checks share one reader, which turns a missing object or field into
 * undefined, so callers need no test of their own.
 */
import type { Logger } from './logger';

/** Returns a random id of at most 16 lower-case letters. */
export function generateID(): string {
  // Digits and the point are removed, so the length varies: 0.5 gives "0.i" and then "i".
  return Math.random()
    .toString(36)
    .replace(/[^a-z]/g, '')
    .slice(0, 16);
}

/** Returns the global value with a dotted name, such as "HomeView" or "OrrinMobile.framework". */
export function parseNameSpaces(dottedName: string, logger: Logger): unknown {
  if (!dottedName) return null;
  const parts = dottedName.split('.');
  let value: unknown = window;
  for (const [depth, part] of parts.entries()) {
    value = (value as Record<string, unknown>)[part];
    // Only undefined and null end the search; false, 0 and an empty string are valid results.
    if (value !== undefined && value !== null) continue;
    // A missing first part is not logged. If "b" is missing in "a.b.c", the message names "a.b".
    if (depth > 0) logger.log(`Util :: Unable to resolve ${parts.slice(0, depth + 1).join('.')}`);
    return null;
  }
  return value;
}

// The functions below check one field of an options object. Inherited fields don't count.

const field = (options: unknown, key: string): unknown =>
  typeof options === 'object' && options !== null && Object.hasOwn(options, key)
    ? (options as Record<string, unknown>)[key]
    : undefined;

export const optionTrue = (options: unknown, key: string): boolean => field(options, key) === true;
/**
 * Also true if the field is missing, unlike optionFalse.
 */
export const optionNotTrue = (options: unknown, key: string): boolean => !optionTrue(options, key);
export const optionFalse = (options: unknown, key: string): boolean => field(options, key) === false;
export const optionNotFalse = (options: unknown, key: string): boolean => !optionFalse(options, key);

export function optionMatch(options: unknown, key: string, expected: unknown): boolean {
  const value = field(options, key);
  // A missing field never matches, even if undefined is expected.
  if (value === undefined) return false;
  return Array.isArray(expected) ? expected.includes(value) : value === expected;
}

export function optionIsObject(options: unknown, key: string): boolean {
  const value = field(options, key);
  // Empty objects and arrays don't count, nor do functions without enumerable properties of their
  // own.
  return (typeof value === 'object' || typeof value === 'function') && value !== null && Object.keys(value).length > 0;
}

export function optionIsNumber(options: unknown, key: string): boolean {
  const value = field(options, key);
  return value !== undefined && !Number.isNaN(value);
}
