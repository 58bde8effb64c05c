import type { Envelope } from '../application/answers';
import type { Numeric } from '../views/server-values';

export interface AchievementsAnswer extends Envelope {
  filter?: { filters?: { title: string; type: Numeric; current?: unknown }[] };
  /** Those of the current category. */
  data?: AchievementGroup[];
  /** What can't be earned any more. */
  feats?: AchievementTile[][];
  /** Earned, out of all. */
  user_count?: Numeric;
  total?: Numeric;
}

export interface AchievementGroup {
  name: string;
  /** Earned, out of those in the group. */
  count: Numeric;
  total: Numeric;
  a_data: AchievementTile[];
}

export interface AchievementTile {
  ach_id: Numeric;
  name: string;
  src: string;
  /** The player has it. */
  earn?: unknown;
  /** What it brings: skill points, coins, experience, favor points. */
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
  /** The places in order. */
  trophy_case?: (TrophySlot | null)[];
}

declare module '../../framework/names' {
  interface Answers {
    'load_achievements/': AchievementsAnswer;
    /** Of a category. */
    [path: `load_achievements/${string}`]: AchievementsAnswer;
    get_trophy_case_achievement_data: TrophyAnswer;
    [path: `equip_trophy_case_achievement/${string}`]: TrophyAnswer;
    [path: `unequip_trophy_case_achievement/${string}`]: TrophyAnswer;
    /** The trophy that goes, then the one that comes. */
    [path: `swap_trophy_case_achievements/${string}`]: TrophyAnswer;
  }
}
