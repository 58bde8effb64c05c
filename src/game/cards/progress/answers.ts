type Count = number | string;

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

declare module '../../application/answers' {
  interface HomeAnswer {
    offline_achievements?: OfflineSummary;
  }
}
