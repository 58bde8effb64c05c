/** Rows of elements that scroll sideways. */
const STRIPS = '.places, .prizes';
/** The mouse may move this many pixels during a click. */
const MAX_CLICK_DISTANCE = 5;

/** Lets mouse users scroll sideways by dragging or turning the wheel. Browsers only support swiping with a finger. */
export function enableMouseScrolling(): void {
  document.addEventListener('wheel', scrollByWheel, { passive: false });
  document.addEventListener('pointerdown', startDrag);
}

const stripAt = ({ target }: Event): HTMLElement | null =>
  target instanceof Element ? target.closest<HTMLElement>(STRIPS) : null;

function scrollByWheel(event: WheelEvent): void {
  const strip = stripAt(event);
  const before = strip?.scrollLeft;
  strip?.scrollBy({ left: event.deltaY });
  // At the end of the strip, the wheel scrolls the page.
  if (strip?.scrollLeft !== before) event.preventDefault();
}

function startDrag(down: PointerEvent): void {
  const strip = stripAt(down);
  if (!strip || down.pointerType !== 'mouse') return;
  const start = strip.scrollLeft;
  const ended = new AbortController();
  const { signal } = ended;
  let moved = 0;
  // Otherwise the browser would drag the picture.
  document.addEventListener('dragstart', (event) => event.preventDefault(), { signal });
  document.addEventListener(
    'pointermove',
    ({ clientX }) => {
      moved = Math.max(moved, Math.abs(clientX - down.clientX));
      strip.scrollLeft = start + down.clientX - clientX;
    },
    { signal },
  );
  const end = () => {
    ended.abort();
    if (moved > MAX_CLICK_DISTANCE) ignoreNextClick();
  };
  document.addEventListener('pointerup', end, { signal });
  document.addEventListener('pointercancel', end, { signal });
}

/** Ignores the click that may follow when the mouse button is released. */
function ignoreNextClick(): void {
  const stop = (event: Event) => event.stopImmediatePropagation();
  window.addEventListener('click', stop, { capture: true, once: true });
  setTimeout(() => window.removeEventListener('click', stop, { capture: true }));
}
