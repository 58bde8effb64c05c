import type { NoData } from '../../../framework/events';
import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';
import type { Treasure } from '../chests/answers';

/** Pictures, and what staff have to say, come as markup. */
export interface DailyRewards extends Envelope {
  /** What the rewards should be: energy, stamina, or none in particular. */
  preference?: string;
  has_collected_today?: unknown;
  /** Seconds until the next one. */
  time_rem?: Numeric;
  daily_rewards_details?: Day[] | null;
  /** Stands before the countdown. */
  timer_box_text?: string;
  /** Why there is nothing to collect now. */
  warning_msg?: string;
  /** Why there are no rewards at all. */
  maintenance_msg?: string;
}

export interface Day {
  day_text: string;
  image: string;
  card_desc: string;
  collected?: unknown;
  is_current_day?: unknown;
}

export interface Collection extends DailyRewards {
  /** Without it the answer is the next record. */
  collection_results?: { reward_type: string; name?: string; image?: string; rewards?: Treasure[] | null } | null;
}

/** Today's reward, or tomorrow's. */
export interface RewardDetails extends Envelope {
  image?: string;
  desc?: string;
}

declare module '../../../framework/names' {
  interface Answers {
    'get_daily_reward_data/': DailyRewards;
    'collect_daily_rewards/': Collection;
    'get_daily_reward_collect_before_confirm_details/': RewardDetails;
    [path: `get_daily_reward_preference_confirm_details/${string}`]: RewardDetails;
    [path: `update_daily_reward_preference/${string}`]: DailyRewards;
  }
}
declare module '../../../framework/events' {
  interface DailyRewardsEvents {
    daily_reward_collected: NoData;
  }
  interface EventChannels {
    daily_rewards: DailyRewardsEvents;
  }
}
