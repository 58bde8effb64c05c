import type { Envelope } from '../../../application/answers';
import type { Numeric } from '../../../views/server-values';

/** Progress of the player's team. The server sends it in `user_data` or one level above. */
export interface RaidGamesProgress {
  num_checkpoints?: Numeric;
  team_checkpoints_completed?: Numeric;
  rewards_collected_count?: Numeric;
  has_rewards_to_collect?: boolean;
}

/** An event in which teams compete. Players choose a team before the event begins. */
export interface RaidGamesData extends RaidGamesProgress {
  is_prereg?: boolean;
  is_main_event?: boolean;
  team_data: RaidGamesTeam[];
  user_data?: RaidGamesPlayer;
  max_switches?: Numeric;
  is_switching_team?: boolean;
  /** Present if the player has rewards left from an earlier event, which `fp` and `sp` contain. */
  rg_wg_comp?: unknown;
  fp?: Numeric;
  sp?: Numeric;
}

export interface RaidGamesPlayer extends RaidGamesProgress {
  has_joined_team?: boolean;
  can_switch_team?: boolean;
  /** Team ids begin at 0. */
  team_id?: Numeric;
  team_switches_left?: Numeric;
  /** May contain markup. */
  team_assigned_desc?: string;
}

export interface RaidGamesTeam {
  /** 0 to 4. Also determines the team's colour. */
  id: Numeric;
  name: string;
  /** False if the team is full. */
  is_joinable?: boolean;
  is_users_team?: boolean;
  is_switching_team?: boolean;
  rank?: Numeric;
  actions?: Numeric;
  checkpoints?: RaidGamesCheckpoint[];
}

export interface RaidGamesCheckpoint {
  /** Number of actions required. */
  req: Numeric;
  percent_complete: Numeric;
  is_complete: boolean;
}

/** A reward won by the player's team. */
export interface RaidGamesReward {
  reward_data: { title: string; qty?: Numeric; image?: string; stats?: { atk?: Numeric; def?: Numeric } };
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
