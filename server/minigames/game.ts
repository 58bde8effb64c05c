import type { Minigame, MinigameEntry, RulesAnswer } from '../../src/game/minigames/answers';
import { createPeriodStore, HOUR, now, secondsLeftIn } from '../world/clock';
import type { ItemId } from '../world/items';
import { Meter } from '../world/meter';
import type { Player } from '../world/player';

/** Settings of a minigame. */
interface Rules {
  type: 'calendar' | 'high_roller' | 'shooter';
  name: string;
  /** Last digit of the game's ids. */
  place: number;
  /** Seconds that a game lasts. Then the next one begins, with a new id. */
  period: number;
  /** Name of what a turn costs, such as "Key". */
  unit: string;
  /** Number at the start and the most that refill over time. `tiers` can be bought for Favor Points. */
  stock: number;
  tiers: { count: number; cost: number }[];
  /** Number of friends who can help. */
  friends: number;
  /** Banner on the goals page: the client's name for its kind, and its picture. */
  banner: { kind: 'treasure' | 'card' | 'hunter'; image: string };
}

/** Parts of answers that differ between the games. */
interface Answers {
  record?(player: Player): Partial<Minigame>;
  entry(player: Player): Partial<MinigameEntry>;
  /** Returns the rewards and the help texts. */
  rules(player: Player): RulesAnswer;
  /** Called when the player opens the game from the list or plays it again. */
  opened?(player: Player): void;
}

export interface Game extends Rules, Answers {
  stateOf(player: Player): GameState;
}

/** A player's state in the current game. */
interface GameState {
  stock: Meter;
  helpers: Set<Player>;
  /** Messages, latest first. */
  feed: string[];
}

/** Seconds until the next free key, chip or arrow. */
const REFILL_SECONDS = 3 * HOUR;

export const createGame = (rules: Rules & Answers): Game => ({
  ...rules,
  stateOf: createPeriodStore(rules.period, () => ({
    stock: new Meter(rules.stock, REFILL_SECONDS),
    helpers: new Set(),
    feed: [],
  })),
});

export const idOf = ({ period, place }: Rules): number => 10 * Math.floor(now() / period) + place;

/** Whether this id belongs to the current game, and not to an earlier one. */
export const isRunning = (game: Game, id: string): boolean => String(idOf(game)) === id;

export const GAME_OVER = 'This minigame is over. A new one has begun!';

export const count = (number: number, unit: string): string => `${number} ${unit}${number === 1 ? '' : 's'}`;

export function recordOf(player: Player, game: Game): Minigame {
  const { stock, helpers } = game.stateOf(player);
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

/** Returns the game as a row of the list. */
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

/** Formats a duration, such as "2d 11h". */
function span(seconds: number): string {
  const hours = Math.floor(seconds / HOUR);
  if (hours >= 24) return `${Math.floor(hours / 24)}d ${hours % 24}h`;
  return `${hours}h ${Math.floor((seconds % HOUR) / 60)}m`;
}
