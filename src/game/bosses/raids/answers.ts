import type { Count } from '../../shell';
import type { RaidBountyMark } from '../answers';

export interface RaidBountyData {
  has_bounty_collect: boolean;
  types: RaidBounty[];
}

export interface RaidBounty extends RaidBountyMark {
  title: string;
  desc: string;
  complete_desc: string;
  progress_percent: Count;
  /** The three stars. */
  level_1_complete?: boolean;
  level_2_complete?: boolean;
  level_3_complete?: boolean;
  /** There is nothing harder: one star, and other words. */
  last_bounty?: boolean;
  over_desc?: string;
}

/** Keys that open no raid any more. */
export interface LeftKeys {
  num: Count;
  /** The experience that they bring. */
  reward: Count;
}

/** What the player has done in raids. */
export interface RaidStatistic {
  cat_title: string;
  score: Count;
}

export interface RaidMedals {
  rewards: { title: string; progress_per: Count; progress_string: string }[];
}

/** What everybody has killed together. */
export interface RaidTotalizer {
  lang: Partial<
    Record<
      | 'title'
      | 'progress'
      | 'past_check'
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
