import { every, HOUR, MINUTE } from './clock';
import { ITEMS, type ItemId } from './items';
import type { Player } from './player';

type Source = (player: Player) => number;
const sources: Source[] = [];

/** For what brings coins by the hour: addIncome((player) => 150 * farmsOf(player)). */
export const addIncome = (source: Source): void => void sources.push(source);

/** Coins an hour, before upkeep. */
export const incomeOf = (player: Player): number => sources.reduce((sum, source) => sum + source(player), 0);

/** What the player's warriors want for an hour. */
export const upkeepOf = ({ items }: Player): number =>
  Object.entries(items).reduce((sum, [id, count]) => sum + count * (ITEMS[id as ItemId].upkeep ?? 0), 0);

const PAYDAY = 10 * MINUTE;
const paydays = every(PAYDAY);

/** What has come in since the player was last here. Warriors go without before they cost more than there is. */
export function payIncome(player: Player): void {
  const hours = (paydays(player) * PAYDAY) / HOUR;
  player.cash += Math.floor(hours * Math.max(0, incomeOf(player) - upkeepOf(player)));
}

/** Takes coins on hand or loyalty points, or takes none and says how many are missing. */
export function pay(player: Player, purse: 'cash' | 'loyaltyPoints', price: number): { txn: boolean; diff?: number } {
  if (price > player[purse]) return { txn: false, diff: price - player[purse] };
  player[purse] -= price;
  return { txn: true };
}
