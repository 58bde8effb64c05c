import type { Prize } from '../../shell';
import type { CardDefinitions } from '../table';
import type { Campaign, CollectedCampaign, CollectedPackage, PackageChoice } from './answers';
import { campaignReward, collectedCampaign } from './campaigns';
import { firstItems, referralReward, type SignInReward, type SocialReward, signInReward, socialReward } from './gifts';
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
  /** For the first visit to the game's page on a social network. */
  social_incentive_reward: SocialReward;
}

export const rewards: CardDefinitions<RewardCards> = {
  view_reward: viewReward,
  collect_reward: collectedReward,
  campaign_reward_modal: campaignReward,
  campaign_reward_collect_response: collectedCampaign,
  ab_rewards_modal: signInReward,
  view_npp_reward: firstItems,
  collect_referral_reward: referralReward,
  social_incentive_reward: socialReward,
};
