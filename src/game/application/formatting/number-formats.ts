import { numberIn } from '../../views/server-values';
import { OrrinMobile } from '../orrin';

/** Formats a number in full: "1,234,567". Texts that aren't numbers, such as "+5%", stay unchanged. */
export function formatFull(count: unknown): string {
  const isText = typeof count === 'string' && count && !numberIn(count);
  return isText ? count : OrrinMobile.commaSplitNumber(numberIn(count));
}

/**
 * Limit for `formatShort` where there is little room, as in the corner of a picture or on one of three buttons in a
 * row.
 */
export const NARROW_LIMIT = 10_000;

/**
 * Formats a number in full if it is below the limit, and shortens it otherwise: "1,234,567", "12.35m". The default
 * limit fits on a button.
 */
export const formatShort = (count: unknown, limit = 10_000_000): string =>
  numberIn(count) < limit ? formatFull(count) : `${OrrinMobile.formatNumber(numberIn(count), { digit_count: 4 })}`;
