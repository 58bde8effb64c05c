import type { Minigame, MinigameEntry, RulesAnswer } from '../../src/game/minigames/answers';
import { createPeriodStore, HOUR, now, secondsLeftIn } from '../world/clock';
import type { ItemId } from '../world/items';
import { Meter } from '../world/meter';
import type { Player } from '../world/player';

/** What all games have: a time, a stock that returns, a store, and friends who help. */
interface Rules {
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
  /** On the goals page: its kind, by the client's names, and its picture. */
  banner: { kind: 'treasure' | 'card' | 'hunter'; image: string };
}

/** What each game says of itself, beside what is the same for all. */
interface Tale {
  record?(player: Player): Partial<Minigame>;
  entry(player: Player): Partial<MinigameEntry>;
  /** What it pays, and how it is played. */
  rules(player: Player): RulesAnswer;
  /** The player has chosen it from the list, or plays it again. */
  opened?(player: Player): void;
}

export interface Game extends Rules, Tale {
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

export const game = (rules: Rules & Tale): Game => ({
  ...rules,
  book: createPeriodStore(rules.period, () => ({ stock: new Meter(rules.stock, STEP), helpers: new Set(), feed: [] })),
});

export const idOf = ({ period, place }: Rules): number => 10 * Math.floor(now() / period) + place;

/** Not so for one that has ended. */
export const isRunning = (game: Game, id: string): boolean => String(idOf(game)) === id;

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
    game_timer: timer(secondsLeftIn(game.period)),
    shot_timer: stock.secondsToNext() ? timer(stock.secondsToNext()) : null,
    active: true,
    ...game.record?.(player),
  };
}

/** The same as the list shows it. */
export function entryOf(player: Player, game: Game): MinigameEntry {
  const { status, ...entry } = game.entry(player);
  const common = { shots_title: `${game.unit}s`, time_left_text: span(secondsLeftIn(game.period)) };
  return { ...recordOf(player, game), ...entry, status: { ...common, ...status } };
}

export interface Prize {
  cash?: number;
  xp?: number;
  points?: number;
  item?: ItemId;
}

export function give(player: Player, { cash = 0, xp = 0, points = 0, item }: Prize): void {
  player.cash += cash;
  player.favorPoints += points;
  if (item) player.gainItem(item);
  player.gainExperience(xp);
}

const timer = (time: number) => ({ time, ts: span(time) });

/** "2d 11h" */
function span(seconds: number): string {
  const hours = Math.floor(seconds / HOUR);
  if (hours >= 24) return `${Math.floor(hours / 24)}d ${hours % 24}h`;
  return `${hours}h ${Math.floor((seconds % HOUR) / 60)}m`;
}
