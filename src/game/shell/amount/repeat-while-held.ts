/** Milliseconds until the next time, by how often it has happened. */
export type Pace = (times: number) => number;

const ACCELERATING: Pace = (times) => (times < 4 ? 250 : times < 8 ? 100 : 50);

/**
 * Acts when the button is pressed, and again for as long as it is held. `act` says whether there is more to do.
 * Release isn't the only end: the finger may leave the button, a call may come, or the button may go.
 */
export function repeatWhileHeld(button: HTMLElement, act: () => boolean, pace: Pace = ACCELERATING): void {
  let end = () => {};
  button.addEventListener('pointerdown', ({ target, pointerId, button: other }) => {
    end();
    if (other) return;
    // A touch belongs to the element where it began: leaving it would go unnoticed.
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
      // Without capturing: what is left or loses the focus inside the place itself ends nothing.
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
  // From a keyboard or a script.
  button.addEventListener('click', ({ detail }) => detail || act());
}
