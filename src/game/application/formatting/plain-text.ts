/** Returns the plain text of the server's markup, for places where links and forms make no sense. */
export function plainTextOf(markup = ''): string {
  const { body } = new DOMParser().parseFromString(markup, 'text/html');
  // Without spaces, the text before and after a line break would stick together.
  for (const element of body.querySelectorAll('br, div, li, p')) element.after(' ');
  return (body.textContent ?? '').trim();
}
