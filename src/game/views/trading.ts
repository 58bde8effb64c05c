import type { RequestOptions } from '../../framework/network';
import { ZEPLanguage } from '../plugins/zep-language';
import { type Reading, succeeds } from './asking';
import { tellLost } from './buying';
import { OVER_CARDS, refuse, showToast } from './notices';
import { type Brought, find, notOnlyWords, refusalIn, wordsIn } from './refusals';

/** Something may have been done, and gone badly. */
export type News = string | { bad: string };

/** What a view says of a trade. Without `brings` it takes an answer that isn't only words. */
export interface Trade<A, K extends string = never, T = never> extends Reading<A, K, T>, RequestOptions {
  draw?: (brought: Brought<A, K, T>, answer: A) => void;
  /** What to tell a player who has gone elsewhere, if not the server's words. */
  news?: (brought: Brought<A, K, T>, answer: A) => News;
  /**
   * Loads the current state after a refusal or a lost answer, even if the player has left the screen. The server may
   * have acted before the answer got lost, and the next tap would pay again. Use 'nothing' if nothing on the page can be
   * out of date: the header reloads the player's record by itself.
   */
  renew: ((isLost: boolean) => unknown) | 'nothing';
}

/**
 * What `trade` of the views does with an answer, for who pays in a way of their own. Null is one that got lost, which
 * the player knows already; nothing came where another purchase was under way, the session is over, or the request
 * never left.
 */
export function settle<A, K extends string = never, T = never>(
  answer: A | null | undefined,
  isPresent: boolean,
  { brings, draw, refused = (msg) => refuse(msg), news, renew }: Trade<A, K, T>,
): Brought<A, K, T> | undefined {
  if (answer === undefined) return undefined;
  const refusal = answer === null ? undefined : refusalIn(answer, brings ?? notOnlyWords);
  if (answer === null || refusal) {
    if (refusal && isPresent) refused(refusal.msg, answer as A);
    else if (refusal) mention('failure', refusal.msg || ZEPLanguage.fetch('panel.refused'));
    if (renew !== 'nothing') renew(answer === null);
    return undefined;
  }
  const brought = find(answer, brings) as Brought<A, K, T>;
  if (!draw) return brought;
  if (!isPresent) mentionNews(news ? news(brought, answer) : wordsIn(answer));
  else if (!succeeds(() => draw(brought, answer))) {
    tellLost();
    if (renew !== 'nothing') renew(true);
  }
  return brought;
}

/**
 * Returns a `renew` for cards and panels that can't load their state again: it closes them after a lost answer, so that
 * nobody pays twice. They stay open after a refusal.
 *
 *   this.trade(tap, 'collect_hoard/', { renew: closeIfLost(this, () => this.close()) });
 */
export function closeIfLost(view: { presence(): () => boolean }, close: () => unknown): (isLost: boolean) => void {
  const isPresent = view.presence();
  return (isLost) => {
    if (isLost && isPresent()) close();
  };
}

function mentionNews(news?: News): void {
  if (typeof news === 'object') mention('failure', news.bad);
  else mention('success', news);
}

/** Tells in passing who has gone elsewhere. */
export function mention(kind: 'success' | 'failure', words?: string): void {
  if (words) showToast(kind, words, OVER_CARDS);
}

/** The same, with what came of something. */
export function mentionOutcome(answer: unknown): void {
  const refusal = refusalIn(answer);
  if (refusal) mention('failure', refusal.msg || ZEPLanguage.fetch('panel.refused'));
  else mention('success', wordsIn(answer));
}
