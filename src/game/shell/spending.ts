import { player } from '../application';
import { ZEPLanguage } from '../plugins';
import type { RequestResult } from '../views/refusals';
import { flagIn, numberIn } from '../views/server-values';
import { showRefusal, showShortfall } from './panels';

const missingPointsFor = (price: unknown): number => numberIn(price) - numberIn(player().get('offer_num'));

/**
 * Returns the result if its `txn` is true. A missing `txn` isn't a yes, because the server may leave it out of a
 * refusal.
 *
 *   expects: ({ offer_response }) => acceptedResult(offer_response)
 */
export const acceptedResult = <R extends RequestResult>(result?: R | null): R | undefined =>
  result && flagIn(result.txn) ? result : undefined;

/** Shows why a purchase for favor points was refused: the number of missing points, or else the server's reason. */
export function showOfferRefusal(price: unknown, msg?: string): void {
  const diff = missingPointsFor(price);
  if (diff > 0) showShortfall('credit', diff);
  else showRefusal(msg);
}

/** Returns how many favor points the player lacks, or undefined if the refusal has another reason. */
export const missingFavorPoints = (price: unknown, msg?: string): number | undefined =>
  msg === ZEPLanguage.fetch('shop.offer_error') ? missingPointsFor(price) : undefined;

/** Like `showOfferRefusal`, but for purchases that can fail for other reasons, which `showReason` shows. */
export function showSaleRefusal(price: unknown, msg?: string, showReason = showRefusal): void {
  if (missingFavorPoints(price, msg) === undefined) showReason(msg);
  else showOfferRefusal(price, msg);
}
