import type { Envelope } from '../application/answers';
import type { Campaign, PackageChoice } from '../cards/rewards/answers';
import type { Numeric } from '../views/server-values';
import type { GuildQuests, GuildRaids, GuildWar } from './profile/answers';

/** A guild in a list. Which list it is decides under which of its names each field comes. */
export interface GuildRow {
  id?: Numeric;
  f_id?: Numeric;
  tag: string;
  name: string;
  src?: string;
  flag?: string;
  /** How many members it has. */
  qty?: Numeric;
  size?: Numeric;
  div?: string;
  division?: string;
}

/** What the home screen is told of the player's guild, or of those that they have asked for a place. */
export interface HomeGuild {
  /** Only exactly true counts. */
  in_faction?: boolean;
  faction_id?: Numeric;
  faction_name?: string;
  faction_tag?: string;
  /** There, with any value, while quests run. */
  faction_quest_active?: unknown;
  requests?: GuildRow[];
  war?: HomeWar;
}

interface HomeWar {
  is_enrolled?: boolean;
  can_join?: boolean;
  started?: boolean;
  /** Seconds that are left of it, and until it starts. */
  time?: Numeric;
  start_time?: Numeric;
}

export interface GuildAnswer extends Envelope {
  /** Missing when there is no such guild. */
  f_id?: Numeric;
  name?: string;
  tag?: string;
  flag?: string;
  /** What everybody reads, and what only members do. */
  ext_msg?: string;
  int_msg?: string;
  /** In words: "24 / 30". */
  capacity?: Numeric;
  is_in_faction?: boolean;
  /** 1 when it looks for members. */
  recruiting?: Numeric;
  /** False while the guild has a request of the player's. */
  can_request_join?: boolean;
  /** Whoever asks is in at once. */
  auto_invite?: unknown;
  /** What there is to read on its board. */
  faction_alerts?: Numeric;
  leader?: string;
  leader_id?: Numeric;
  leader_src?: string;
  div?: string;
  is_civil_war?: boolean;

  /** Among all guilds, in the last season. Only with it the points are there. */
  faction_rank?: Numeric;
  day_pts?: Numeric;
  max_day_pts?: Numeric;
  day_percent?: Numeric;
  alltime_pts?: Numeric;
  season_pts?: Numeric;
  max_season_pts?: Numeric;
  season_percent?: Numeric;
  /** The picture's address without the content network. */
  awards?: { path: string; count: Numeric }[];
  /** How long ago it was founded, in words. */
  age?: string;

  war_data?: GuildWar;
  faction_quest?: GuildQuests;
  faction_raids?: GuildRaids;
  /** To be told that whoever asks is in at once. */
  display_auto_invite_notice?: boolean;
  campaign_rewards?: Campaign;
  rewards?: PackageChoice;
}

declare module '../application/answers' {
  interface HomeAnswer {
    faction?: HomeGuild;
  }
}
declare module '../../framework/names' {
  interface Answers {
    [path: `load_faction/${string}`]: GuildAnswer;
  }
}
