import { ZEPLanguage } from '../../plugins';
import { amount, type Prize } from '../../shell';
import type { SocialNetwork } from '../../shell/home/answers';
import type { Family } from '../table';
import type { Campaign, CollectedCampaign, CollectedPackage, PackageChoice } from './answers';
import { campaignReward, collectedCampaign } from './campaigns';
import { firstItems, referralReward, type SignInReward, signInReward } from './gifts';
import { collectedReward, viewReward } from './packages';

declare module '../table' {
  interface InlineCards extends RewardCards {}
}

export interface RewardCards {
  view_reward: PackageChoice;
  collect_reward: CollectedPackage;
  campaign_reward_modal: Campaign;
  campaign_reward_collect_response: CollectedCampaign;
  ab_rewards_modal: SignInReward;
  view_npp_reward: Prize[];
  collect_referral_reward: { name: string; image: string };
  /** For the first visit to the game's page on a network. */
  social_incentive_reward: { social_platform: SocialNetwork; fp?: number };
}

export const rewards: Family<RewardCards> = {
  view_reward: viewReward,
  collect_reward: collectedReward,
  campaign_reward_modal: campaignReward,
  campaign_reward_collect_response: collectedCampaign,
  ab_rewards_modal: signInReward,
  view_npp_reward: firstItems,
  collect_referral_reward: referralReward,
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
