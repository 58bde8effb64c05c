import { HOUR, MINUTE, periodCounter } from './clock';
import { ITEMS, type ItemId } from './items';
import type { Player } from './player';

type Source = (player: Player) => number;
const sources: Source[] = [];

/** Adds a source of coins per hour: addIncome((player) => 150 * farmsOf(player)). */
export const addIncome = (source: Source): void => void sources.push(source);

/** Returns the player's coins per hour, before upkeep. */
export const incomeOf = (player: Player): number => sources.reduce((sum, source) => sum + source(player), 0);

/** Returns the coins per hour that the player's warriors cost. */
export const upkeepOf = ({ items }: Player): number =>
  Object.entries(items).reduce((sum, [id, count]) => sum + count * (ITEMS[id as ItemId].upkeep ?? 0), 0);

const PAY_INTERVAL = 10 * MINUTE;
const payPeriods = periodCounter(PAY_INTERVAL);

/** Pays the income since the player's last request. Upkeep can use up all of the income, but no coins on hand. */
export function payIncome(player: Player): void {
  const hours = (payPeriods(player) * PAY_INTERVAL) / HOUR;
  player.cash += Math.floor(hours * Math.max(0, incomeOf(player) - upkeepOf(player)));
}

/** Takes coins on hand or loyalty points. If there are too few, takes none and returns how many are missing. */
export function pay(player: Player, purse: 'cash' | 'loyaltyPoints', price: number): { txn: boolean; diff?: number } {
  if (price > player[purse]) return { txn: false, diff: price - player[purse] };
  player[purse] -= price;
  return { txn: true };
}
