import type { Orrin } from './index';

export type TimerArgs = Parameters<typeof import('../plugins').ZEPTimer.addTimer>;

/** Ages and countdowns. */
export const times = {
  formatTime(this: Orrin, timestamp: number): string {
    throw new Error('not built');
  },

  formatCountdownTime(this: Orrin, seconds: number): string {
    throw new Error('not built');
  },

  formatVerboseCountdownTime(this: Orrin, seconds: number): string {
    throw new Error('not built');
  },

  addTimer(this: Orrin, ...args: TimerArgs): void {
    throw new Error('not built');
  },
};
