import type { Envelope } from '../application/answers';
import type { CompletedDailyQuest } from '../models/player-record';
import type { Numeric } from '../views/server-values';

export interface DailyQuest extends CompletedDailyQuest {
  id: Numeric;
  /** The kind of request to help with, for quests about helping others. */
  help_type?: HelpType;
}
export type HelpType = 'MG_HELP' | 'QUEST_HELP';

export type Reward = NonNullable<CompletedDailyQuest['rewards']>[number];

export interface PastQuest extends Pick<CompletedDailyQuest, 'name' | 'subname' | 'rewards'> {
  /** True if the player has replaced this quest with a re-roll. */
  rerolled: boolean;
  /** Date of the quest, formatted for display. */
  ts: string;
}

export interface DailyQuestList extends Envelope {
  /** Most quests that a player can have at a time. */
  quest_maximum: Numeric;
  daily_quests: DailyQuest[];
  /** Re-rolls that the player has left today. */
  rerolls: Numeric;
  quest_history: PastQuest[];
  /** Number of unopened loot chests. */
  chest_count?: Numeric;
  /** Seconds until the next three midnights. Each of them adds a quest. */
  time_to_next_day: Numeric;
  time_to_second_day: Numeric;
  time_to_third_day: Numeric;
}

declare module '../../framework/names' {
  interface Answers {
    'view_daily_quest_list/': DailyQuestList;
    /** Replaces a quest. The answer is the new list, or a refusal. */
    [path: `reroll_daily_quest/${string}`]: DailyQuestList | Envelope;
  }
}
