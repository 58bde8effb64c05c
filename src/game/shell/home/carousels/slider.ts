import Swiper from 'swiper';
import { Autoplay } from 'swiper/modules';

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
  new Swiper(strip, {
    modules: [Autoplay],
    loop: true,
    autoplay: auto && { delay: STAY },
    on: {
      slideChangeTransitionStart: ({ realIndex }) => onChange(realIndex),
      // What leaves the page loses its size.
      beforeResize: (swiper) => {
        if (!strip.isConnected) swiper.destroy();
      },
    },
  });
}
