import EmblaCarousel, { type EmblaOptionsType } from 'embla-carousel';
import Autoplay from 'embla-carousel-autoplay';

/** Milliseconds that each banner stays. */
const STAY = 3000;

interface Slider {
  /** Moves on by itself, though not under the finger. */
  auto?: boolean;
  onChange(index: number): void;
}

/** Pixels from which on the eye sees that a banner isn't in its place yet. */
const OFF = 4;

/**
 * Lets the player swipe through a strip, round and round, until it leaves the page. The library measures the strip,
 * which holds up a screen that is still being drawn: it begins once the strip is seen.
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
export function isSliding(banner: HTMLElement): boolean {
  const [strip, slide] = ['.slider', '.slide'].map((part) => banner.closest(part)?.getBoundingClientRect().x);
  return Math.abs((slide ?? 0) - (strip ?? 0)) > OFF;
}

function start(strip: HTMLElement, { auto, onChange }: Slider): void {
  const options: EmblaOptionsType = {
    loop: true,
    duration: 20,
    // What leaves the page loses its size.
    watchResize: (embla) => strip.isConnected || embla.destroy(),
  };
  const plugins = auto ? [Autoplay({ delay: STAY, stopOnInteraction: false })] : [];
  EmblaCarousel(strip, options, plugins).on('select', (embla) => onChange(embla.selectedScrollSnap()));
}
