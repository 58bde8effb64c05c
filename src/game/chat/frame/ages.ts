import { OrrinMobile } from '../../application';

const PAUSE = 10_000;

/** Players stay for hours: what was said a moment ago when they came isn't new for ever. */
export function keepAges(viewport: Element): void {
  const timer = setInterval(() => {
    if (!viewport.isConnected) clearInterval(timer);
    for (const age of viewport.querySelectorAll<HTMLElement>('time[data-ts]')) {
      const text = OrrinMobile.formatTime(age.dataset.ts ?? '');
      if (age.textContent !== text) age.textContent = text;
    }
  }, PAUSE);
}
