import { createStore } from '../world';
import { whenPaid } from '../world/favor-points';
import type { ItemId } from '../world/items';
import type { Player } from '../world/player';

/** Loyalty tiers. `from` is the number of loyalty points that a player must have earned in total. */
export const TIERS = [
  { name: 'Guest', from: 0, bonus: 'You may sit by the door.' },
  { name: 'Friend', from: 50, bonus: 'You may sit by the fire.' },
  { name: 'Sworn', from: 200, bonus: 'You may tell the old stories.' },
  { name: 'Kin', from: 600, bonus: 'You may tell them differently.' },
];

export interface LoyaltyItem {
  id: ItemId;
  /** Index of the required tier. */
  tier: number;
  /** Price in loyalty points. */
  price: number;
}
/** Items that are sold for loyalty points. */
export const LOYALTY_ITEMS: LoyaltyItem[] = [
  { id: 'knife', tier: 0, price: 10 },
  { id: 'goat', tier: 0, price: 15 },
  { id: 'ring', tier: 1, price: 40 },
  { id: 'bracers', tier: 2, price: 90 },
];
export const LOYALTY_QUANTITIES = [1, 2, 3, 4, 5, 10, 20];

const earned = createStore((_player: Player) => ({ points: 0 }));
whenPaid((player, points) => {
  earned(player).points += points;
});

export const loyaltyItemOf = (id: ItemId): LoyaltyItem | undefined => LOYALTY_ITEMS.find((ware) => ware.id === id);
export const earnedBy = (player: Player): number => earned(player).points;
export const tierOf = (player: Player): number => TIERS.filter(({ from }) => from <= earnedBy(player)).length - 1;
