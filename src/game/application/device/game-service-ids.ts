import type { Orrin } from '../orrin';

/** Ids of leaderboards and achievements on the game service of the device. */
export const gameServiceIds = {
  /**
   * Returns the key of the player's leaderboards and achievements. Facebook players have their own, and players who
   * signed in with Google or Apple have none.
   */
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
