import { ZEPLanguage } from '../../plugins';
import type { SocialNetwork } from '../../shell/home/answers';
import { amount } from '../../shell/rewards';
import type { Family } from '../table';

declare module '../table' {
  interface InlineCards extends RewardCards {}
}

export interface RewardCards {
  /** For the first visit to the game's page on a network. */
  social_incentive_reward: { social_platform: SocialNetwork; fp?: number };
}

export const rewards: Family<RewardCards> = {
  social_incentive_reward: {
    template: 'social_incentive_reward_modal_template',
    texts: 'social_incentive',
    vars: ({ social_platform: network, fp }, { framework }) => ({
      network,
      reward: amount('favor', `${fp ?? ''} ${ZEPLanguage.fetch('social_incentive.favor_points')}`),
      title: ZEPLanguage.fetch(`social_incentive_${network}.title`),
      desc: ZEPLanguage.fetch(`social_incentive_${network}.desc`),
      social_tag: framework.config(`${network}_tag`),
    }),
    /** Links that open the game were off while the player was away. */
    drawn(host) {
      const { framework } = host;
      const allowLinks = () => framework.deleteItem('disable_deeplinks');
      host.close_callback = framework.newCallback({ fn: allowLinks, scope: host, args: [] });
    },
  },
};
