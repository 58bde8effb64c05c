import $ from 'jquery';
import type { Callback } from '../../framework/callback';

/** Milliseconds. */
export const TICK = 1000;

/** Runs with the countdown after its own arguments, or with its own alone. */
export type TimerCallback = Callback<[timer: Timer]> | Callback;

/** One countdown on the screen. */
export class Timer {
  readonly tick_interval = TICK;
  ticks_elapsed = 0;
  /** The moment that it has counted to. */
  private counted = Date.now();
  /** The elements of this moment: one that comes later isn't found, one that leaves the page is kept. */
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

  /** Counts on by one, and by all that has passed while the page stood still. */
  processTick(): void {
    const ticks = Math.max(1, Math.round((Date.now() - this.counted) / TICK));
    this.counted += ticks * TICK;
    this.ticks_elapsed += ticks;
    this.ticks_remaining -= ticks;
  }

  isComplete(): boolean {
    return this.ticks_remaining <= 0;
  }
}
