/*
 * Builds the answers for the loyalty page and its explanation of the tiers. The balance to spend
 * comes from the player, while tier and progress come from the total ever earned, so buying wares
 * lowers only the first.
 */
import { answers } from '../answers';
import type { Player } from '../world/player';
import { loyaltyRecord } from './items';
import { earnedBy, LOYALTY_ITEMS, TIERS, tierOf } from './loyalty-items';

/**
 * Tiers without wares are left out of the offers, but stay in the list of names.
 */
export const loyalty = answers({
  'load_loyalty/': ({ player }) => {
    const tier = tierOf(player);
    return {
      lp_available: player.loyaltyPoints,
      loyalty_tiers: TIERS.map(({ name }) => name),
      tier,
      tier_name: TIERS[tier]?.name,
      next_tier_name: TIERS[tier + 1]?.name,
      next_tier_percent: percentOf(player, tier),
      loyalty_offers: TIERS.map(({ name }, place) => ({
        tier: place,
        tier_name: name,
        offers: LOYALTY_ITEMS.filter((ware) => ware.tier === place).map((ware) => loyaltyRecord(player, ware)),
      })).filter(({ offers }) => offers.length),
    };
  },
  'get_loyalty_info/': ({ player }) => ({
    user_tier: tierOf(player),
    user_tier_name: TIERS[tierOf(player)]?.name,
    tier_info_data: TIERS.map(({ name, from, bonus }, tier) => ({
      tier,
      tier_name: name,
      loyalty_desc: `Earn %s ${from} to reach this tier.`,
      bonus_desc: bonus,
    })),
  }),
});

function percentOf(player: Player, tier: number): number {
  const [own, next] = [TIERS[tier], TIERS[tier + 1]];
  // With 60 points in the tier from 50 to 200, this is 100 * 10 / 150, rounded down to 6. The last
  // tier has no next one and shows 100.
  return own && next ? Math.floor((100 * (earnedBy(player) - own.from)) / (next.from - own.from)) : 100;
}
