const SECOND = 1000;

/**
 * Calls `onTick` at once and then every second with the remaining milliseconds, until they are 0 or less. Time in which
 * the page was suspended counts. Returns a function that stops the countdown.
 */
export function tickDown(time: number, onTick: (left: number) => void): () => void {
  const start = Date.now();
  onTick(time);
  if (time <= 0) return () => {};
  const timer = window.setInterval(() => {
    const left = time - SECOND * Math.max(1, Math.round((Date.now() - start) / SECOND));
    if (left <= 0) clearInterval(timer);
    onTick(left);
  }, SECOND);
  return () => clearInterval(timer);
}
