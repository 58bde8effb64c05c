import $ from 'jquery';

/**
 * Keeps the screen that the player leaves visible until the previous one has loaded, so that no empty page flashes.
 * Returns a function that puts its content back if the page is empty.
 */
export function keepLastScreen(): () => void {
  const [page] = $('#game_content');
  const shown = [...(page?.children ?? [])];
  const scroller = $('#page_wrapper');
  const top = scroller.scrollTop() ?? 0;
  return () => {
    if (!page || page.childElementCount) return;
    page.append(...shown.map(inertCopyOf));
    // Otherwise all animations would start again.
    for (const animation of page.getAnimations({ subtree: true })) {
      if (animation.effect?.getComputedTiming().endTime !== Number.POSITIVE_INFINITY) animation.finish();
    }
    if (top) scroller.scrollTop(top);
  };
}

/** Returns whether the page still shows an inactive copy of a screen that the player has left. */
export const isLastScreenShown = (): boolean => $('#game_content > [inert]').length > 0;

/** Returns a copy that ignores taps. With the original element, its view would think that it is still visible. */
function inertCopyOf(element: Element): Element {
  const frame = element.cloneNode() as Element;
  frame.append(...element.childNodes);
  frame.setAttribute('inert', '');
  return frame;
}
