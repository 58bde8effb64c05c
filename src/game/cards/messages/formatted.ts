const FORMATS = new Set(['B', 'STRONG', 'I', 'EM', 'U', 'BR', 'P', 'UL', 'OL', 'LI']);

/** Leaves a text its paragraphs, lists and emphasis. What could run or load anything becomes plain text. */
export function formatted(markup: string): string {
  const { body } = new DOMParser().parseFromString(markup, 'text/html');
  for (const element of body.querySelectorAll('*')) {
    if (!FORMATS.has(element.tagName)) element.replaceWith(...element.childNodes);
    for (const name of element.getAttributeNames()) element.removeAttribute(name);
  }
  return body.innerHTML;
}
