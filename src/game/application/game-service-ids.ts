import type { Orrin } from './index';

/** The device game service's ids for leaderboards and achievements. */
export const gameServiceIds = {
  getNetworkKey(this: Orrin): 'fb' | 'tp' | '' {
    throw new Error('not built');
  },

  getLeaderboardId(this: Orrin, name: string): string | false {
    throw new Error('not built');
  },

  getAchievementId(this: Orrin, name: string): string | false {
    throw new Error('not built');
  },
};
