import type { Numeric } from '../../views/server-values';

/** What happened while the player was away. */
export interface OfflineSummary {
  /** In words. */
  offline_time?: string;
  cash_earned?: Numeric;
  /** How often the player was attacked, and won. */
  offline_attacks?: Numeric;
  offline_wins?: Numeric;
  /** In those fights. */
  experience_earned?: Numeric;
}

/** How the player's clan is armed. */
export interface ClanArms {
  /** Chieftains: all, hired, and friends. */
  total_generals?: Numeric;
  hired_generals?: Numeric;
  friend_generals?: Numeric;
  user_armed_count?: Numeric;
  slot_count?: Numeric;
  weapon_count?: Numeric;
  unused_weapons?: Numeric;
  max_weapons?: Numeric;
  soldier_count?: Numeric;
  unused_soldiers?: Numeric;
  max_soldiers?: Numeric;
  /** Not in every game. */
  armor_count?: Numeric;
  max_armor?: Numeric;
  vehicle_count?: Numeric;
  max_vehicles?: Numeric;
  /** Offers the way to the inventory. */
  button?: boolean;
}

/** What a fight has brought nearer. */
export interface BattleAchievement {
  image_path?: string;
  name_text?: string;
  info_text?: string;
  skill_points?: Numeric;
  offer_pts?: Numeric;
  exp?: Numeric;
  cash?: Numeric;
  energy_regen?: Numeric;
  stamina_regen?: Numeric;
  health_regen?: Numeric;
  /** The length of its bar, and the number on it. */
  percent_completed?: Numeric;
  rounded_percent_completed?: Numeric;
}

declare module '../../application/answers' {
  interface HomeAnswer {
    offline_achievements?: OfflineSummary;
  }
}
