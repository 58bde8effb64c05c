import { OrrinMobile } from '../index';

/** In whole as long as there is room, which on a button is up to ten million: "1,234,567", then "12.35m". */
export const shorten = (sum: number, limit = 10_000_000): string =>
  sum < limit ? OrrinMobile.commaSplitNumber(sum) : `${OrrinMobile.formatNumber(sum, { digit_count: 4 })}`;
