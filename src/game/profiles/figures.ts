import { OrrinMobile } from '../application';
import type { Count } from '../views/reading';

/** Some come in words, "61%", and some as bare numbers. */
export const figure = (value: Count): string =>
  typeof value === 'number' ? OrrinMobile.commaSplitNumber(value) : value;
