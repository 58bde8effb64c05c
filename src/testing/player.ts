import $ from 'jquery';
import { idle } from './server';

/** Taps the first element that matches, and waits until all requests are answered. */
export function tap(selector: string): Promise<void> {
  const target = document.querySelector<HTMLElement>(selector);
  if (!target) throw new Error(`There is no ${selector} to tap`);
  target.click();
  return idle();
}

type Shown = string | JQuery | HTMLElement;

/** Returns the text of all matching elements, in one line. */
export const text = (shown: Shown): string =>
  $(shown as string)
    .text()
    .replace(/\s+/g, ' ')
    .trim();

/** Returns the text of each matching element. */
export const texts = (shown: Shown): string[] =>
  $(shown as string)
    .get()
    .map((one) => text(one));
