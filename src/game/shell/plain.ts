import { isEmpty } from '../views/reading';

/** The server sets its texts for a page: "&nbsp;" is only a blank. What it leaves empty may be no text at all. */
export const plain = (text: unknown): string => (isEmpty(text) ? '' : String(text)).replaceAll('&nbsp;', ' ').trim();
