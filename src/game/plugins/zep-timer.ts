import $ from 'jquery';
import type { Framework } from '../../framework/index';
import { TICK_INTERVAL, Timer, type TimerCallback } from './timer';

/** All countdowns on the screen. One timer updates them together. */
class Countdowns {
  framework!: Framework;
  timers: Timer[] = [];
  /** Id of the timeout for the next tick, or 0. */
  ticker = 0;

  init(framework: Framework): void {
    this.framework = framework;
  }

  /**
   * Starts a countdown for the element, which can be passed itself if it isn't on the page yet. A countdown with a
   * context ends when the player leaves it. A `unique` one shares its element with no other. Nothing happens if the
   * element is taken or `seconds` isn't a number.
   */
  addTimer(
    seconds: number | string,
    selector: string | JQuery,
    progress: TimerCallback | undefined,
    complete: TimerCallback | undefined,
    identifier: string,
    context = '',
    unique = false,
  ): void {
    const ticks = Math.round(Number.parseFloat(String(seconds)));
    if (Number.isFinite(ticks) && this.canAddTimer(selector, unique)) {
      this.timers.push(new Timer(ticks, selector, progress, complete, identifier, context, unique));
    }
    this.scheduleTick();
  }

  canAddTimer(selector: string | JQuery, unique = false): boolean {
    return !this.timers.some(({ dom_id, dom_unique }) => dom_id === selector && (unique || dom_unique));
  }

  getTimer(identifier: string): Timer | undefined {
    return this.timers.find((timer) => timer.identifier === identifier);
  }

  deleteTimer(identifier: string): void {
    this.timers = this.timers.filter((timer) => timer.identifier !== identifier);
  }

  /** Ends the countdowns of other contexts. Those with the same identifier end together. */
  cleanupTimers(context: string): void {
    for (const timer of this.timers) {
      if (timer.context && timer.context !== context) this.deleteTimer(timer.identifier);
    }
  }

  /** Formats the time like 0:05, 1:05, 1:00:00 or 1:01:01:01. */
  getFormattedTime(seconds: number | string): string {
    const { d, h, m, s } = timeParts(seconds);
    const parts = d ? [d, h, m, s] : h ? [h, m, s] : [m, s];
    return parts.map((part, index) => (index ? String(part).padStart(2, '0') : part)).join(':');
  }

  /** Formats the two largest units: "1 days, 2 hours remain", "5 mins remain". */
  getVerboseFormattedTime(seconds: number | string): string {
    const { d, h, m, s } = timeParts(seconds);
    if (d) return `${d} days${h ? `, ${h} hours` : ''} remain`;
    if (h) return `${h} hrs${m ? `, ${m} mins` : ''} remain`;
    if (m) return `${m} mins${s ? `, ${s} secs` : ''} remain`;
    return `${s} seconds remain`;
  }

  /**
   * Shows the remaining time. Use it as a progress callback: `{ fn: timers.updateTimer, scope: timers, args:
   * ['#refill'] }`.
   */
  updateTimer(selector: string, timer: Timer): void {
    $(selector).text(this.getFormattedTime(timer.secondsRemaining()));
  }

  updateVerboseTimer(selector: string, timer: Timer): void {
    $(selector).text(this.getVerboseFormattedTime(timer.secondsRemaining()));
  }

  private scheduleTick(): void {
    if (this.ticker || !this.timers.length) return;
    this.ticker = window.setTimeout(() => {
      this.ticker = 0;
      this.tick();
      this.scheduleTick();
    }, TICK_INTERVAL);
  }

  private tick(): void {
    for (const timer of [...this.timers]) {
      // A callback earlier in this tick may have deleted the timer.
      if (!this.timers.includes(timer)) continue;
      if (!timer.$dom_el.length) {
        this.remove(timer);
        continue;
      }
      timer.processTick();
      const done = timer.isComplete();
      // Remove the timer first, because its callback may start the next countdown on the same element.
      if (done) this.remove(timer);
      const callback = done ? timer.complete_callback : timer.progress_callback;
      callback?.execute([timer]);
    }
  }

  private remove(timer: Timer): void {
    this.timers = this.timers.filter((other) => other !== timer);
  }
}

/** Splits seconds into days, hours, minutes and seconds. Invalid and negative values count as 0. */
function timeParts(seconds: number | string) {
  const all = Math.max(0, Math.trunc(Number(seconds)) || 0);
  return { d: Math.floor(all / 86400), h: Math.floor(all / 3600) % 24, m: Math.floor(all / 60) % 60, s: all % 60 };
}

export const ZEPTimer = new Countdowns();
