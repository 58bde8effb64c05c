import { listOf } from '../../application/list-of';
import { flagIn } from '../../views/reading';
import type { CatalogueAnswer, Gift, GiftTier } from './answers';

/** What can be given away. What the one player wishes for whom it is meant comes first. */
export function tiersOf({ tiers, show_wishlist, wishlist }: CatalogueAnswer, title: string): GiftTier[] {
  const gifts = listOf(wishlist).map(({ src: img, atk: att, ...wish }) => ({ ...wish, img, att }));
  const wishes = { id: 'wishlist', title, first: true, gifts };
  return flagIn(show_wishlist) ? [wishes, ...listOf(tiers)] : listOf(tiers);
}

/** By id. */
export const giftsIn = (tiers: GiftTier[]): Map<string, Gift> =>
  new Map(tiers.flatMap(({ gifts }) => listOf(gifts)).map((gift) => [`${gift.id}`, gift]));
