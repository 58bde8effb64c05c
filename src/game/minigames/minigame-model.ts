import Backbone from 'backbone';
import { secondsFromNow } from '../application/formatting/clock';
import { numberIn } from '../views/server-values';
import type { Minigame, Timer } from './answers';

const CLOCKS = ['game_timer', 'shot_timer'] as const;
type Clock = (typeof CLOCKS)[number];

/** One of the player's games. It keeps when its times are up, so that whatever is drawn anew counts on. */
export class MinigameModel<Record extends Minigame = Minigame> extends Backbone.Model<Record> {
  declare attributes: Record;
  private readonly due: Partial<globalThis.Record<Clock, number>> = {};

  constructor(record: Record) {
    super(record);
    this.follow(record);
  }

  /** What an answer leaves out stays as it was. */
  follow(news?: Partial<Minigame> | null): void {
    if (!news) return;
    for (const clock of CLOCKS) if (clock in news) this.due[clock] = endOf(news[clock]);
    this.set(news as Partial<Record>);
  }

  /** Nothing where nothing is counted. */
  endOf(clock: Clock): number | undefined {
    return this.due[clock];
  }
}

const endOf = (timer?: Timer | null): number | undefined =>
  timer && numberIn(timer.time) > 0 ? secondsFromNow(timer.time) : undefined;
