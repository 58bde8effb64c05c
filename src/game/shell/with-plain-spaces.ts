import { isEmpty } from '../views/server-values';

/** Returns a text from the server with plain spaces instead of "&nbsp;". A missing text becomes an empty one. */
export const withPlainSpaces = (text: unknown): string =>
  (isEmpty(text) ? '' : String(text)).replaceAll('&nbsp;', ' ').trim();
