import { flagIn, listOf } from '../../views/server-values';
import type { CatalogueAnswer, Gift, GiftTier, Wish } from './answers';

/** Converts a wish into a gift. Strengths become text, since templates leave out the number 0. */
export const giftOf = ({ src: img, atk, def, ...wish }: Wish): Gift => ({
  ...wish,
  img,
  att: atk?.toString(),
  def: def?.toString(),
});

/** Returns the gifts by tier. The wishlist of the player who gets the gift comes first. */
export function tiersOf({ tiers, show_wishlist, wishlist }: CatalogueAnswer, title: string): GiftTier[] {
  const wishes = { id: 'wishlist', title, first: true, gifts: listOf(wishlist).map(giftOf) };
  const all = listOf(tiers).map((tier) => ({
    ...tier,
    gifts: listOf(tier.gifts).map((gift) => ({ ...gift, att: gift.att?.toString(), def: gift.def?.toString() })),
  }));
  return flagIn(show_wishlist) ? [wishes, ...all] : all;
}

/** Returns the gifts of all tiers, by id. */
export const giftsById = (tiers: GiftTier[]): Map<string, Gift> =>
  new Map(tiers.flatMap(({ gifts = [] }) => gifts).map((gift) => [`${gift.id}`, gift]));
