/** The screen that the game is drawn for. */
const WIDTH = 320;
const HEIGHT = 568;

const ratio = (length: number, design: number): number => Math.round((length / design) * 100) / 100;

/** Scales the page to the screen and gives the scale. */
export function fitViewport({ width, height } = window.screen, userAgent = navigator.userAgent): number {
  const fitting = Math.min(ratio(width, WIDTH), ratio(height, HEIGHT));
  if (fitting === 1) return fitting;
  const scale = /android/i.test(userAgent) ? Number((fitting - 0.005).toFixed(3)) : fitting;
  document
    .getElementById('viewport')
    ?.setAttribute(
      'content',
      `viewport-fit=contain user-scalable=no, initial-scale=${scale}, maximum-scale=${scale}, ` +
        `minimum-scale=${scale}, width=${WIDTH}, height=${HEIGHT}`,
    );
  return scale;
}
