import Swiper from 'swiper';

/** Milliseconds that each banner stays. */
const STAY = 3000;

interface Slider {
  /** Moves on by itself. */
  auto?: boolean;
  onChange(index: number): void;
}

/**
 * Lets the player swipe through a strip, round and round, until it leaves the page. The library measures for
 * longer than the rest of a screen takes to be drawn, so it begins only when the strip is seen.
 */
export function slide(strip: HTMLElement, slider: Slider): void {
  const observer = new IntersectionObserver((entries) => {
    if (!entries.some(({ isIntersecting }) => isIntersecting)) return;
    observer.disconnect();
    start(strip, slider);
  });
  observer.observe(strip);
}

/** A tap on what moves may have been meant for the banner before. */
export const isSliding = (banner: HTMLElement): boolean =>
  banner.closest<HTMLElement & { swiper?: Swiper }>('.swiper')?.swiper?.animating ?? false;

function start(strip: HTMLElement, { auto = false, onChange }: Slider): void {
  const swiper = new Swiper(strip, {
    loop: true,
    on: {
      slideChangeTransitionStart: ({ realIndex }) => onChange(realIndex),
      // What leaves the page loses its size.
      beforeResize: (swiper) => {
        if (!strip.isConnected) swiper.destroy();
      },
    },
  });
  if (auto) moveOn(swiper);
}

/** The library's own way counts the time left in each frame, and so never lets the page rest. */
function moveOn(swiper: Swiper): void {
  let timer = 0;
  const wait = () => {
    clearTimeout(timer);
    timer = window.setTimeout(() => {
      swiper.slideNext();
      wait();
    }, STAY);
  };
  // Not under the finger.
  swiper.on('touchStart', wait);
  swiper.on('touchMove', wait);
  swiper.on('destroy', () => clearTimeout(timer));
  wait();
}
