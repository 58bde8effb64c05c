import $ from 'jquery';

/**
 * The way back leads through a request. Until the screen below is there, the player goes on seeing the one that they
 * leave: an empty page would flash at each step back. What it returns brings it back, if the page is empty by then.
 */
export function keepLastScreen(): () => void {
  const [page] = $('#game_content');
  const shown = [...(page?.children ?? [])];
  const scroller = $('#page_wrapper');
  const top = scroller.scrollTop() ?? 0;
  return () => {
    if (!page || page.childElementCount) return;
    page.append(...shown.map(inertCopyOf));
    // They would all begin again.
    for (const animation of page.getAnimations({ subtree: true })) {
      if (animation.effect?.getComputedTiming().endTime !== Number.POSITIVE_INFINITY) animation.finish();
    }
    if (top) scroller.scrollTop(top);
  };
}

/** Whether the page still shows the picture of a screen that the player has left. Taps on it do nothing. */
export const isLastScreenShown = (): boolean => $('#game_content > [inert]').length > 0;

/** Not the element itself: its view would take itself for present. Nothing in it hears a tap. */
function inertCopyOf(element: Element): Element {
  const frame = element.cloneNode() as Element;
  frame.append(...element.childNodes);
  frame.setAttribute('inert', '');
  return frame;
}
