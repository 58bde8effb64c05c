import { flagIn, listOf } from '../../views/server-values';
import type { CatalogueAnswer, Gift, GiftTier, Wish } from './answers';

/** As all other gifts. A zero shows only as text. */
export const giftOf = ({ src: img, atk, def, ...wish }: Wish): Gift => ({
  ...wish,
  img,
  att: atk?.toString(),
  def: def?.toString(),
});

/** What can be given away. What the one player wishes for whom it is meant comes first. */
export function tiersOf({ tiers, show_wishlist, wishlist }: CatalogueAnswer, title: string): GiftTier[] {
  const wishes = { id: 'wishlist', title, first: true, gifts: listOf(wishlist).map(giftOf) };
  const all = listOf(tiers).map((tier) => ({
    ...tier,
    gifts: listOf(tier.gifts).map((gift) => ({ ...gift, att: gift.att?.toString(), def: gift.def?.toString() })),
  }));
  return flagIn(show_wishlist) ? [wishes, ...all] : all;
}

/** By id. */
export const giftsIn = (tiers: GiftTier[]): Map<string, Gift> =>
  new Map(tiers.flatMap(({ gifts = [] }) => gifts).map((gift) => [`${gift.id}`, gift]));
