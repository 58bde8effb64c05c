/**
 * Updates an element, but replaces only the parts that have changed. New elements ignore taps at first, and the player
 * may be about to tap the next button.
 */
export function redraw(shown: ChildNode, drawn: ChildNode): void {
  if (shown.isEqualNode(drawn)) return;
  const [parts, others] = [[...shown.childNodes], [...drawn.childNodes]];
  const isAlike = parts.length === others.length && shown.cloneNode().isEqualNode(drawn.cloneNode());
  if (!parts.length || !isAlike) shown.replaceWith(drawn);
  else for (const [place, other] of others.entries()) redraw(parts[place] as ChildNode, other);
}
