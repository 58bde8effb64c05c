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
 *   brings: ({ offer_response }) => acceptedResult(offer_response)
 */
export const acceptedResult = <R extends RequestResult>(result?: R | null): R | undefined =>
  result && flagIn(result.txn) ? result : undefined;

/** Shows why a purchase for favor points was refused: the number of missing points, or else the server's reason. */
export function showOfferRefusal(price: unknown, msg?: string): void {
  const diff = missingPointsFor(price);
  if (diff > 0) showShortfall('credit', diff);
  else showRefusal(msg);
}

/** Returns the number of missing favor points if that is the reason of a refusal. Only the server's text tells so. */
export const missingFavorPoints = (price: unknown, msg?: string): number | undefined =>
  msg === ZEPLanguage.fetch('shop.offer_error') ? missingPointsFor(price) : undefined;

/** Like `showOfferRefusal`, but for purchases that can fail for other reasons, which `tell` shows. */
export function showSaleRefusal(price: unknown, msg?: string, tell = showRefusal): void {
  if (missingFavorPoints(price, msg) === undefined) tell(msg);
  else showOfferRefusal(price, msg);
}
