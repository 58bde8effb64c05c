import { OrrinMobile } from '../application';
import type { Numeric } from '../views/server-values';

const ANIMATION_MS = 700;
const WHOLE_NUMBER = /^-?\d+$/;

/**
 * Counts a displayed number up or down to its new value, so that players notice the change. Other texts change at once.
 *
 *   animateNumber(this.$('#user_bank_balance'), user.get('bank'));
 */
export function animateNumber(element: JQuery, value: Numeric): void {
  const text = OrrinMobile.commaSplitNumber(value);
  const [from = '', to = ''] = [element.text(), text].map((number) => number.trim().replace(/,/g, ''));
  const runs = WHOLE_NUMBER.test(from) && WHOLE_NUMBER.test(to) && !OrrinMobile.shouldDisableAnimations();
  element.stop();
  if (!runs || from === to) {
    element.text(text);
    return;
  }
  const show = (number: number) => void element.text(OrrinMobile.commaSplitNumber(Math.round(number)));
  element
    .prop('counted', Number(from))
    .animate({ counted: Number(to) }, { duration: ANIMATION_MS, step: show, done: () => void element.text(text) });
}
