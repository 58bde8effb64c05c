/**
 * Puts an element in the place of each match. Only what is read changes: an address in a tag stays as it is, and what
 * is a link already leads on where it did.
 */
export function wrapWords(root: Node, pattern: RegExp, wrap: (words: string) => Element): void {
  const walker = document.createTreeWalker(root, NodeFilter.SHOW_TEXT);
  const texts: Text[] = [];
  while (walker.nextNode()) texts.push(walker.currentNode as Text);
  for (const text of texts) {
    if (text.parentElement?.closest('a')) continue;
    const parts: (string | Element)[] = [];
    let end = 0;
    for (const { 0: words, index } of text.data.matchAll(pattern)) {
      parts.push(text.data.slice(end, index), wrap(words));
      end = index + words.length;
    }
    if (parts.length) text.replaceWith(...parts, text.data.slice(end));
  }
}

/** Finds these words wherever they stand, whatever signs are in them. */
export const literally = (words: string): RegExp => new RegExp(words.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&'), 'g');
