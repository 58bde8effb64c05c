import type { Minigame } from '../../src/game/minigames/answers';
import { HOUR, keepFor, now, SEASON, until } from '../world/clock';
import { Meter } from '../world/meter';
import type { Player } from '../world/player';

/** What all games have: a time, a stock that returns, a store, and friends who help. */
export interface Game {
  type: 'calendar' | 'high_roller' | 'shooter';
  name: string;
  /** The last digit of its ids. */
  place: number;
  /** How long it runs. Then the next one begins, with an id of its own. */
  period: number;
  /** What one of the stock is called. */
  unit: string;
  /** How many there are at first, and for how many favor points how many more. */
  stock: number;
  tiers: { count: number; cost: number }[];
  /** How many friends may help. */
  friends: number;
  book(player: Player): Book;
}

/** What a player has in the game that runs. */
interface Book {
  stock: Meter;
  helpers: Set<Player>;
  /** What has happened, the latest first. */
  feed: string[];
}

/** Seconds until the next of the stock comes. */
const STEP = 3 * HOUR;

const game = (rules: Omit<Game, 'book'>): Game => ({
  ...rules,
  book: keepFor(rules.period, () => ({ stock: new Meter(rules.stock, STEP), helpers: new Set(), feed: [] })),
});

export const CALENDAR = game({
  type: 'calendar',
  name: 'Nine Doors',
  place: 1,
  period: SEASON,
  unit: 'Key',
  stock: 4,
  tiers: [
    { count: 1, cost: 3 },
    { count: 5, cost: 12 },
  ],
  friends: 3,
});

/** Those that run. */
export const GAMES: Game[] = [CALENDAR];

export const idOf = ({ period, place }: Game): number => 10 * Math.floor(now() / period) + place;

/** Nothing for one that has ended. */
export const gameWith = (id: string): Game | undefined => GAMES.find((each) => String(idOf(each)) === id);

export const GONE = 'That challenge is over. Another one has begun.';

export const count = (number: number, unit: string): string => `${number} ${unit}${number === 1 ? '' : 's'}`;

export function recordOf(player: Player, game: Game): Minigame {
  const { stock, helpers } = game.book(player);
  return {
    id: idOf(game),
    u_id: player.id,
    game_type: game.type,
    game_name: game.name,
    num_shots: stock.value(),
    shot_label: game.unit,
    offer: player.favorPoints,
    show_help: true,
    friends_helping: helpers.size,
    friends_required: game.friends,
    game_timer: timer(until(game.period)),
    shot_timer: stock.next() ? timer(stock.next()) : null,
    active: true,
  };
}

const timer = (time: number) => ({ time, ts: span(time) });

/** "2d 11h" */
export function span(seconds: number): string {
  const hours = Math.floor(seconds / HOUR);
  if (hours >= 24) return `${Math.floor(hours / 24)}d ${hours % 24}h`;
  return `${hours}h ${Math.floor((seconds % HOUR) / 60)}m`;
}
