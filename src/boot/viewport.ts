/** The screen that the game is drawn for. */
const WIDTH = 320;
const HEIGHT = 568;

const ratio = (length: number, design: number): number => Math.round((length / design) * 100) / 100;

/** Scales the page to the screen and gives the scale. */
export function fitViewport(screen = window.screen, userAgent = navigator.userAgent): number {
  const [width, height] = sidesOf(screen);
  const fitting = Math.min(ratio(width, WIDTH), ratio(height, HEIGHT));
  // On a device that was turned back, another scale is there to be replaced.
  if (fitting === 1 && (window.window_scale ?? 1) === 1) return fitting;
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

/** On iOS they stay those of an upright device. */
function sidesOf({ width, height, orientation }: Screen): [width: number, height: number] {
  const isTurned = orientation?.type.startsWith('landscape') && height > width;
  return isTurned ? [height, width] : [width, height];
}
