import type { Envelope } from '../application/answers';
import type { CompletedDailyQuest } from '../models/player-record';
import type { Numeric } from '../views/server-values';

export interface DailyQuest extends CompletedDailyQuest {
  id: Numeric;
  /** For quests of helping others: with which kind of request. */
  help_type?: HelpType;
}
export type HelpType = 'MG_HELP' | 'QUEST_HELP';

export type Reward = NonNullable<CompletedDailyQuest['rewards']>[number];

export interface PastQuest extends Pick<CompletedDailyQuest, 'name' | 'subname' | 'rewards'> {
  /** The player has had another in its place. */
  rerolled: boolean;
  /** When, in words. */
  ts: string;
}

export interface DailyQuestList extends Envelope {
  /** The most that a player may have. */
  quest_maximum: Numeric;
  daily_quests: DailyQuest[];
  /** How often the player may still have another one today. */
  rerolls: Numeric;
  quest_history: PastQuest[];
  /** Loot chests that wait to be opened. */
  chest_count?: Numeric;
  /** Seconds until the next three midnights, each of which brings a quest. */
  time_to_next_day: Numeric;
  time_to_second_day: Numeric;
  time_to_third_day: Numeric;
}

declare module '../../framework/names' {
  interface Answers {
    'view_daily_quest_list/': DailyQuestList;
    /** The list with another quest in the place of this one. */
    [path: `reroll_daily_quest/${string}`]: DailyQuestList | Envelope;
  }
}
