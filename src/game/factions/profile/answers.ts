import type { Envelope } from '../../application/answers';
import type { BattleAchievement } from '../../cards/progress/answers';
import type { Numeric } from '../../views/server-values';

/** The guild's war. Times are seconds since 1970. */
export interface GuildWar {
  enrolled?: boolean;
  is_active?: boolean;
  end_ts?: Numeric;
  start_ts?: Numeric;
}

/** A raid event that guilds take part in. */
export interface GuildRaids {
  event_info: string;
  event_end_info?: string;
}

export interface GuildQuests {
  event_info?: {
    faction_id?: Numeric;
    /** Seconds until the event ends. */
    time_left?: Numeric;
    event_active?: boolean;
    complete_quests?: Numeric;
    total_quests?: Numeric;
  };
  quests?: GuildQuest[];
}

export interface GuildQuest {
  id: Numeric;
  /** Position in the list, starting at 1. */
  num: Numeric;
  title?: string;
  desc?: string;
  /** Status such as "complete". It is displayed and decides the colour. */
  state?: string;
  progress?: Numeric;
  goal?: Numeric;
  percent?: Numeric;
  locked?: boolean;
  /** The player's own share of `progress`. */
  my_actions?: Numeric;
  is_assisting?: boolean;
  has_contrib?: boolean;
  contrib_members?: Numeric;
  contrib?: GuildQuestHelper[];
  rewards?: GuildQuestReward[];
}

interface GuildQuestHelper {
  contrib_id: Numeric;
  contrib_name: string;
  contrib_img?: string;
  contrib_count: Numeric;
  contrib_percent?: Numeric;
}

export interface GuildQuestReward {
  title: string;
  qty?: Numeric;
  image?: string;
  /** Note below the reward. `show_stars` puts it between two stars. */
  lvl_text?: string;
  show_stars?: boolean;
}

/** Rewards of finished guild quests that the player hasn't collected yet. */
export interface GuildQuestPayout {
  rewards?: GuildQuestReward[];
  event_info?: { faction_id?: Numeric; quests_complete?: Numeric };
  achievements?: { ach_data: BattleAchievement }[] | null;
  /** Indexes of the achievements, one for each dot below them. */
  achievement_dots?: number[] | null;
}

declare module '../../application/answers' {
  interface HomeAnswer {
    faction_quest_reward?: GuildQuestPayout;
  }
}
declare module '../../../framework/names' {
  interface Answers {
    faction_quest_collect: Envelope & { result?: unknown };
    trigger_faction_quest_achievements: Envelope;
  }
}
