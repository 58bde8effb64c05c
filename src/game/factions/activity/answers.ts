import type { Envelope, PolledData } from '../../application/answers';
import type { SocialLinkRecord } from '../../application/formatting/texts';
import type { Numeric } from '../../views/server-values';

export interface BoardAnswer extends PolledData {
  social?: BoardMessage[];
  /** Addresses of the writers' pictures, by player id. */
  user_images?: Record<string, string>;
}

export interface BoardMessage {
  u_id: Numeric;
  alias: string;
  msg: string;
  /** Age of the message, such as "5m". For a link to a boss it is the start of the battle in seconds since 1970. */
  ts: Numeric;
  /** True if the message is pinned to the top. */
  sticky?: boolean;
  /** Set if the message is a link. It leads to the target in `data` or `stub`, or else to a boss. */
  link?: unknown;
  data?: SocialLinkRecord;
  stub?: string;
  b_id?: Numeric;
  uid?: Numeric;
}

interface PostedMessage extends Envelope {
  /** Address of the writer's picture. */
  src?: string;
}

export interface FeedAnswer extends Envelope {
  /** True if the guild hides its feed from strangers. */
  locked?: boolean;
  feed?: FeedEntry[];
}

/** One event. Its fields form a sentence: name, `raw_msg`, the connected guild or player, `msg_append`. */
export interface FeedEntry {
  /** "faction_feed" for events of the whole guild. */
  type?: string;
  /** True if the entry only consists of `msg`, which says that the feed is empty. */
  empty?: boolean;
  msg?: string;
  /** Picture of the event. */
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
    /** The path goes on with the guild's id and the filter: "member", "alliance", "enemy" or "public". */
    [path: `load_feed/${string}`]: FeedAnswer;
  }
}
