import type { Envelope } from '../application/answers';
import type { Numeric } from '../views/server-values';

export interface GoalsAnswer extends Envelope {
  /** Missing if the goals can't be shown. */
  rewards?: DailyReward;
  /** Whether the player can collect a reward for the guild's season. */
  season?: unknown;
  /** Number of unfinished daily quests. `loot_chest` is the number of unopened chests. */
  daily_quest?: Numeric | false | null;
  loot_chest?: Numeric | false | null;
  daily_activities?: Activity[] | null;
}

export interface DailyReward {
  has_collected_today?: unknown;
  /** Number of the day in the current series of rewards. */
  days_current?: Numeric;
  /** Whether the player has a free lottery ticket. */
  lottery_free_ticket?: unknown;
}

type Game = 'day_shooter' | 'turfwar' | 'card' | 'carnival' | 'treasure' | 'hunter' | 'rocket';

/** A banner for one of today's activities. */
export interface Activity extends Partial<Record<Game, unknown>> {
  class_id: string;
  order?: Numeric;
  /** Seconds until it ends. */
  time?: Numeric;
  image?: string;
  title?: string;
  /** False once the player has done it today. */
  active?: unknown;
  /** Set for the world boss. `name` is the boss's name, and `time_left_lang` the label of the countdown. */
  worldboss?: unknown;
  name?: string;
  time_left_lang?: string;
  /** Set for a minigame. One of the flags in `Game` tells which one. */
  mg?: unknown;
  shots_desc?: string;
  /** Description of all other activities, which have one of the flags below. */
  desc?: string;
  boosts?: unknown;
  recruit?: unknown;
  referral?: unknown;
}

declare module '../../framework/names' {
  interface Answers {
    'get_goals_data/': GoalsAnswer;
  }
}
