import type { Envelope } from '../application/answers';
import type { Campaign, PackageChoice } from '../cards/rewards/answers';
import type { Numeric } from '../views/server-values';
import type { GuildQuests, GuildRaids, GuildWar } from './profile/answers';

/** A guild in a list. Some lists use other names for the same field, such as `id` and `f_id`. */
export interface GuildRow {
  id?: Numeric;
  f_id?: Numeric;
  tag: string;
  name: string;
  src?: string;
  flag?: string;
  /** Number of members. */
  qty?: Numeric;
  size?: Numeric;
  div?: string;
  division?: string;
}

/** The home screen's data about the player's guild, or about their requests to join one. */
export interface HomeGuild {
  /** Any value other than `true` means no. */
  in_faction?: boolean;
  faction_id?: Numeric;
  faction_name?: string;
  faction_tag?: string;
  /** Its presence means that guild quests are running. The value is ignored. */
  faction_quest_active?: unknown;
  requests?: GuildRow[];
  war?: HomeWar;
}

interface HomeWar {
  is_enrolled?: boolean;
  can_join?: boolean;
  started?: boolean;
  /** Seconds until the war ends, and until the next one starts. */
  time?: Numeric;
  start_time?: Numeric;
}

export interface GuildAnswer extends Envelope {
  /** Missing if the guild doesn't exist. */
  f_id?: Numeric;
  name?: string;
  tag?: string;
  flag?: string;
  /** Public message, and the message for members only. */
  ext_msg?: string;
  int_msg?: string;
  /** Members and places, formatted for display: "24 / 30". */
  capacity?: Numeric;
  is_in_faction?: boolean;
  /** 1 if the guild is looking for members. */
  recruiting?: Numeric;
  /** False while the player's request to join is pending. */
  can_request_join?: boolean;
  /** True if players join without waiting for approval. */
  auto_invite?: unknown;
  /** Number of unread messages on the guild's board. */
  faction_alerts?: Numeric;
  leader?: string;
  leader_id?: Numeric;
  leader_src?: string;
  div?: string;
  is_civil_war?: boolean;

  /** Rank among all guilds last season. The fields for points are missing without it. */
  faction_rank?: Numeric;
  day_pts?: Numeric;
  max_day_pts?: Numeric;
  day_percent?: Numeric;
  alltime_pts?: Numeric;
  season_pts?: Numeric;
  max_season_pts?: Numeric;
  season_percent?: Numeric;
  /** `path` is the picture's address, relative to the content network. */
  awards?: { path: string; count: Numeric }[];
  /** Time since the guild was created, formatted for display. */
  age?: string;

  war_data?: GuildWar;
  faction_quest?: GuildQuests;
  faction_raids?: GuildRaids;
  /** True if the player should be told that their guild now accepts new members automatically. */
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
