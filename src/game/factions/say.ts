import { inlineCard } from '../application/navigation/screens';
import { OVER_CARDS, showToast } from '../shell';

/** Tells over the whole page what came of something, mostly in the server's words. */
export const say = (msg: string): void => inlineCard().render('modal', msg, true);

/** The same over a screen that has just opened. The reward that it may have greeted the player with stays. */
export function sayOnArrival(msg: string): void {
  if (inlineCard().el.isConnected) showToast('success', msg, OVER_CARDS);
  else say(msg);
}
