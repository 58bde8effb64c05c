import $ from 'jquery';
import { idle } from './server';

/** One tap on the first that fits. Who waits for it sees what the server's answers have led to. */
export function tap(selector: string): Promise<void> {
  const target = document.querySelector<HTMLElement>(selector);
  if (!target) throw new Error(`There is no ${selector} to tap`);
  target.click();
  return idle();
}

type Shown = string | JQuery | HTMLElement;

/** The words of all that fit, in one line. */
export const text = (shown: Shown): string =>
  $(shown as string)
    .text()
    .replace(/\s+/g, ' ')
    .trim();

/** The words of each that fits. */
export const texts = (shown: Shown): string[] =>
  $(shown as string)
    .get()
    .map((one) => text(one));
