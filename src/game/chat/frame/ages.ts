import { OrrinMobile } from '../../application';

/** Milliseconds between two updates. */
const UPDATE_INTERVAL = 10_000;

/** Keeps the ages of the messages up to date while the page is open. */
export function keepAgesCurrent(viewport: Element): void {
  const timer = setInterval(() => {
    if (!viewport.isConnected) clearInterval(timer);
    for (const age of viewport.querySelectorAll<HTMLElement>('time[data-ts]')) {
      const text = OrrinMobile.formatTime(age.dataset.ts ?? '');
      if (age.textContent !== text) age.textContent = text;
    }
  }, UPDATE_INTERVAL);
}
