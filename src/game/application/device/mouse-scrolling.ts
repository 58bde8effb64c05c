/** What lies side by side and goes on behind the edge. */
const STRIPS = '.places, .prizes';
/** Pixels that the mouse moves in a click. */
const MAX_CLICK_DISTANCE = 5;

/** A finger swipes a strip by itself. A mouse drags it or turns its wheel, which browsers don't do sideways. */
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
  // At its end the page goes on.
  if (strip?.scrollLeft !== before) event.preventDefault();
}

function startDrag(down: PointerEvent): void {
  const strip = stripAt(down);
  if (!strip || down.pointerType !== 'mouse') return;
  const start = strip.scrollLeft;
  const ended = new AbortController();
  const { signal } = ended;
  let moved = 0;
  // The browser would drag the picture instead.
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

/** It follows the release at once, if at all. */
function ignoreNextClick(): void {
  const stop = (event: Event) => event.stopImmediatePropagation();
  window.addEventListener('click', stop, { capture: true, once: true });
  setTimeout(() => window.removeEventListener('click', stop, { capture: true }));
}
