import type { Envelope } from '../../../application/answers';
import type { Numeric } from '../../../views/server-values';
import type { GuildStanding } from '../../answers';

/** Raids that the members of a guild fight together. */
export interface FactionRaids {
  faction_raid_progress?: FactionRaidProgress;
  user_data?: {
    can_collect?: boolean;
    has_collected?: boolean;
    rank?: Numeric;
    reward_data?: {
      bracket_id: Numeric;
      reward_info?: {
        rewards?: FactionRaidReward[];
        achievement?: { image_url: string; name: string; title?: string; fp?: Numeric; sp?: Numeric };
      };
    };
  };
  leaderboard_preview_data?: FactionRaidRankRow[];
  /** Present if the guild has no boss to fight. */
  locked_data?: {
    boss_name: string;
    boss_image: string;
    no_faction?: boolean;
    no_boss?: boolean;
    boss_attack?: Numeric;
  };
  leaderboard_update_disclaimer_lang?: string;
}

export interface FactionRaidProgress {
  /** Actions towards the next coin. */
  actions: Numeric;
  summon_actions_threshold: Numeric;
  /** Coins with which the guild can summon a boss. */
  bank: Numeric;
  kills: Numeric;
}

export interface FactionRaidReward {
  type: string;
  display_data?: { name: string; image: string; att?: Numeric; def?: Numeric };
}

export interface FactionRaidRankRow {
  rank: Numeric;
  f_id: Numeric;
  f_name: string;
  f_image_url?: string;
  kills: Numeric;
  /** Marks the additional row for the player's own guild. */
  is_users_preview_row?: boolean;
}

export interface FactionRaidLeaderboardPage extends Envelope {
  page?: Numeric;
  rows?: FactionRaidRankRow[];
  has_more_pages?: boolean;
  /** Row of the player's guild. */
  curr_faction_row?: FactionRaidRankRow;
}

/** Rewards for guilds by their rank. */
export interface FactionRaidBrackets extends Envelope {
  bracket_tiers?: Record<string, { range: string; rewards?: FactionRaidReward[] }>;
  desc?: string;
  faction_raid?: GuildStanding;
}

declare module '../../../../framework/names' {
  interface Answers {
    get_faction_raids_leaderboard: FactionRaidLeaderboardPage;
    [path: `get_faction_raids_leaderboard/${string}`]: FactionRaidLeaderboardPage;
    get_faction_raids_reward_info_modal: FactionRaidBrackets;
    collect_faction_raid_reward: Envelope;
  }
}
