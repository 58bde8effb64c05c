/**
 * Replaces each match of the pattern with an element. It looks only at text that the player reads, not at attributes,
 * and leaves existing links alone.
 */
export function wrapMatches(root: Node, pattern: RegExp, wrap: (text: string) => Element): void {
  const walker = document.createTreeWalker(root, NodeFilter.SHOW_TEXT);
  const nodes: Text[] = [];
  while (walker.nextNode()) nodes.push(walker.currentNode as Text);
  for (const node of nodes) {
    if (node.parentElement?.closest('a')) continue;
    const parts: (string | Element)[] = [];
    let end = 0;
    for (const { 0: match, index } of node.data.matchAll(pattern)) {
      parts.push(node.data.slice(end, index), wrap(match));
      end = index + match.length;
    }
    if (parts.length) node.replaceWith(...parts, node.data.slice(end));
  }
}

/** Returns a pattern that matches exactly this text. */
export const patternOf = (text: string): RegExp => new RegExp(text.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&'), 'g');
