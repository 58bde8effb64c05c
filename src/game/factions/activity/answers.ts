import type { Envelope, PolledData } from '../../application/answers';
import type { SocialLinkRecord } from '../../application/words/texts';
import type { Numeric } from '../../views/server-values';

export interface BoardAnswer extends PolledData {
  social?: BoardMessage[];
  /** By player. */
  user_images?: Record<string, string>;
}

export interface BoardMessage {
  u_id: Numeric;
  alias: string;
  msg: string;
  /** How long ago: "5m". A link to a boss has the start of its battle here, which may be a number. */
  ts: Numeric;
  /** Stays on top. */
  sticky?: boolean;
  /** There when the message leads somewhere: to what `data` or `stub` says, or else to a boss. */
  link?: unknown;
  data?: SocialLinkRecord;
  stub?: string;
  b_id?: Numeric;
  uid?: Numeric;
}

interface PostedMessage extends Envelope {
  /** The picture of who wrote it. */
  src?: string;
}

export interface FeedAnswer extends Envelope {
  /** The guild hides it. */
  locked?: boolean;
  feed?: FeedEntry[];
}

/** A sentence: who, what, with whom, and the rest. */
export interface FeedEntry {
  /** What concerns the guild itself is a "faction_feed". */
  type?: string;
  /** There is nothing to tell but `msg`. */
  empty?: boolean;
  msg?: string;
  /** The picture of what happened. */
  img?: string;
  u_img?: string;
  u_id?: Numeric;
  f_id?: Numeric;
  name?: string;
  raw_msg?: string;
  display_faction?: unknown;
  connected_faction_id?: Numeric;
  connected_faction_name?: string;
  display_user?: unknown;
  connected_user_id?: Numeric;
  connected_user_name?: string;
  msg_append?: string;
  ts?: Numeric;
}

declare module '../../../framework/names' {
  interface Answers {
    load_faction_msg_board: BoardAnswer;
    post_faction_msg_board: PostedMessage;
    /** The guild, and whose news: "member", "alliance", "enemy" or "public". */
    [path: `load_feed/${string}`]: FeedAnswer;
  }
}
