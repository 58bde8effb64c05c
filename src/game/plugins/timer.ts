import $ from 'jquery';
import type { Callback } from '../../framework/callback';

/** In milliseconds. */
export const TICK_INTERVAL = 1000;

/** The timer is passed as the last argument, which the callback may ignore. */
export type TimerCallback = Callback<[timer: Timer]> | Callback;

export class Timer {
  readonly tick_interval = TICK_INTERVAL;
  ticks_elapsed = 0;
  /** Time of the last counted tick, in milliseconds since 1970. */
  private countedUntil = Date.now();
  /** The elements that match when the countdown starts. Later ones are ignored, and removed ones are kept. */
  readonly $dom_el: JQuery;

  constructor(
    public ticks_remaining: number,
    readonly dom_id: string | JQuery,
    readonly progress_callback: TimerCallback | undefined,
    readonly complete_callback: TimerCallback | undefined,
    readonly identifier: string,
    readonly context: string,
    readonly dom_unique: boolean,
  ) {
    this.$dom_el = $(dom_id as string);
  }

  secondsRemaining(): number {
    return Math.ceil((this.ticks_remaining * this.tick_interval) / 1000);
  }

  /** Counts one tick, and all that were missed while the page was suspended. */
  processTick(): void {
    const ticks = Math.max(1, Math.round((Date.now() - this.countedUntil) / TICK_INTERVAL));
    this.countedUntil += ticks * TICK_INTERVAL;
    this.ticks_elapsed += ticks;
    this.ticks_remaining -= ticks;
  }

  isComplete(): boolean {
    return this.ticks_remaining <= 0;
  }
}
