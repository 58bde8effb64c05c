import Backbone from 'backbone';
import { secondsFromNow } from '../application/formatting/clock';
import { numberIn } from '../views/server-values';
import type { Minigame, Timer } from './answers';

const CLOCKS = ['game_timer', 'shot_timer'] as const;
type Clock = (typeof CLOCKS)[number];

/** The state of a game. It remembers when the timers end, so that countdowns go on after the game is redrawn. */
export class MinigameModel<Record extends Minigame = Minigame> extends Backbone.Model<Record> {
  declare attributes: Record;
  private readonly ends: Partial<globalThis.Record<Clock, number>> = {};

  constructor(record: Record) {
    super(record);
    this.applyUpdate(record);
  }

  /** Applies the game's part of an answer. Missing fields keep their value. */
  applyUpdate(update?: Partial<Minigame> | null): void {
    if (!update) return;
    for (const clock of CLOCKS) if (clock in update) this.ends[clock] = endOf(update[clock]);
    this.set(update as Partial<Record>);
  }

  /** Returns the end of a timer, or undefined if it isn't running. */
  endOf(clock: Clock): number | undefined {
    return this.ends[clock];
  }
}

const endOf = (timer?: Timer | null): number | undefined =>
  timer && numberIn(timer.time) > 0 ? secondsFromNow(timer.time) : undefined;
