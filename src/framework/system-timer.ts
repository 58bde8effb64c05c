import type { Logger } from './logger';
import { generateID } from './util';

/** Measures how long parts of the client take. */
export class SystemTimer {
  debug = false;
  timers: Record<string, number> = {};

  constructor(private readonly logger: Logger) {}

  setDebugStatus(flag: boolean): void {
    this.debug = flag === true;
  }

  startTimer(key: string = generateID()): string {
    this.timers[key] = Date.now();
    if (this.debug) this.logger.log(`ZEPTimer :: Timer with key "${key}" started.`);
    return key;
  }

  /** Returns the milliseconds since the timer was started. It can be stopped again later to measure a longer time. */
  stopTimer(key: string): number | false {
    const start = this.timers[key];
    if (start === undefined) {
      this.logger.warn(`ZEPTimer :: Unable to find timer with key ${key}`);
      return false;
    }
    const time = Date.now() - start;
    if (this.debug) this.logger.log(`ZEPTimer :: Timer with key "${key}", took ${time} ms to resolve. `);
    return time;
  }
}
