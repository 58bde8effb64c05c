import type { RankedRewards } from '../../src/game/battle-royale/answers';
import type { MatchResult } from '../../src/game/cards/fights/royale';
import { NAME, PICTURE } from '../loot/chests';
import { armRecord, type ItemId } from '../world/items';
import { PLACES, POOL, type Seat } from './lobby';

/** Stamina that may be paid. */
export const STEPS = [1, 2, 3, 5];
/** What the winner of a match for favor points brings home, and who comes after. */
const FINDS: ItemId[] = ['drum', 'amber', 'ring'];

/** By place. More stamina pays better than its share. */
export const experienceFor = (stamina: number): Record<string, string> =>
  Object.fromEntries(
    Array.from({ length: PLACES }, (_, i) => {
      const share = Math.ceil((PLACES - i) ** 2 / 4);
      return [i + 1, (share * stamina + (stamina - 1) * 2).toLocaleString('en')];
    }),
  );

export const rankedItems = Object.fromEntries(FINDS.map((id, i) => [i + 1, { item: itemOf(id) }]));

function itemOf(id: ItemId) {
  const { name, src: image, att: attack, def: defense } = armRecord(id);
  return { name, image, attack, defense };
}

/** What a place of a match for favor points pays. */
export function rankedRewards(place: number): RankedRewards {
  const id = FINDS[place - 1];
  const points = POOL[place - 1];
  return {
    ranked_items: { result: id !== undefined, ...(id && itemOf(id)) },
    ranked_fp: { result: points !== undefined, quantity: points },
  };
}

/** Pays once, and tells what it was as often as it is asked. */
export function payOut(seat: Seat): MatchResult {
  const { fighter, lobby } = seat;
  const { place, player, chests, kills, pinatas } = fighter;
  const stamina = (player && lobby.joined.get(player)) ?? 0;
  const experience = lobby.isFree ? experienceFor(stamina)[place] : undefined;
  const { ranked_items, ranked_fp } = lobby.isFree ? {} : rankedRewards(place);
  const id = lobby.isFree ? undefined : FINDS[place - 1];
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
