import type { RankedRewards } from '../../src/game/battle-royale/answers';
import type { MatchResult } from '../../src/game/cards/fights/royale';
import { NAME, PICTURE } from '../loot/chests';
import { armRecord, type ItemId } from '../world/items';
import { FAVOR_POINT_REWARDS, PLACES, type Seat } from './lobby';

/** Amounts of Stamina that players can pay to join. */
export const STAMINA_OPTIONS = [1, 2, 3, 5];
/** Items for the top three of a match for Favor Points. */
const ITEM_REWARDS: ItemId[] = ['drum', 'amber', 'ring'];

/** Returns the experience for each place. Paying more Stamina earns more than its share. */
export const experienceFor = (stamina: number): Record<string, string> =>
  Object.fromEntries(
    Array.from({ length: PLACES }, (_, i) => {
      const share = Math.ceil((PLACES - i) ** 2 / 4);
      return [i + 1, (share * stamina + (stamina - 1) * 2).toLocaleString('en')];
    }),
  );

export const rankedItems = Object.fromEntries(ITEM_REWARDS.map((id, i) => [i + 1, { item: itemOf(id) }]));

function itemOf(id: ItemId) {
  const { name, src: image, att: attack, def: defense } = armRecord(id);
  return { name, image, attack, defense };
}

/** Returns the reward for a place in a match for Favor Points. */
export function rankedRewards(place: number): RankedRewards {
  const id = ITEM_REWARDS[place - 1];
  const points = FAVOR_POINT_REWARDS[place - 1];
  return {
    ranked_items: { result: id !== undefined, ...(id && itemOf(id)) },
    ranked_fp: { result: points !== undefined, quantity: points },
  };
}

/** Returns the player's result, and pays the reward on the first call. */
export function payOut(seat: Seat): MatchResult {
  const { fighter, lobby } = seat;
  const { place, player, chests, kills, pinatas } = fighter;
  const stamina = (player && lobby.joined.get(player)) ?? 0;
  const experience = lobby.isFree ? experienceFor(stamina)[place] : undefined;
  const { ranked_items, ranked_fp } = lobby.isFree ? {} : rankedRewards(place);
  const id = lobby.isFree ? undefined : ITEM_REWARDS[place - 1];
  if (player && !seat.isPaid) {
    seat.isPaid = true;
    player.gainExperience(Number(experience?.replace(/,/g, '') ?? 0));
    player.favorPoints += Number(ranked_fp?.quantity ?? 0);
    player.lootChests += chests;
    if (id) player.gainItem(id);
  }
  return {
    player_stats: {
      rank: place,
      placed: Number(place <= 3),
      player_kills: kills.length,
      pinata_kills: pinatas,
    },
    payout_result: {
      ranked_fp_result: Boolean(ranked_fp?.result),
      ranked_fp: { quantity: ranked_fp?.quantity ?? 0 },
      xp_payout: { result: experience !== undefined, xp_amount: experience },
      ranked_items: { result: false, ...(ranked_items as MatchResult['payout_result']['ranked_items']) },
      lootchests: { result: chests > 0, name: NAME, image: PICTURE, quantity: chests },
    },
  };
}
