/** The server sets its texts for a page: "&nbsp;" is only a blank. */
export const plain = (text?: string | null): string => (text ?? '').replaceAll('&nbsp;', ' ').trim();
