import EmblaCarousel, { type EmblaOptionsType } from 'embla-carousel';
import Autoplay from 'embla-carousel-autoplay';

/** Time for which each banner is shown. */
const BANNER_MS = 3000;

interface Slider {
  /** Changes the banner automatically, except while the player touches it. */
  auto?: boolean;
  onChange(index: number): void;
}

/** A banner that is at most this many pixels off counts as being in place. */
const MAX_OFFSET = 4;
/** Time that a change of banners takes at most, even on a slow phone. */
const MOVE_MS = 1000;

/** For each strip: the banner before the latest automatic change, and the time of that change. */
const previousBanners = new WeakMap<Element, { banner?: HTMLElement; at: number }>();

/**
 * Lets the player swipe endlessly through a strip, until the strip leaves the page. It starts when the strip becomes
 * visible, because the library measures the strip, which would slow down the drawing of the screen.
 */
export function startSlider(strip: HTMLElement, slider: Slider): void {
  const observer = new IntersectionObserver((entries) => {
    if (!entries.some(({ isIntersecting }) => isIntersecting)) return;
    observer.disconnect();
    createCarousel(strip, slider);
  });
  observer.observe(strip);
}

/** Returns the banner that a tap was meant for: the previous one during an automatic change, none during a swipe. */
export function bannerMeantBy(banner: HTMLElement): HTMLElement | undefined {
  const [strip, slide] = [banner.closest('.slider') ?? banner, banner.closest('.slide') ?? banner];
  const off = slide.getBoundingClientRect().x - strip.getBoundingClientRect().x;
  if (Math.abs(off) <= MAX_OFFSET) return banner;
  const last = previousBanners.get(strip);
  return last && performance.now() - last.at < MOVE_MS ? last.banner : undefined;
}

function createCarousel(strip: HTMLElement, { auto, onChange }: Slider): void {
  const options: EmblaOptionsType = {
    loop: true,
    duration: 20,
    // Also runs when the strip leaves the page, because it loses its size.
    watchResize: (embla) => strip.isConnected || embla.destroy(),
  };
  const plugins = auto ? [Autoplay({ delay: BANNER_MS, stopOnInteraction: false })] : [];
  EmblaCarousel(strip, options, plugins)
    .on('select', (embla) => onChange(embla.selectedScrollSnap()))
    .on('autoplay:select', (embla) => {
      const slide = embla.slideNodes()[embla.previousScrollSnap()];
      previousBanners.set(strip, {
        banner: slide?.querySelector<HTMLElement>('.banner') ?? undefined,
        at: performance.now(),
      });
    });
}
