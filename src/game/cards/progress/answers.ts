import type { Count } from '../../views/reading';

/** What happened while the player was away. */
export interface OfflineSummary {
  /** In words. */
  offline_time?: string;
  cash_earned?: Count;
  /** How often the player was attacked, and won. */
  offline_attacks?: Count;
  offline_wins?: Count;
  /** In those fights. */
  experience_earned?: Count;
}

/** How the player's clan is armed. */
export interface ClanArms {
  /** Chieftains: all, hired, and friends. */
  total_generals?: Count;
  hired_generals?: Count;
  friend_generals?: Count;
  user_armed_count?: Count;
  slot_count?: Count;
  weapon_count?: Count;
  unused_weapons?: Count;
  max_weapons?: Count;
  soldier_count?: Count;
  unused_soldiers?: Count;
  max_soldiers?: Count;
  /** Not in every game. */
  armor_count?: Count;
  max_armor?: Count;
  vehicle_count?: Count;
  max_vehicles?: Count;
  /** Offers the way to the inventory. */
  button?: boolean;
}

/** What a fight has brought nearer. */
export interface BattleAchievement {
  image_path?: string;
  name_text?: string;
  info_text?: string;
  skill_points?: Count;
  offer_pts?: Count;
  exp?: Count;
  cash?: Count;
  energy_regen?: Count;
  stamina_regen?: Count;
  health_regen?: Count;
  /** The length of its bar, and the number on it. */
  percent_completed?: Count;
  rounded_percent_completed?: Count;
}

declare module '../../application/answers' {
  interface HomeAnswer {
    offline_achievements?: OfflineSummary;
  }
}
