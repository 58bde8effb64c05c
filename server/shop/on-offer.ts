import { createPeriodStore, DAY, HOUR, now, secondsLeftIn } from '../world/clock';
import type { ItemId } from '../world/items';
import type { Player } from '../world/player';

/** An item that is currently sold for Favor Points. */
export interface Offer {
  id: ItemId;
  price: number;
  /** Seconds until the offer ends. */
  ends?: number;
  /** Number that the player can still buy today. */
  left?: number;
  /** Discount in percent. */
  save?: number;
}

type Offers = Omit<Offer, 'ends' | 'left'>[];

// None of the items below can be bought with coins.
/** Seconds for which each of the rotating items is sold. */
const TURN_SECONDS = 6 * HOUR;
const ROTATING: Offers = [
  { id: 'rune', price: 45 },
  { id: 'cloak', price: 20 },
  { id: 'drum', price: 40 },
  { id: 'feather', price: 15 },
  { id: 'amber', price: 30 },
];
/** Items with a daily limit for each player. */
const LIMITED: (Offers[number] & { stock: number })[] = [{ id: 'tooth', price: 12, stock: 2 }];
const REDUCED: Offers = [
  { id: 'flail', price: 14, save: 30 },
  { id: 'helm', price: 9, save: 10 },
];

const soldToday = createPeriodStore(DAY, (_player: Player) => new Map<ItemId, number>());

export function offersFor(player: Player): Offer[] {
  const turn = Math.floor(now() / TURN_SECONDS) % ROTATING.length;
  const timed = ROTATING.slice(turn, turn + 1).map((ware) => ({ ...ware, ends: secondsLeftIn(TURN_SECONDS), save: 0 }));
  const few = LIMITED.map(({ stock, ...ware }) => ({ ...ware, left: stock - (soldToday(player).get(ware.id) ?? 0) }));
  return [...timed, ...few, ...REDUCED];
}

export function countSale(player: Player, id: ItemId, count: number): void {
  const today = soldToday(player);
  today.set(id, (today.get(id) ?? 0) + count);
}
