import type { Numeric } from '../../../views/server-values';
import type { RaidRewards } from '../../cards/reward-lists';

/** Raid bosses that all players have killed together. */
export interface RaidTotalizer {
  lang: Partial<
    Record<
      | 'title'
      | 'progress'
      | 'past_check'
      | 'mobile_icon'
      | 'raids_completed'
      | 'left_text'
      | 'mid_text'
      | 'right_text'
      | 'count_text'
      | 'empty_checkpoints'
      | 'empty_checkpoints_over',
      string
    >
  >;
  kills?: Numeric;
  bar_width?: Numeric;
  is_multi_goal?: boolean;
  dots?: { mid?: boolean; right?: boolean };
  bar_numbers?: { left?: Numeric; mid?: Numeric; right?: Numeric };
  past_checkpoints?: { qty: Numeric; time: string; reward_title?: string }[];
  /** Present if the event is over. The value is ignored. */
  expired?: unknown;

  // --- with a single goal
  goal?: Numeric;
  /** Formatted with a percent sign. */
  goal_percent?: string;
  personal_kills?: Numeric;
  state?: string;
  boss_id?: Numeric;
}

export interface RaidEventReward {
  is_totalizer_prereq?: boolean;
  is_totalizer_reward?: boolean;
  can_collect?: boolean;
  collect_title?: string;
  collect_desc?: string;
  collect_status?: string;
  boss_id?: Numeric;
  totalizer?: { num: Numeric; goal: Numeric; goal_perc: string; complete: boolean };
  leaderboard?: { kills: Numeric };
}

declare module '../../../../framework/names' {
  interface Answers {
    'collect_raid_event/': RaidRewards;
    [path: `get_raid_leader_reward_info/${string}`]: RaidRewards;
  }
}
