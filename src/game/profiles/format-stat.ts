import { OrrinMobile } from '../application';
import type { Numeric } from '../views/server-values';

/** Formats numbers. Texts such as "61%" stay as they are. */
export const formatStat = (value: Numeric): string =>
  typeof value === 'number' ? OrrinMobile.commaSplitNumber(value) : value;
