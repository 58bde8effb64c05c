import type { Envelope } from '../application/answers';
import type { Numeric } from '../views/server-values';

export interface AchievementsAnswer extends Envelope {
  filter?: { filters?: { title: string; type: Numeric; current?: unknown }[] };
  /** Achievements of the current category. */
  data?: AchievementGroup[];
  /** Achievements that can no longer be earned. */
  feats?: AchievementTile[][];
  /** Number of earned achievements, and of all. */
  user_count?: Numeric;
  total?: Numeric;
}

export interface AchievementGroup {
  name: string;
  /** Number of earned achievements in the group, and of all. */
  count: Numeric;
  total: Numeric;
  a_data: AchievementTile[];
}

export interface AchievementTile {
  ach_id: Numeric;
  name: string;
  src: string;
  /** Set if the player has earned it. */
  earn?: unknown;
  /** Rewards: skill points, coins, experience and favor points. */
  skl?: Numeric;
  cash?: Numeric;
  xp?: Numeric;
  ofr?: Numeric;
}

/** A place in the trophy case. An empty one has no `ach_id`. */
export interface TrophySlot {
  ach_id?: Numeric;
  image_url?: string;
  title?: string;
}

export interface TrophyAnswer extends Envelope {
  /** The places of the trophy case in order. */
  trophy_case?: (TrophySlot | null)[];
}

declare module '../../framework/names' {
  interface Answers {
    'load_achievements/': AchievementsAnswer;
    /** The path goes on with the category. */
    [path: `load_achievements/${string}`]: AchievementsAnswer;
    get_trophy_case_achievement_data: TrophyAnswer;
    [path: `equip_trophy_case_achievement/${string}`]: TrophyAnswer;
    [path: `unequip_trophy_case_achievement/${string}`]: TrophyAnswer;
    /** The path goes on with the ids of the old and the new trophy. */
    [path: `swap_trophy_case_achievements/${string}`]: TrophyAnswer;
  }
}
