import { type Numeric, numberIn } from '../../views/server-values';

/** Plays the movement of a class, from its beginning if it is playing already. */
export function playFlashAnimation(element: JQuery, name: string): void {
  element.removeClass(name).off('animationend');
  // Measuring lets the browser see that the class was gone.
  element.width();
  element.addClass(name).one('animationend', () => void element.removeClass(name));
}

/** Shows a number, and for a moment by how much it has changed. */
export function showCount(number: JQuery, flash: JQuery, count: Numeric): void {
  const change = numberIn(count) - numberIn(number.text());
  if (!change) return;
  number.text(numberIn(count));
  flash.find('b').text(`${change > 0 ? '+' : '-'}${Math.abs(change)}`);
  playFlashAnimation(flash, 'br-vitals-added-fade');
}
