import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

export interface ReferralsAnswer extends Envelope {
  show_referral_banner?: unknown;
  /** Players who joined through the player's link. */
  referrals?: Referral[];
  /** Possible rewards, for the player who shares the link and for the one who joins. */
  rewards?: { referrer?: ReferralPrize[]; referree?: ReferralPrize[] };
}

export interface Referral {
  profile_pic?: string;
  name: string;
  level?: Numeric;
  join_date?: string;
  rewards?: ReferralReward[];
}

export interface ReferralReward {
  name: string;
  image?: string;
  has_collected?: unknown;
  collected_time?: string;
  can_collect?: unknown;
  /** Both identify the reward when it is collected. */
  tier?: Numeric;
  referree?: Numeric;
}

export interface ReferralPrize {
  chest?: { name: string; image?: string };
  achievement?: { name: string };
}

interface CollectedReferral extends ReferralsAnswer {
  collect_response?: { name: string; image: string };
}

declare module '../../../framework/names' {
  interface Answers {
    'load_referrals/': ReferralsAnswer;
    collect_referral_reward: CollectedReferral;
  }
}
