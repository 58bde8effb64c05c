import type { Envelope } from '../application/answers';
import type { Count } from '../views/reading';

export interface AchievementsAnswer extends Envelope {
  filter?: { filters?: { title: string; type: Count; current?: unknown }[] };
  /** Those of the current category. */
  data?: AchievementGroup[];
  /** What can't be earned any more. */
  feats?: AchievementTile[][];
  /** Earned, out of all. */
  user_count?: Count;
  total?: Count;
}

export interface AchievementGroup {
  name: string;
  /** Earned, out of those in the group. */
  count: Count;
  total: Count;
  a_data: AchievementTile[];
}

export interface AchievementTile {
  ach_id: Count;
  name: string;
  src: string;
  /** The player has it. */
  earn?: unknown;
  /** What it brings: skill points, coins, experience, favor points. */
  skl?: Count;
  cash?: Count;
  xp?: Count;
  ofr?: Count;
}

/** A place in the trophy case. An empty one has no `ach_id`. */
export interface TrophySlot {
  ach_id?: Count;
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
