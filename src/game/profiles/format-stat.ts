import { OrrinMobile } from '../application';
import type { Numeric } from '../views/server-values';

/** Some come in words, "61%", and some as bare numbers. */
export const figure = (value: Numeric): string =>
  typeof value === 'number' ? OrrinMobile.commaSplitNumber(value) : value;
