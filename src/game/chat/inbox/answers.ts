import type { Envelope } from '../../application/answers';
import type { SocialLinkRecord } from '../../application/formatting/texts';
import type { Numeric } from '../../views/server-values';
import type { ChatGameLink } from '../engine/links';

/** Allies write "squad" letters in their own words. "public" letters go to any player, and consist of ready replies. */
export type LetterKind = 'squad' | 'public';

/** A letter in an inbox or a conversation. */
export interface InboxMessage {
  /** Id of the author. */
  fu_id: Numeric;
  /** Id of the receiver, in the player's own letters. */
  tu_id?: Numeric;
  /** Time in seconds since 1970. Together with the author it identifies the letter. */
  raw_ts: Numeric;
  /** Age of the letter, as text. */
  ts?: string;
  /** Plain text, or a record with links into the game. */
  msg?: string | SharedLink | SocialLinkRecord;
  md5?: string;
  /** Picture of the author. */
  fbsrc?: string;
  /** The other player. In the player's own letters that is the receiver. */
  user?: { profile?: { name?: string; src?: string } };
  /** A link into the game, which replaces the web address in the text. */
  parsed?: ChatGameLink;
  /** Whether the link replaces the whole text. */
  stripped?: unknown;
  /** Set if the letter invites the player into the author's clan. */
  invite_code?: string;
  /** Says why the invitation can't be accepted any more. */
  invite_not_available?: string;
  /** The letter is stored on this device only. */
  is_local?: true;
}

interface SharedLink {
  link: string;
  txt: string;
}

/** The ready replies for public letters, by group. */
export type CannedReplies = Record<string, string[] | Record<string, string>>;

interface LettersAnswer extends Envelope {
  /** The letters, starting with the latest. */
  msgs?: InboxMessage[];
  /** Time of the answer, by the server's clock. */
  ts?: Numeric;
  /** Picture of the player. */
  fbsrc?: string;
  responses?: CannedReplies;
}
export type InboxAnswer = LettersAnswer;

export interface Conversation extends LettersAnswer {
  /** Name of the other player. */
  name?: string;
  fu_id?: Numeric;
  /** Time of the letter that the player can answer. */
  raw_ts?: Numeric;
}

export interface SupportTicket {
  _id: Numeric;
  /** 0 if the ticket is closed, 1 if support has to answer, 2 if the player has to. */
  state: Numeric;
  start_ts?: Numeric;
  /** Id of the employee who answers. */
  admin_id?: Numeric;
  /** Name of the player in the ticket. */
  alias?: string;
  /** The messages, ending with the latest. */
  messages?: SupportMessage[];
}

export interface SupportMessage {
  /** Id of the author. */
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
    /** Followed by the id of the other player and the kind of letters. */
    [path: `get_message_conversation/${string}`]: Conversation;
    /** After a public letter, `msgs` begins with its text. */
    send_message: Envelope & { msgs?: InboxMessage[] };
    /** `c_id` is the ticket. */
    send_supportpm_message: SupportAnswer & { c_id?: Numeric };
    /** Followed by the id of the other player, and the letter's time and kind. */
    [path: `delete_message/${string}`]: Envelope;
    /** Followed by the author's id. */
    [path: `block_user_message/${string}`]: Envelope;
  }
}
