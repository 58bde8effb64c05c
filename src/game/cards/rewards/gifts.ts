import { ZEPLanguage } from '../../plugins';
import { drawCard, type Prize } from '../../shell';
import type { SocialNetwork } from '../../shell/home/answers';
import { listOf, type Numeric } from '../../views/server-values';
import type { InlineCard } from '../card';
import { continueButton, gotItButton, prizeCard } from '../frames';
import type { Reward } from './answers';
import { collectedItemOf, itemOf } from './campaigns';

export interface SignInReward {
  /** Group of the A/B test that the player is in. */
  test_group?: string;
  reward_desc?: string;
  rewards?: Reward[];
}

/** Shown before players choose their character. They already own the reward, so the collect button sends no request. */
export const signInReward: InlineCard<SignInReward> = {
  ...prizeCard((reward) => ({
    title: ZEPLanguage.fetch('rewards.welcome'),
    msg: reward.reward_desc,
    msg_id: 'ab_testing_reward_desc',
    prizes: listOf(reward.rewards).map((one) => itemOf(one, true)),
    buttons: [{ title: ZEPLanguage.fetch('card.collect_reward'), class: 'ember', id: 'bb_ab_collect_reward' }],
    omit_close_button: true,
  })),
  taps: { '#bb_ab_collect_reward': (host, _tap, reward) => drawCard(host, takenReward, reward) },
};

const takenReward: InlineCard<SignInReward> = prizeCard((reward) => ({
  title: ZEPLanguage.fetch('rewards.welcome'),
  msg: ZEPLanguage.fetch('card.reward_collected_success'),
  collected: true,
  prizes: listOf(reward.rewards).map(collectedItemOf),
  buttons: [continueButton('ember')],
  omit_close_button: true,
}));

/** The player's first items, at the end of the tutorial. */
export const firstItems: InlineCard<Prize[]> = prizeCard((items) => ({
  title: ZEPLanguage.fetch('npp_reward.title'),
  msg: ZEPLanguage.fetch('npp_reward.desc'),
  prizes: listOf(items),
  buttons: [
    {
      title: ZEPLanguage.fetch('card.collect_reward_plural'),
      class: 'ember bb_close_inline_card',
      id: 'bb_collect_npp_rewards',
    },
  ],
}));

/** Reward for a friend who has joined the game. */
export const referralReward: InlineCard<{ name: string; image: string }> = prizeCard(({ name, image }) => ({
  title: ZEPLanguage.fetch('rewards.referral'),
  msg: ZEPLanguage.fetch('rewards.referral_desc'),
  prizes: [{ src: image, name }],
  buttons: [gotItButton()],
}));

export interface SocialReward {
  social_platform: SocialNetwork;
  fp?: Numeric;
}

const socialPrize = prizeCard<SocialReward>(({ social_platform: network, fp = '' }, host) => ({
  title: ZEPLanguage.fetch(`social_incentive_${network}.title`),
  msg: ZEPLanguage.fetch(`social_incentive_${network}.desc`),
  prizes: [
    {
      src: host.getImage('coin'),
      name: `${fp} ${ZEPLanguage.fetch('global.credit_long')}`,
      note: host.framework.config(`${network}_tag`),
    },
  ],
  buttons: [gotItButton()],
}));

export const socialReward: InlineCard<SocialReward> = {
  ...socialPrize,
  // Links into the game were disabled while the player visited the network. Closing the card enables them again.
  drawn(host, reward) {
    const { framework } = host;
    socialPrize.drawn(host, reward);
    const allowLinks = () => framework.deleteItem('disable_deeplinks');
    host.close_callback = framework.newCallback({ fn: allowLinks, scope: host, args: [] });
  },
};
