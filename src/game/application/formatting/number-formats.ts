import { numberIn } from '../../views/server-values';
import { OrrinMobile } from '../orrin';

/** In whole: "1,234,567". What isn't a number stays as it came: "+5%". */
export function formatFull(count: unknown): string {
  const isInWords = typeof count === 'string' && count && !numberIn(count);
  return isInWords ? count : OrrinMobile.commaSplitNumber(numberIn(count));
}

/** From here on a number is too long for the corner of a picture, or for one of three buttons in a line. */
export const NARROW_LIMIT = 10_000;

/** In whole as long as there is room, which on a button is up to ten million: "1,234,567", then "12.35m". */
export const formatShort = (count: unknown, limit = 10_000_000): string =>
  numberIn(count) < limit ? formatFull(count) : `${OrrinMobile.formatNumber(numberIn(count), { digit_count: 4 })}`;
