import type { Envelope } from '../../../application/answers';
import type { Count } from '../../../views/reading';
import type { GuildStanding } from '../../answers';

/** What the members of a guild fight together. */
export interface FactionRaids {
  faction_raid_progress?: FactionRaidProgress;
  user_data?: {
    can_collect?: boolean;
    has_collected?: boolean;
    rank?: Count;
    reward_data?: {
      bracket_id: Count;
      reward_info?: {
        rewards?: FactionRaidReward[];
        achievement?: { image_url: string; name: string; title?: string; fp?: Count; sp?: Count };
      };
    };
  };
  leaderboard_preview_data?: FactionRaidRankRow[];
  /** There is no boss to fight. */
  locked_data?: {
    boss_name: string;
    boss_image: string;
    no_faction?: boolean;
    no_boss?: boolean;
    boss_attack?: Count;
  };
  leaderboard_update_disclaimer_lang?: string;
}

export interface FactionRaidProgress {
  /** Towards the next summons. */
  actions: Count;
  summon_actions_threshold: Count;
  /** Coins to summon with. */
  bank: Count;
  kills: Count;
}

export interface FactionRaidReward {
  type: string;
  display_data?: { name: string; image: string; att?: Count; def?: Count };
}

export interface FactionRaidRankRow {
  rank: Count;
  f_id: Count;
  f_name: string;
  f_image_url?: string;
  kills: Count;
  /** The player's own guild, as the server counts it. */
  is_users_preview_row?: boolean;
}

export interface FactionRaidLeaderboardPage extends Envelope {
  page?: Count;
  rows?: FactionRaidRankRow[];
  has_more_pages?: boolean;
  /** The player's guild. */
  curr_faction_row?: FactionRaidRankRow;
}

/** What guilds get by their place. */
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
