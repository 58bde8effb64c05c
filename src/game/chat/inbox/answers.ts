import type { Envelope } from '../../application/answers';
import type { SocialLinkRecord } from '../../application/formatting/texts';
import type { Numeric } from '../../views/server-values';
import type { ChatGameLink } from '../engine/links';

/** "squad" are letters between allies. "public" ones go to anybody, in the server's words. */
export type LetterKind = 'squad' | 'public';

/** A letter in an inbox or a conversation. */
export interface InboxMessage {
  /** Who wrote it. */
  fu_id: Numeric;
  /** Whom one of the player's own is for. */
  tu_id?: Numeric;
  /** In seconds. Together with the writer it names the letter. */
  raw_ts: Numeric;
  /** Its age in words. */
  ts?: string;
  /** Plain text, or what holds ways into the game. */
  msg?: string | SharedLink | SocialLinkRecord;
  md5?: string;
  /** The writer's picture. */
  fbsrc?: string;
  /** The other player, also of the player's own letters. */
  user?: { profile?: { name?: string; src?: string } };
  /** Where a web address in the text leads, which may be all of the text. */
  parsed?: ChatGameLink;
  stripped?: unknown;
  /** Invites the player into the writer's clan. */
  invite_code?: string;
  /** In place of the answers to an invitation. */
  invite_not_available?: string;
  /** Only this device knows of it. */
  is_local?: true;
}

interface SharedLink {
  link: string;
  txt: string;
}

/** What public letters are made of, group by group. */
export type CannedReplies = Record<string, string[] | Record<string, string>>;

interface LettersAnswer extends Envelope {
  /** The latest first. */
  msgs?: InboxMessage[];
  /** Now, by the server's clock. */
  ts?: Numeric;
  /** The player's own picture. */
  fbsrc?: string;
  responses?: CannedReplies;
}
export type InboxAnswer = LettersAnswer;

export interface Conversation extends LettersAnswer {
  /** The other player. */
  name?: string;
  fu_id?: Numeric;
  /** Of the letter that is answered. */
  raw_ts?: Numeric;
}

export interface SupportTicket {
  _id: Numeric;
  /** 0 is closed, 1 waits for support, 2 for the player. */
  state: Numeric;
  start_ts?: Numeric;
  /** Whoever of the staff answers. */
  admin_id?: Numeric;
  /** What the player is called there. */
  alias?: string;
  /** The latest last. */
  messages?: SupportMessage[];
}

export interface SupportMessage {
  /** Who wrote it. */
  user: Numeric;
  ts: Numeric;
  msg?: string;
  src?: string;
}

export interface SupportAnswer extends Envelope {
  msgs?: { data: SupportTicket }[];
  admin_data?: { name?: string };
}

declare module '../../../framework/names' {
  interface Answers {
    'get_clan_messages/': InboxAnswer;
    'get_public_messages/': InboxAnswer;
    'get_admin_messages/': SupportAnswer;
    /** The other player, and the kind. */
    [path: `get_message_conversation/${string}`]: Conversation;
    /** `msgs` begins with a public letter as it was sent. */
    send_message: Envelope & { msgs?: InboxMessage[] };
    /** `c_id` is the ticket. */
    send_supportpm_message: SupportAnswer & { c_id?: Numeric };
    /** The other player, the letter's time and its kind. */
    [path: `delete_message/${string}`]: Envelope;
    /** Whoever has written. */
    [path: `block_user_message/${string}`]: Envelope;
  }
}
