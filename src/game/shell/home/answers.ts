import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

export interface ClanStats {
  /** Gold per hour. */
  income: Numeric;
  upkeep: Numeric;
  /** Members of the clan: hired ones, and friends. */
  hired_generals: Numeric;
  max_hired: Numeric;
  friend_generals: Numeric;
  max_friend: Numeric;
  total_attack: Numeric;
  total_defense: Numeric;
  /** Number of players who have attacked this one recently. */
  rival_count: Numeric;
  battle_wins: Numeric;
  battle_kills: Numeric;
  inv_weapons?: Numeric;
  inv_clan?: Numeric;
  inv_vehicles?: Numeric;
  inv_armour?: Numeric;
}

/** A calendar of rewards. Its times are seconds from now. */
export interface Calendar {
  /** Null if the calendar isn't running. */
  time_left: Numeric | null;
  has_shots?: boolean;
  next_shot?: Numeric;
}

export interface BattlePass {
  is_active: boolean;
  name: string;
  event_info: string;
  /** End of the season, in seconds since 1970. `time_remaining` is the remaining time as text. */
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
    /** Number of waiting bosses, as text. Values of other types are ignored. */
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

    // The home screen can open a card for each of these fields.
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
