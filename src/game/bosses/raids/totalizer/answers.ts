import type { Count } from '../../../views/reading';
import type { RaidRewards } from '../../cards/reward-lists';

/** What everybody has killed together. */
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
  kills?: Count;
  bar_width?: Count;
  is_multi_goal?: boolean;
  dots?: { mid?: boolean; right?: boolean };
  bar_numbers?: { left?: Count; mid?: Count; right?: Count };
  past_checkpoints?: { qty: Count; time: string; reward_title?: string }[];
  /** Over, if it is there with any value. */
  expired?: unknown;

  // --- with a single goal
  goal?: Count;
  /** With its percent sign. */
  goal_percent?: string;
  personal_kills?: Count;
  state?: string;
  boss_id?: Count;
}

export interface RaidEventReward {
  is_totalizer_prereq?: boolean;
  is_totalizer_reward?: boolean;
  can_collect?: boolean;
  collect_title?: string;
  collect_desc?: string;
  collect_status?: string;
  boss_id?: Count;
  totalizer?: { num: Count; goal: Count; goal_perc: string; complete: boolean };
  leaderboard?: { kills: Count };
}

declare module '../../../../framework/names' {
  interface Answers {
    'collect_raid_event/': RaidRewards;
    [path: `get_raid_leader_reward_info/${string}`]: RaidRewards;
  }
}
