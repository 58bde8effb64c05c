import type { Envelope } from '../../../application/answers';
import type { Count } from '../../../views/reading';

/** What the player's team has reached. It stands with the player, or else beside them. */
export interface RaidGamesProgress {
  num_checkpoints?: Count;
  team_checkpoints_completed?: Count;
  rewards_collected_count?: Count;
  has_rewards_to_collect?: boolean;
}

/** Teams that race each other: first they are chosen, then they run. */
export interface RaidGamesData extends RaidGamesProgress {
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
}

export interface RaidGamesPlayer extends RaidGamesProgress {
  has_joined_team?: boolean;
  can_switch_team?: boolean;
  /** 0 is a team too. */
  team_id?: Count;
  team_switches_left?: Count;
  /** With markup. */
  team_assigned_desc?: string;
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

/** What the player's team has won. */
export interface RaidGamesReward {
  reward_data: { title: string; qty?: Count; image?: string; stats?: { atk?: Count; def?: Count } };
}

export interface RaidGamesHelp extends Envelope {
  blog_post_url?: string;
  help_lang?: { bullets?: string[] };
}

declare module '../../../../framework/names' {
  interface Answers {
    get_raid_games: RaidGamesData & Envelope;
    get_raid_games_help_modal: RaidGamesHelp;
    [path: `raid_games_join_team/${string}`]: Envelope & { result?: unknown; msg?: string; raid_games?: RaidGamesData };
    raid_games_collect_rewards: Envelope & { raid_games?: RaidGamesData; rewards?: RaidGamesReward[]; msg?: string };
  }
}
