import type { MatchPurchase } from '../../src/game/battle-royale/answers';
import texts from '../../src/game/texts.en.json';
import { createStore, type World } from '../world';
import { payFavorPoints } from '../world/favor-points';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { type Fighter, MOST } from './fighter';
import { seatOf } from './lobby';
import { sign } from './signed-requests';

export type Ware = 'medkit' | 'vitality' | 'repair';

/** Favor points. */
export const COST: Record<Ware, number> = { medkit: 1, vitality: 1, repair: 1 };

/** What each may buy now, once. */
const allowed = createStore((_fighter: Fighter) => new Set<string>());

export const isDamaged = (fighter: Fighter, item: string): boolean =>
  fighter.all.some(({ id, durabilityPercent }) => id === item && Number(durabilityPercent) < 100);

/** Says why not. */
export function allow(fighter: Fighter, ware: Ware, item = ''): string | undefined {
  const { player, medkitsBought, boosts, isAlive } = fighter;
  if (!player || !isAlive) return 'The dead need nothing.';
  if (ware === 'medkit' && medkitsBought >= MOST) return 'The healer has no more for you.';
  if (ware === 'vitality' && boosts >= MOST) return 'You can carry no more of it.';
  if (player.favorPoints < COST[ware]) return texts.shop.offer_error;
  allowed(fighter).add(ware + item);
  return undefined;
}

/** What was bought comes over the line. Unknown matches have no answer. */
export function purchase(world: World, player: Player, ware: Ware, game: string, item = ''): MatchPurchase {
  const seat = seatOf(world, player);
  if (seat?.match.id !== game) return {};
  const { match, fighter } = seat;
  if (!allowed(fighter).delete(ware + item)) return refusal('Ask on the island first.');
  if (!fighter.isAlive) return refusal('The dead need nothing.');
  const payment = payFavorPoints(player, COST[ware]);
  if (!payment.txn) return payment;
  if (ware === 'medkit') {
    fighter.medkits += 1;
    fighter.medkitsBought += 1;
  } else if (ware === 'vitality') fighter.boosts += 1;
  else for (const known of fighter.all) if (known.id === item) known.durabilityPercent = 100;
  match.tellChanges();
  return { sr: sign(world, seat) };
}
