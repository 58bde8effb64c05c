import type { Count } from '../../../shell';

/** Teams that race each other: first they are chosen, then they run. */
export interface RaidGamesData {
  is_prereg?: boolean;
  is_main_event?: boolean;
  team_data: RaidGamesTeam[];
  user_data?: RaidGamesPlayer;
  max_switches?: Count;
  is_switching_team?: boolean;
  /** Owed from an earlier event. */
  rg_wg_comp?: unknown;
  fp?: Count;
  sp?: Count;
  /** Looked for in `user_data` first. */
  num_checkpoints?: Count;
  team_checkpoints_completed?: Count;
  rewards_collected_count?: Count;
  has_rewards_to_collect?: boolean;
}

export interface RaidGamesPlayer {
  has_joined_team?: boolean;
  can_switch_team?: boolean;
  /** 0 is a team too. */
  team_id?: Count;
  team_switches_left?: Count;
  /** With markup. */
  team_assigned_desc?: string;
  num_checkpoints?: Count;
  team_checkpoints_completed?: Count;
  rewards_collected_count?: Count;
  has_rewards_to_collect?: boolean;
}

export interface RaidGamesTeam {
  /** 0 to 4, which is its colour too. */
  id: Count;
  name: string;
  /** False when it is full. */
  is_joinable?: boolean;
  is_users_team?: boolean;
  is_switching_team?: boolean;
  rank?: Count;
  actions?: Count;
  checkpoints?: RaidGamesCheckpoint[];
}

export interface RaidGamesCheckpoint {
  /** Actions that it takes. */
  req: Count;
  percent_complete: Count;
  is_complete: boolean;
}
