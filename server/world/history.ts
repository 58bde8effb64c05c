import { now } from './clock';
import { keep } from './index';
import type { Player } from './player';

/** Something that has happened to a player. */
export interface Happening {
  /** What the client knows it by. */
  type: string;
  title: string;
  /** Plain text. */
  text: string;
  /** Whom it was with. */
  other?: Player;
  /** The player's own doing. */
  isOwn?: boolean;
  at: number;
  /** No other of the player's has it. */
  mark: number;
}

/** More isn't kept. */
const KEPT = 50;

/** The latest first. */
export const historyOf = keep((_player: Player): Happening[] => []);

let last = 0;

export function note(player: Player, happening: Omit<Happening, 'at' | 'mark'>): void {
  const history = historyOf(player);
  history.unshift({ ...happening, at: now(), mark: ++last });
  history.length = Math.min(history.length, KEPT);
}
