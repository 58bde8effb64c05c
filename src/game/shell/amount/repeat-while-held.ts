/** Returns the milliseconds until the next repetition, given the number of repetitions so far. */
export type Pace = (times: number) => number;

const ACCELERATING: Pace = (times) => (times < 4 ? 250 : times < 8 ? 100 : 50);

/**
 * Runs `act` when the button is pressed, and repeats it while the button is held. It stops when `act` returns false,
 * when the finger leaves the button, when the page loses the focus, and when the button disappears.
 */
export function repeatWhileHeld(button: HTMLElement, act: () => boolean, pace: Pace = ACCELERATING): void {
  let end = () => {};
  button.addEventListener('pointerdown', ({ target, pointerId, button: other }) => {
    end();
    if (other) return;
    // Browsers send all events of a touch to the element where it began, which would hide that it left the button.
    const touched = target as Element;
    if (touched.hasPointerCapture(pointerId)) touched.releasePointerCapture(pointerId);

    const press = new AbortController();
    let next = 0;
    end = () => {
      press.abort();
      clearTimeout(next);
    };
    const ends: [EventTarget, string[]][] = [
      [button, ['pointerleave']],
      [window, ['pointerup', 'pointercancel', 'blur']],
      [document, ['visibilitychange']],
    ];
    for (const [place, names] of ends) {
      // No capturing: events of elements inside the button or the page must not end the press.
      for (const name of names) place.addEventListener(name, end, { signal: press.signal });
    }
    let times = 0;
    const repeat = () => {
      const isThere = button.getClientRects().length > 0;
      if (!isThere || !act()) return;
      times += 1;
      next = window.setTimeout(repeat, pace(times));
    };
    repeat();
  });
  // Clicks of the keyboard and of scripts have a `detail` of 0.
  button.addEventListener('click', ({ detail }) => detail || act());
}
