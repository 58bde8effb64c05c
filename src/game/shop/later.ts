import type { NoData } from '../../framework/events';
import { ignores, standIn, tells } from '../shell/stand-in';

declare module '../../framework/names' {
  interface ViewKeys {
    daily_rewards_view: 'DailyRewardsView';
  }
}
declare module '../../framework/events' {
  interface DailyRewardsEvents {
    daily_reward_collected: NoData;
  }
  interface EventChannels {
    daily_rewards: DailyRewardsEvents;
  }
}

export const DailyRewardsView = standIn('Daily rewards', {
  preRender: tells(),
  render: ignores<[rewards: object]>(),
  close: ignores(),
});
