import type { CheckVersionAnswer } from './answers';
import type { Orrin } from './index';

/** Whether the store has a newer app. */
export const versionCheck = {
  checkUpdateAvailable(this: Orrin, answer: CheckVersionAnswer): void {
    throw new Error('not built');
  },

  compareVersions(this: Orrin, a: unknown, b: unknown): 1 | -1 | 0 | false {
    throw new Error('not built');
  },
};
