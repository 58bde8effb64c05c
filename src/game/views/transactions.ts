import type { RequestOptions } from '../../framework/network';
import { ZEPLanguage } from '../plugins/zep-language';
import { ABOVE_CARDS, showRefusal, showToast } from './notices';
import { reportLostAnswer } from './purchases';
import { findExpected, hasMoreThanMessage, messageIn, type Received, refusalIn } from './refusals';
import { type AnswerOptions, runSafely } from './requests';

/** The text of a toast. `failure` is for something that was carried out but went badly, such as a lost fight. */
export type ToastText = string | { failure: string };

/** The options of `transact`. Without `expects`, any answer that isn't just a message is a success. */
export interface Transaction<A, K extends string = never, T = never> extends AnswerOptions<A, K, T>, RequestOptions {
  draw?: (content: Received<A, K, T>, answer: A) => void;
  /** Returns the toast for players who have left the screen. The default is the server's message. */
  toast?: (content: Received<A, K, T>, answer: A) => ToastText;
  /**
   * Loads the current state after a refusal or a lost answer, even if the player has left the screen. The server may
   * have acted before the answer got lost, and the next tap would pay again. Use 'nothing' if nothing on the page can be
   * out of date: the header reloads the player's record by itself.
   */
  refresh: ((isLost: boolean) => unknown) | 'nothing';
}

/**
 * Draws the answer to a purchase, or shows why it was refused. `transact` calls it; call it yourself after a purchase
 * that takes more than one request. The answer is null if it got lost, which the player has been told already, and
 * undefined if nothing was sent or the session is over.
 */
export function handleAnswer<A, K extends string = never, T = never>(
  answer: A | null | undefined,
  isPresent: boolean,
  { expects, draw, refused = (msg) => showRefusal(msg), toast, refresh }: Transaction<A, K, T>,
): Received<A, K, T> | undefined {
  if (answer === undefined) return undefined;
  const refusal = answer === null ? undefined : refusalIn(answer, expects ?? hasMoreThanMessage);
  if (answer === null || refusal) {
    if (refusal && isPresent) refused(refusal.msg, answer as A);
    else if (refusal) showInPassing('failure', refusal.msg || ZEPLanguage.fetch('panel.refused'));
    if (refresh !== 'nothing') refresh(answer === null);
    return undefined;
  }
  const content = findExpected(answer, expects) as Received<A, K, T>;
  if (!draw) return content;
  if (!isPresent) showToastText(toast ? toast(content, answer) : messageIn(answer));
  else if (!runSafely(() => draw(content, answer))) {
    reportLostAnswer();
    if (refresh !== 'nothing') refresh(true);
  }
  return content;
}

/**
 * Returns a `refresh` for cards and panels that can't load their state again: it closes them after a lost answer, so that
 * nobody pays twice. They stay open after a refusal.
 *
 *   this.transact(tap, 'collect_hoard/', { refresh: closeIfLost(this, () => this.close()) });
 */
export function closeIfLost(view: { trackPresence(): () => boolean }, close: () => unknown): (isLost: boolean) => void {
  const isPresent = view.trackPresence();
  return (isLost) => {
    if (isLost && isPresent()) close();
  };
}

function showToastText(toast?: ToastText): void {
  if (typeof toast === 'object') showInPassing('failure', toast.failure);
  else showInPassing('success', toast);
}

/** Shows a toast to players who have left the screen that the message belongs to. */
function showInPassing(kind: 'success' | 'failure', message?: string): void {
  if (message) showToast(kind, message, ABOVE_CARDS);
}

/** Shows the result of a request as a toast to players who have left the screen. */
export function showResultInPassing(answer: unknown): void {
  const refusal = refusalIn(answer);
  if (refusal) showInPassing('failure', refusal.msg || ZEPLanguage.fetch('panel.refused'));
  else showInPassing('success', messageIn(answer));
}
