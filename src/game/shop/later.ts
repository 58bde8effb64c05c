import type { NoData } from '../../framework/events';
import type { RoutedAnswer } from '../application/answers';
import { fills, ignores, standIn, tells } from '../shell/stand-in';

declare module '../../framework/names' {
  interface Answers {
    'load_loyalty/': RoutedAnswer;
  }
  interface ViewKeys {
    daily_rewards_view: 'DailyRewardsView';
    loyalty_view: 'LoyaltyView';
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

const fillsPage = fills<[answer: RoutedAnswer]>('#shop_content');
export const LoyaltyView = standIn('Loyalty', { render: fillsPage });
