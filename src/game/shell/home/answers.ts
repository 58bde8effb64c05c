import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

export interface ClanStats {
  /** Gold an hour. */
  income: Numeric;
  upkeep: Numeric;
  /** The hired members of the clan, and the friends in it. */
  hired_generals: Numeric;
  max_hired: Numeric;
  friend_generals: Numeric;
  max_friend: Numeric;
  total_attack: Numeric;
  total_defense: Numeric;
  /** Who has attacked the player lately. */
  rival_count: Numeric;
  battle_wins: Numeric;
  battle_kills: Numeric;
  inv_weapons?: Numeric;
  inv_clan?: Numeric;
  inv_vehicles?: Numeric;
  inv_armour?: Numeric;
}

/** Times are seconds from now. */
export interface Calendar {
  /** Null for one that doesn't run. */
  time_left: Numeric | null;
  has_shots?: boolean;
  next_shot?: Numeric;
}

export interface BattlePass {
  is_active: boolean;
  name: string;
  event_info: string;
  /** Seconds since 1970, and the same as a text that says what remains. */
  end_ts: Numeric;
  time_remaining: string;
  user_progress: {
    curr_tier: Numeric;
    next_tier: Numeric;
    curr_xp_to_tier: Numeric;
    total_xp_to_tier: Numeric;
    curr_tier_xp_progress_percent: Numeric;
  };
}

export interface LinkState {
  can_upgrade: boolean;
  fp_reward: Numeric;
  show_resend: boolean;
  email: string;
  lock_email: boolean;
  warning_msg: string;
}

export type SocialNetwork = 'instagram' | 'facebook' | 'youtube' | 'twitter';
export type SocialIncentive = Partial<Record<SocialNetwork, { redeemed: boolean; rewards?: { fp: Numeric } }>>;

export interface SocialReward extends Envelope {
  social_incentive?: SocialIncentive;
  redeem_result?: { result: boolean; rewards?: { fp: Numeric } };
}

declare module '../../application/answers' {
  interface HomeAnswer {
    stats?: ClanStats;
    location?: { loc_name: string; loc_cnt: Numeric; loc_complete: Numeric; loc_prog: Numeric };
    /** How many bosses wait, as a text; other values don't count. */
    bosses_badge?: unknown;
    raid_active?: boolean;
    blitz?: { is_active: boolean; time_left: Numeric };
    battle_arena?: { is_active: boolean; locked: boolean; min_lvl: Numeric; ts: Numeric };
    battle_royale_enabled?: boolean;
    battle_pass?: BattlePass;
    calendar?: Record<string, Calendar> | null;
    lottery?: { current_jackpot: Numeric; estimated_next_draw_in: Numeric };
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
    get_npp_rewards: Envelope & { npp_rewards?: { src: string; name: string; att: Numeric; def: Numeric }[] };
  }
}
