/*
 * Keeps a running total of the points that players pay and derives their tier from it. Payments
 * add to the total and nothing here lowers it, so a tier once reached is kept. The wares and their
 * prices are plain tables beside it.
 */
import { createStore } from '../world';
import { whenPaid } from '../world/favor-points';
import type { ItemId } from '../world/items';
import type { Player } from '../world/player';

/** By the loyalty points that a player has ever earned. */
export const TIERS = [
  { name: 'Guest', from: 0, bonus: 'You may sit by the door.' },
  { name: 'Friend', from: 50, bonus: 'You may sit by the fire.' },
  { name: 'Sworn', from: 200, bonus: 'You may tell the old stories.' },
  { name: 'Kin', from: 600, bonus: 'You may change them.' },
];

export interface LoyalWare {
  id: ItemId;
  /** Its place in the list. */
  tier: number;
  /** Loyalty points. */
  price: number;
}
/** Sold neither for gold nor for favor points. */
export const LOYAL_WARES: LoyalWare[] = [
  { id: 'knife', tier: 0, price: 10 },
  { id: 'goat', tier: 0, price: 15 },
  { id: 'ring', tier: 1, price: 40 },
  { id: 'bracers', tier: 2, price: 90 },
];
export const LOYAL_NUMBERS = [1, 2, 3, 4, 5, 10, 20];

const earned = createStore((_player: Player) => ({ points: 0 }));
whenPaid((player, points) => {
  earned(player).points += points;
});

export const loyalWare = (id: ItemId): LoyalWare | undefined => LOYAL_WARES.find((ware) => ware.id === id);
export const earnedBy = (player: Player): number => earned(player).points;
/**
 * Counts the tiers that are reached, so the table must start at 0 and rise. With 60 points two
 * tiers match, which gives index 1.
 */
export const tierOf = (player: Player): number => TIERS.filter(({ from }) => from <= earnedBy(player)).length - 1;
