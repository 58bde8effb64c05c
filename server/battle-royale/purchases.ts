import type { MatchPurchase } from '../../src/game/battle-royale/answers';
import texts from '../../src/game/texts.en.json';
import { createStore, type World } from '../world';
import { payFavorPoints } from '../world/favor-points';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { type Fighter, MAX_SUPPLIES } from './fighter';
import { seatOf } from './lobby';
import { sign } from './signed-requests';

export type Purchase = 'medkit' | 'vitality' | 'repair';

/** Prices in Favor Points. */
export const PURCHASE_PRICES: Record<Purchase, number> = { medkit: 1, vitality: 1, repair: 1 };

/** Purchases that the match has approved. Each approval is valid once. */
const approvals = createStore((_fighter: Fighter) => new Set<string>());

export const isDamaged = (fighter: Fighter, item: string): boolean =>
  fighter.all.some(({ id, durabilityPercent }) => id === item && Number(durabilityPercent) < 100);

/** Approves a purchase. Returns the reason if the player can't buy it. */
export function approvePurchase(fighter: Fighter, kind: Purchase, item = ''): string | undefined {
  const { player, medkitsBought, boosts, isAlive } = fighter;
  if (!player || !isAlive) return "You've been knocked out of this match.";
  if (kind === 'medkit' && medkitsBought >= MAX_SUPPLIES) return "You can't buy any more med kits in this match.";
  if (kind === 'vitality' && boosts >= MAX_SUPPLIES) return "You can't carry any more vitality boosts.";
  if (player.favorPoints < PURCHASE_PRICES[kind]) return texts.shop.offer_error;
  approvals(fighter).add(kind + item);
  return undefined;
}

/**
 * Pays for an approved purchase, which then arrives over the match's connection. Unknown matches get an empty answer.
 */
export function purchase(world: World, player: Player, kind: Purchase, game: string, item = ''): MatchPurchase {
  const seat = seatOf(world, player);
  if (seat?.match.id !== game) return {};
  const { match, fighter } = seat;
  if (!approvals(fighter).delete(kind + item)) return refusal("You can't buy this right now.");
  if (!fighter.isAlive) return refusal("You've been knocked out of this match.");
  const payment = payFavorPoints(player, PURCHASE_PRICES[kind]);
  if (!payment.txn) return payment;
  if (kind === 'medkit') {
    fighter.medkits += 1;
    fighter.medkitsBought += 1;
  } else if (kind === 'vitality') fighter.boosts += 1;
  else for (const known of fighter.all) if (known.id === item) known.durabilityPercent = 100;
  match.emitChanges();
  return { sr: sign(world, seat) };
}
