/** The words of the server's markup, for where its links and forms have no place. Nothing in it loads or runs. */
export const textOf = (markup = ''): string =>
  new DOMParser().parseFromString(markup, 'text/html').body.textContent ?? '';
