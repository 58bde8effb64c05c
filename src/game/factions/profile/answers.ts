import type { Envelope } from '../../application/answers';
import type { BattleAchievement } from '../../cards/progress/answers';
import type { Count } from '../../views/reading';

/** Times are seconds since 1970. */
export interface GuildWar {
  enrolled?: boolean;
  is_active?: boolean;
  end_ts?: Count;
  start_ts?: Count;
}

/** A raid event that guilds take part in. */
export interface GuildRaids {
  event_info: string;
  event_end_info?: string;
}

export interface GuildQuests {
  event_info?: {
    faction_id?: Count;
    /** Seconds. */
    time_left?: Count;
    event_active?: boolean;
    complete_quests?: Count;
    total_quests?: Count;
  };
  quests?: GuildQuest[];
}

export interface GuildQuest {
  id: Count;
  /** Its place among the others. */
  num: Count;
  title?: string;
  desc?: string;
  /** In words, and the look of its bar. */
  state?: string;
  progress?: Count;
  goal?: Count;
  percent?: Count;
  locked?: boolean;
  /** What the player has done for it. */
  my_actions?: Count;
  is_assisting?: boolean;
  has_contrib?: boolean;
  contrib_members?: Count;
  contrib?: GuildQuestHelper[];
  rewards?: GuildQuestReward[];
}

interface GuildQuestHelper {
  contrib_id: Count;
  contrib_name: string;
  contrib_img?: string;
  contrib_count: Count;
  contrib_percent?: Count;
}

export interface GuildQuestReward {
  title: string;
  qty?: Count;
  image?: string;
  /** Beside two stars. */
  lvl_text?: string;
  show_stars?: boolean;
}

/** What finished quests have brought, and the player hasn't taken yet. */
export interface GuildQuestPay {
  rewards?: GuildQuestReward[];
  event_info?: { faction_id?: Count; quests_complete?: Count };
  achievements?: { ach_data: BattleAchievement }[] | null;
  /** Their places, one for each. */
  achievement_dots?: number[] | null;
}

declare module '../../application/answers' {
  interface HomeAnswer {
    faction_quest_reward?: GuildQuestPay;
  }
}
declare module '../../../framework/names' {
  interface Answers {
    faction_quest_collect: Envelope & { result?: unknown };
    trigger_faction_quest_achievements: Envelope;
  }
}
