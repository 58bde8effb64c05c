import { numberIn } from '../../views/reading';
import { OrrinMobile } from '../index';

/** In whole: "1,234,567". */
export const written = (count: unknown): string => OrrinMobile.commaSplitNumber(numberIn(count));

/** In whole as long as there is room, which on a button is up to ten million: "1,234,567", then "12.35m". */
export const shorten = (count: unknown, limit = 10_000_000): string =>
  numberIn(count) < limit ? written(count) : `${OrrinMobile.formatNumber(numberIn(count), { digit_count: 4 })}`;
