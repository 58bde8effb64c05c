import { isEmpty } from '../views/server-values';

/** The server sets its texts for a page: "&nbsp;" is only a blank. What it leaves empty may be no text at all. */
export const withPlainSpaces = (text: unknown): string =>
  (isEmpty(text) ? '' : String(text)).replaceAll('&nbsp;', ' ').trim();
