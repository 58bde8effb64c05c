import type { Orrin } from '../orrin';

/** The device game service's ids for leaderboards and achievements. */
export const gameServiceIds = {
  /** Players of the social network have lists of their own; Google and Apple sign-ins have none. */
  getNetworkKey(this: Orrin): 'fb' | 'tp' | '' {
    const network = this.framework.getNetwork();
    if (network === 'fb') return 'fb';
    return network === 'anon' || network === 'pass' ? 'tp' : '';
  },

  getLeaderboardId(this: Orrin, name: string): string | false {
    return find(this, 'leaderboard_ids', name);
  },

  getAchievementId(this: Orrin, name: string): string | false {
    return find(this, 'achievement_ids', name);
  },
};

function find(orrin: Orrin, table: 'leaderboard_ids' | 'achievement_ids', name: string): string | false {
  const { framework } = orrin;
  const ids = framework.config(table)[framework.currentTarget()]?.[framework.config('env')];
  return ids?.[orrin.getNetworkKey()]?.[name] ?? false;
}
