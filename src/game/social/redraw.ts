/**
 * Brings a row up to date and leaves whatever is as it was: what is new hears no taps at first, and the player may have
 * a finger on the next button already.
 */
export function redraw(shown: ChildNode, drawn: ChildNode): void {
  if (shown.isEqualNode(drawn)) return;
  const [parts, others] = [[...shown.childNodes], [...drawn.childNodes]];
  const isAlike = parts.length === others.length && shown.cloneNode().isEqualNode(drawn.cloneNode());
  if (!parts.length || !isAlike) shown.replaceWith(drawn);
  else for (const [place, other] of others.entries()) redraw(parts[place] as ChildNode, other);
}
