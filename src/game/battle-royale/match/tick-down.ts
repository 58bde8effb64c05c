const SECOND = 1000;

/**
 * Tells at once and then each second how many milliseconds are left, until there are none. Seconds in which the page
 * stood still count. What it gives back ends it.
 */
export function tickDown(time: number, tell: (left: number) => void): () => void {
  const start = Date.now();
  tell(time);
  if (time <= 0) return () => {};
  const timer = window.setInterval(() => {
    const left = time - SECOND * Math.max(1, Math.round((Date.now() - start) / SECOND));
    if (left <= 0) clearInterval(timer);
    tell(left);
  }, SECOND);
  return () => clearInterval(timer);
}
