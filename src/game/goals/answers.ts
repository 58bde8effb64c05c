import type { Envelope } from '../application/answers';
import type { Numeric } from '../views/server-values';

export interface GoalsAnswer extends Envelope {
  /** Without it there is no page. */
  rewards?: DailyReward;
  /** The guild's season has brought something. */
  season?: unknown;
  /** How many quests are unfinished, and how many chests unopened. */
  daily_quest?: Numeric | false | null;
  loot_chest?: Numeric | false | null;
  daily_activities?: Activity[] | null;
}

export interface DailyReward {
  has_collected_today?: unknown;
  /** Which day of the run it is. */
  days_current?: Numeric;
  /** One waits for the player. */
  lottery_free_ticket?: unknown;
}

type Game = 'day_shooter' | 'turfwar' | 'card' | 'carnival' | 'treasure' | 'hunter' | 'rocket';

/** What else can be done today. */
export interface Activity extends Partial<Record<Game, unknown>> {
  class_id: string;
  order?: Numeric;
  /** Seconds that are left. */
  time?: Numeric;
  image?: string;
  title?: string;
  /** It is still to do. */
  active?: unknown;
  /** Of the world boss, whose name it is, and what stands before the time. */
  worldboss?: unknown;
  name?: string;
  time_left_lang?: string;
  /** Of a minigame; which one, says a flag. */
  mg?: unknown;
  shots_desc?: string;
  /** Of all others; each has a flag, too. */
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
