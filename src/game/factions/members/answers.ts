import type { Envelope } from '../../application/answers';
import type { RequestResult } from '../../views/refusals';
import type { Numeric } from '../../views/server-values';
import type { HomeGuild } from '../answers';

export interface MembersAnswer extends Envelope {
  f_id?: Numeric;
  tag?: string;
  name?: string;
  flag?: string;
  /** Missing when the guild hides them. */
  members?: { leader?: Member; officers?: Member[]; members?: Member[] };
  count?: Numeric;
  max?: Numeric;
  /** The points that a member can make in a day. */
  daily_max?: Numeric;
  friends?: Connection[] | Record<string, Connection>;
  enemies?: Connection[] | Record<string, Connection>;
  /** The flags of both, by the guild's id. */
  con_flags?: Record<string, string>;
}

export interface Member {
  u_id: Numeric;
  name: string;
  src?: string;
  /** The name of an icon. */
  status?: string;
  /** There while the member fights in the guild's war. */
  war_status?: unknown;
  online_status?: string;
  /** Points of today, and of the season. */
  daily?: Numeric;
  season?: Numeric;
  season_max?: Numeric;
}

/** An allied guild, or an enemy. */
export interface Connection {
  id: Numeric;
  tag: string;
}

/** What came of asking for a place. With requests it is what the home screen is told of them. */
export interface JoinAnswer extends Envelope, HomeGuild {
  code?: string;
  /** Without the guild it is a refusal. */
  faction_response?: { msg?: string; f_id?: Numeric };
}

export interface AutoJoinAnswer extends Envelope {
  message?: string;
  /** 1 when the player is in. */
  txn_result?: Numeric;
  faction_id?: Numeric;
}

declare module '../../../framework/names' {
  interface Answers {
    [path: `load_faction_members_new/${string}`]: MembersAnswer;
    /** The guild, then the player. */
    [path: `do_faction_member_remove/${string}`]: Envelope;
    [path: `do_send_faction_request/${string}`]: JoinAnswer;
    [path: `send_auto_join_request/${string}`]: AutoJoinAnswer;
    'faction_recruit/': Envelope & { response?: RequestResult };
  }
}
