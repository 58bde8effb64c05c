import { inlineCard } from '../application/navigation/screens';
import { ABOVE_CARDS, showToast } from '../shell';

/** Shows a message in a card over the whole page. */
export const showMessage = (msg: string): void => inlineCard().render('modal', msg, true);

/**
 * Shows a message on a screen that has just opened. If a card has opened with the screen, it shows a toast instead,
 * because a second card would replace the first one.
 */
export function showMessageOnArrival(msg: string): void {
  if (inlineCard().el.isConnected) showToast('success', msg, ABOVE_CARDS);
  else showMessage(msg);
}
