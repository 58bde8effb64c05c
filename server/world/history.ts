import { now } from './clock';
import { createStore } from './index';
import type { Player } from './player';

/** An event in a player's history. */
export interface PlayerEvent {
  /** Type by which the client knows the event. */
  type: string;
  title: string;
  /** Plain text. */
  text: string;
  /** The other player involved. */
  other?: Player;
  /** Whether it was the player's own action. */
  isOwn?: boolean;
  at: number;
  /** Unique number, by which the client deletes the event. */
  mark: number;
}

const MAX_ENTRIES = 50;

/** The player's history, latest event first. */
export const historyOf = createStore((_player: Player): PlayerEvent[] => []);

let lastMark = 0;

export function addToHistory(player: Player, event: Omit<PlayerEvent, 'at' | 'mark'>): void {
  const history = historyOf(player);
  history.unshift({ ...event, at: now(), mark: ++lastMark });
  history.length = Math.min(history.length, MAX_ENTRIES);
}
