import { createPeriodStore, DAY, HOUR, now, secondsLeftIn } from '../world/clock';
import type { ItemId } from '../world/items';
import type { Player } from '../world/player';

/** An item that is sold for favor points, for now. */
export interface Offer {
  id: ItemId;
  price: number;
  /** In so many seconds. */
  ends?: number;
  /** How many the player can still buy today. */
  left?: number;
  /** Percent. */
  save?: number;
}

type Wares = Omit<Offer, 'ends' | 'left'>[];

// Things that nobody sells for gold.
/** One at a time, for so long. */
const PERIOD = 6 * HOUR;
const BY_TURNS: Wares = [
  { id: 'rune', price: 45 },
  { id: 'cloak', price: 20 },
  { id: 'drum', price: 40 },
  { id: 'feather', price: 15 },
  { id: 'amber', price: 30 },
];
/** So many a day for each player. */
const FEW: (Wares[number] & { stock: number })[] = [{ id: 'tooth', price: 12, stock: 2 }];
const REDUCED: Wares = [
  { id: 'flail', price: 14, save: 30 },
  { id: 'helm', price: 9, save: 10 },
];

const soldToday = createPeriodStore(DAY, (_player: Player) => new Map<ItemId, number>());

export function offersFor(player: Player): Offer[] {
  const turn = Math.floor(now() / PERIOD) % BY_TURNS.length;
  const timed = BY_TURNS.slice(turn, turn + 1).map((ware) => ({ ...ware, ends: secondsLeftIn(PERIOD), save: 0 }));
  const few = FEW.map(({ stock, ...ware }) => ({ ...ware, left: stock - (soldToday(player).get(ware.id) ?? 0) }));
  return [...timed, ...few, ...REDUCED];
}

export function countSale(player: Player, id: ItemId, count: number): void {
  const today = soldToday(player);
  today.set(id, (today.get(id) ?? 0) + count);
}
