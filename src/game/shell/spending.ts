import { player } from '../application';
import { ZEPLanguage } from '../plugins';
import type { RequestResult } from '../views/refusals';
import { flagIn, numberIn } from '../views/server-values';
import { showRefusal, showShortfall } from './panels';

const missingPointsFor = (price: unknown): number => numberIn(price) - numberIn(player().get('offer_num'));

/**
 * What came of it, if the server says yes in so many words: it may leave out the no beside its reason.
 *
 *   brings: ({ offer_response }) => acceptedResult(offer_response)
 */
export const acceptedResult = <R extends RequestResult>(result?: R | null): R | undefined =>
  result && flagIn(result.txn) ? result : undefined;

/** For what costs favor points: says how many the player lacks, or else why the server refused it. */
export function showOfferRefusal(price: unknown, msg?: string): void {
  const diff = missingPointsFor(price);
  if (diff > 0) showShortfall('credit', diff);
  else showRefusal(msg);
}

/** How many favor points the player lacks, where that is the reason. The server says it in words only. */
export const missingFavorPoints = (price: unknown, msg?: string): number | undefined =>
  msg === ZEPLanguage.fetch('shop.offer_error') ? missingPointsFor(price) : undefined;

/** As `showOfferRefusal`, where there may be other reasons, which `tell` says. */
export function showSaleRefusal(price: unknown, msg?: string, tell = showRefusal): void {
  if (missingFavorPoints(price, msg) === undefined) tell(msg);
  else showOfferRefusal(price, msg);
}
