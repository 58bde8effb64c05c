import type { Envelope } from '../../application/answers';
import type { RequestResult } from '../../views/refusals';
import type { Numeric } from '../../views/server-values';
import type { HomeGuild } from '../answers';

export interface MembersAnswer extends Envelope {
  f_id?: Numeric;
  tag?: string;
  name?: string;
  flag?: string;
  /** Missing if the guild hides its members. */
  members?: { leader?: Member; officers?: Member[]; members?: Member[] };
  count?: Numeric;
  max?: Numeric;
  /** Most points that a member can score in a day. */
  daily_max?: Numeric;
  friends?: Connection[] | Record<string, Connection>;
  enemies?: Connection[] | Record<string, Connection>;
  /** Flags of friends and enemies, by guild id. */
  con_flags?: Record<string, string>;
}

export interface Member {
  u_id: Numeric;
  name: string;
  src?: string;
  /** Name of the icon for the member's status. */
  status?: string;
  /** Set while the member takes part in the guild's war. */
  war_status?: unknown;
  online_status?: string;
  /** Points scored today, and in this season. */
  daily?: Numeric;
  season?: Numeric;
  season_max?: Numeric;
}

/** An allied guild, or an enemy. */
export interface Connection {
  id: Numeric;
  tag: string;
}

/** The answer to a request to join. If it lists all `requests`, it has the same fields as the home screen's data. */
export interface JoinAnswer extends Envelope, HomeGuild {
  code?: string;
  /** A refusal if `f_id` is missing. */
  faction_response?: { msg?: string; f_id?: Numeric };
}

export interface AutoJoinAnswer extends Envelope {
  message?: string;
  /** 1 if the player has joined. */
  txn_result?: Numeric;
  faction_id?: Numeric;
}

declare module '../../../framework/names' {
  interface Answers {
    [path: `load_faction_members_new/${string}`]: MembersAnswer;
    /** The path goes on with the ids of the guild and the member. */
    [path: `do_faction_member_remove/${string}`]: Envelope;
    [path: `do_send_faction_request/${string}`]: JoinAnswer;
    [path: `send_auto_join_request/${string}`]: AutoJoinAnswer;
    'faction_recruit/': Envelope & { response?: RequestResult };
  }
}
