import type { RequestOptions } from '../../framework/network';
import { ZEPLanguage } from '../plugins/zep-language';
import { ABOVE_CARDS, showRefusal, showToast } from './notices';
import { reportLostAnswer } from './purchases';
import { findExpected, hasMoreThanMessage, messageIn, type Received, refusalIn } from './refusals';
import { type AnswerOptions, runSafely } from './requests';

/** Something may have been done, and gone badly. */
export type ToastText = string | { bad: string };

/** What a view says of a trade. Without `expects` it takes an answer that isn't only words. */
export interface Transaction<A, K extends string = never, T = never> extends AnswerOptions<A, K, T>, RequestOptions {
  draw?: (brought: Received<A, K, T>, answer: A) => void;
  /** What to tell a player who has gone elsewhere, if not the server's words. */
  toast?: (brought: Received<A, K, T>, answer: A) => ToastText;
  /**
   * Loads the current state after a refusal or a lost answer, even if the player has left the screen. The server may
   * have acted before the answer got lost, and the next tap would pay again. Use 'nothing' if nothing on the page can be
   * out of date: the header reloads the player's record by itself.
   */
  refresh: ((isLost: boolean) => unknown) | 'nothing';
}

/**
 * What `transact` of the views does with an answer, for who pays in a way of their own. Null is one that got lost, which
 * the player knows already; nothing came where another purchase was under way, the session is over, or the request
 * never left.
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
  const brought = findExpected(answer, expects) as Received<A, K, T>;
  if (!draw) return brought;
  if (!isPresent) showToastText(toast ? toast(brought, answer) : messageIn(answer));
  else if (!runSafely(() => draw(brought, answer))) {
    reportLostAnswer();
    if (refresh !== 'nothing') refresh(true);
  }
  return brought;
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
  if (typeof toast === 'object') showInPassing('failure', toast.bad);
  else showInPassing('success', toast);
}

/** Tells in passing who has gone elsewhere. */
export function showInPassing(kind: 'success' | 'failure', words?: string): void {
  if (words) showToast(kind, words, ABOVE_CARDS);
}

/** The same, with what came of something. */
export function showResultInPassing(answer: unknown): void {
  const refusal = refusalIn(answer);
  if (refusal) showInPassing('failure', refusal.msg || ZEPLanguage.fetch('panel.refused'));
  else showInPassing('success', messageIn(answer));
}
