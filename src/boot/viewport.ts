/** Screen size that the game is designed for. */
const WIDTH = 320;
const HEIGHT = 568;

const ratio = (length: number, design: number): number => Math.round((length / design) * 100) / 100;

/** Scales the page to fit the screen, and returns the scale. */
export function fitViewport(screen = window.screen, userAgent = navigator.userAgent): number {
  const [width, height] = sizeOf(screen);
  const fitting = Math.min(ratio(width, WIDTH), ratio(height, HEIGHT));
  // The page already has scale 1, unless it was scaled before the device was turned.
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

/** Returns the current size of the screen. iOS reports the upright size even if the device is turned. */
function sizeOf({ width, height, orientation }: Screen): [width: number, height: number] {
  const isTurned = orientation?.type.startsWith('landscape') && height > width;
  return isTurned ? [height, width] : [width, height];
}
