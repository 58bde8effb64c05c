import type { NoData } from '../../../framework/events';
import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';
import type { Treasure } from '../chests/answers';

/** The pictures and messages are markup. */
export interface DailyRewards extends Envelope {
  /** The player's preferred type of reward: "energy", "stamina" or "none". */
  preference?: string;
  has_collected_today?: unknown;
  /** Seconds until the next reward. */
  time_rem?: Numeric;
  daily_rewards_details?: Day[] | null;
  /** Label of the countdown. */
  timer_box_text?: string;
  /** Reason why there is no reward today. */
  warning_msg?: string;
  /** Reason why daily rewards are unavailable. */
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
  /** If missing, the answer only contains the new state of the daily rewards. */
  collection_results?: { reward_type: string; name?: string; image?: string; rewards?: Treasure[] | null } | null;
}

/** Describes today's or tomorrow's reward. */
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
