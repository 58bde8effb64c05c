import EmblaCarousel, { type EmblaOptionsType } from 'embla-carousel';
import Autoplay from 'embla-carousel-autoplay';

/** Milliseconds that each banner stays. */
const BANNER_MS = 3000;

interface Slider {
  /** Moves on by itself, though not under the finger. */
  auto?: boolean;
  onChange(index: number): void;
}

/** Pixels from which on the eye sees that a banner isn't in its place yet. */
const MAX_OFFSET = 4;
/** Milliseconds in which a strip has moved on, also on a slow phone. */
const MOVE_MS = 1000;

/** The banner that each strip has last left by itself, and when. */
const previousBanners = new WeakMap<Element, { banner?: HTMLElement; at: number }>();

/**
 * Lets the player swipe through a strip, round and round, until it leaves the page. The library measures the strip,
 * which holds up a screen that is still being drawn: it begins once the strip is seen.
 */
export function startSlider(strip: HTMLElement, slider: Slider): void {
  const observer = new IntersectionObserver((entries) => {
    if (!entries.some(({ isIntersecting }) => isIntersecting)) return;
    observer.disconnect();
    createCarousel(strip, slider);
  });
  observer.observe(strip);
}

/** The banner that a tap was meant for: the former until the next is there, and none while the player swipes. */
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
    // What leaves the page loses its size.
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
