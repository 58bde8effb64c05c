import type { Numeric } from '../../views/server-values';

/** Summary of what happened while the player was offline. */
export interface OfflineSummary {
  /** Formatted duration, such as "3 hours". */
  offline_time?: string;
  cash_earned?: Numeric;
  /** Number of attacks on the player. */
  offline_attacks?: Numeric;
  offline_wins?: Numeric;
  /** Experience from the attacks that the player won. */
  experience_earned?: Numeric;
}

/** Battle items of the player's clan. */
export interface ClanArms {
  /** Number of all chieftains, then of those hired and recruited. */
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
  /** Not every game has armor and vehicles. */
  armor_count?: Numeric;
  max_armor?: Numeric;
  vehicle_count?: Numeric;
  max_vehicles?: Numeric;
  /** Shows a button that opens the inventory. */
  button?: boolean;
}

/** Progress towards an achievement for fights. */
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
  /** Length of the progress bar. The rounded number is its label. */
  percent_completed?: Numeric;
  rounded_percent_completed?: Numeric;
}

declare module '../../application/answers' {
  interface HomeAnswer {
    offline_achievements?: OfflineSummary;
  }
}
