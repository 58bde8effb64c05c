import { type Numeric, numberIn } from '../../views/server-values';

/** Plays a class's animation. If it is already running, it restarts. */
export function playFlashAnimation(element: JQuery, name: string): void {
  element.removeClass(name).off('animationend');
  // Reading the width makes the browser notice that the class was removed.
  element.width();
  element.addClass(name).one('animationend', () => void element.removeClass(name));
}

/** Shows a number, and briefly how much it has changed. */
export function showCount(number: JQuery, flash: JQuery, count: Numeric): void {
  const change = numberIn(count) - numberIn(number.text());
  if (!change) return;
  number.text(numberIn(count));
  flash.find('b').text(`${change > 0 ? '+' : '-'}${Math.abs(change)}`);
  playFlashAnimation(flash, 'br-vitals-added-fade');
}
