import type { Envelope } from '../../application/answers';
import type { SocialLinkRecord } from '../../application/formatting/texts';
import type { LinkRewards } from '../../cards/rewards/answers';
import type { RequestResult } from '../../views/refusals';
import type { Numeric } from '../../views/server-values';

// --- what allies do and ask for

export interface FeedAnswer extends Envelope, LinkRewards {
  social?: FeedEntry[];
  /** The first is the usual one. */
  filter_events?: string[];
}

export interface FeedEntry {
  u_id: Numeric;
  alias: string;
  u_img_src?: string;
  ts?: Numeric;
  /** What a tap on it does. */
  type?: string;
  /** What has happened. */
  event?: string;
  /** What the action needs to know: "x_", then up to three pieces with a line between them. */
  id?: string;
  act?: { disabled?: unknown; key?: string; link?: unknown };
  /** A text, or one with links in it. */
  msg?: string | SocialLinkRecord;
  msg_append?: string;
  /** Whom else it is about. */
  tu_id?: Numeric;
  display_faction?: unknown;
  connected_faction_id?: Numeric;
  connected_faction_name?: string;
  time_left?: string;
}

/** What came of helping somebody. */
export interface HelpResult extends Envelope {
  response?: RequestResult & { xp?: Numeric; cash?: Numeric };
}

// --- the player's own history, and what the game tells

export interface HistoryAnswer extends Envelope, LinkRewards {
  activity?: HistoryEntry[];
  /** What came of something that the player did before. */
  response?: Aftermath;
}

export interface Aftermath {
  txn?: unknown;
  msg?: string;
  /** Health that the player lost, and the opponent. */
  hp?: Numeric;
  dam?: Numeric;
  xp?: Numeric;
  cash?: Numeric;
  energy?: Numeric;
  stamina?: Numeric;
  inv_out?: { name: string; qty: Numeric }[];
  /** A button that goes on from there. Its id ends in a player's where it is about one. */
  action?: { id?: string; state?: string; text?: string };
}

export interface HistoryEntry {
  title: string;
  /** May have a form. */
  msg: string;
  ts?: Numeric;
  /** Marks the entry. */
  full_ts?: Numeric;
  /** Whom it was with, and what they look like. */
  u_id?: Numeric;
  src?: string;
  tu_id?: Numeric;
  /** Of the player's own doing. */
  is_own?: unknown;
  type?: string;
  act?: { type?: string };
}

export interface PostsAnswer extends Envelope {
  posts?: { title?: string; msg: string; ts?: Numeric }[];
}

declare module '../../../framework/names' {
  interface Answers {
    load_social_new: FeedAnswer;
    'load_social_new/': FeedAnswer;
    /** The kind of event. */
    [path: `load_social_new/personal/${string}`]: FeedAnswer;
    /** Whom to help, with what, and 1 from the feed. */
    [path: `do_quest_help/${string}`]: HelpResult;
    [path: `do_punch_help/${string}`]: HelpResult;
    [path: `do_contract_help/${string}`]: HelpResult;
    [path: `do_minigame_help/${string}`]: HelpResult;

    'load_news_new/': HistoryAnswer;
    'load_all_news/': PostsAnswer;
    'load_mobile_news/': PostsAnswer;
    'load_game_news/': PostsAnswer;
    clear_news_count: Envelope;
    /** The kind of entry and its mark. */
    [path: `delete_history_message/log/${string}`]: Envelope;
    'delete_all_history_messages/': Envelope;
  }
}
