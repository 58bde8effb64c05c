import type { RaidRewards } from '../../cards/reward-lists';

declare module '../../../../framework/names' {
  interface Answers {
    'collect_raid_event/': RaidRewards;
    [path: `get_raid_leader_reward_info/${string}`]: RaidRewards;
  }
}
