import type { Envelope } from '../../application/answers';
import type { Count } from '../../views/reading';

export interface ClanStats {
  /** Gold an hour. */
  income: Count;
  upkeep: Count;
  /** The hired members of the clan, and the friends in it. */
  hired_generals: Count;
  max_hired: Count;
  friend_generals: Count;
  max_friend: Count;
  total_attack: Count;
  total_defense: Count;
  /** Who has attacked the player lately. */
  rival_count: Count;
  battle_wins: Count;
  battle_kills: Count;
  inv_weapons?: Count;
  inv_clan?: Count;
  inv_vehicles?: Count;
  inv_armour?: Count;
}

/** Times are seconds from now. */
export interface Calendar {
  /** Null for one that doesn't run. */
  time_left: Count | null;
  has_shots?: boolean;
  next_shot?: Count;
}

export interface BattlePass {
  is_active: boolean;
  name: string;
  event_info: string;
  /** Seconds since 1970, and the same as a text that says what remains. */
  end_ts: Count;
  time_remaining: string;
  user_progress: {
    curr_tier: Count;
    next_tier: Count;
    curr_xp_to_tier: Count;
    total_xp_to_tier: Count;
    curr_tier_xp_progress_percent: Count;
  };
}

export interface LinkState {
  can_upgrade: boolean;
  fp_reward: Count;
  show_resend: boolean;
  email: string;
  lock_email: boolean;
  warning_msg: string;
}

export type SocialNetwork = 'instagram' | 'facebook' | 'youtube' | 'twitter';
export type SocialIncentive = Partial<Record<SocialNetwork, { redeemed: boolean; rewards?: { fp: Count } }>>;

export interface SocialReward extends Envelope {
  social_incentive?: SocialIncentive;
  redeem_result?: { result: boolean; rewards?: { fp: Count } };
}

declare module '../../application/answers' {
  interface HomeAnswer {
    stats?: ClanStats;
    location?: { loc_name: string; loc_cnt: Count; loc_complete: Count; loc_prog: Count };
    /** How many bosses wait, as a text; other values don't count. */
    bosses_badge?: unknown;
    raid_active?: boolean;
    blitz?: { is_active: boolean; time_left: Count };
    battle_arena?: { is_active: boolean; locked: boolean; min_lvl: Count; ts: Count };
    battle_royale_enabled?: boolean;
    battle_pass?: BattlePass;
    calendar?: Record<string, Calendar> | null;
    lottery?: { current_jackpot: Count; estimated_next_draw_in: Count };
    link_state?: LinkState;
    social_incentive?: SocialIncentive | null;

    // Each is shown on a card of its own.
    raid_games_comp?: object;
    account_link_reward?: { image: string; rb_name: string };
    daily_rewards?: object;
  }
}

declare module '../../../framework/names' {
  interface Answers {
    [path: `redeem_social_reward/${string}`]: SocialReward;
    get_npp_rewards: Envelope & { npp_rewards?: { src: string; name: string; att: Count; def: Count }[] };
  }
}
