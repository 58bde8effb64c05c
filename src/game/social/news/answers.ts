import type { Envelope } from '../../application/answers';
import type { SocialLinkRecord } from '../../application/formatting/texts';
import type { LinkRewards } from '../../cards/rewards/answers';
import type { RequestResult } from '../../views/refusals';
import type { Numeric } from '../../views/server-values';

// --- the feed: what allies do and ask for

export interface FeedAnswer extends Envelope, LinkRewards {
  social?: FeedEntry[];
  /** Kinds of events to choose from. The first one is the default. */
  filter_events?: string[];
}

export interface FeedEntry {
  u_id: Numeric;
  alias: string;
  u_img_src?: string;
  ts?: Numeric;
  /** Type of the action that a tap starts. */
  type?: string;
  /** Kind of the event. */
  event?: string;
  /** Up to three ids for the action, such as "x_1001_12". The leading "x" is only a marker. */
  id?: string;
  act?: { disabled?: unknown; key?: string; link?: unknown };
  /** Plain text, or a record of a text with links. */
  msg?: string | SocialLinkRecord;
  msg_append?: string;
  /** Id of the other player in the event. */
  tu_id?: Numeric;
  display_faction?: unknown;
  connected_faction_id?: Numeric;
  connected_faction_name?: string;
  time_left?: string;
}

/** The result of helping a player. */
export interface HelpResult extends Envelope {
  response?: RequestResult & { xp?: Numeric; cash?: Numeric };
}

// --- the player's own history, and posts about the game

export interface HistoryAnswer extends Envelope, LinkRewards {
  activity?: HistoryEntry[];
  /** The result of an earlier action of the player. */
  response?: ActionResult;
}

export interface ActionResult {
  txn?: unknown;
  msg?: string;
  /** Health that the player lost. */
  hp?: Numeric;
  /** Damage to the opponent. */
  dam?: Numeric;
  xp?: Numeric;
  cash?: Numeric;
  energy?: Numeric;
  stamina?: Numeric;
  inv_out?: { name: string; qty: Numeric }[];
  /** A button for the next step. If it is about a player, its id ends in the player's id. */
  action?: { id?: string; state?: string; text?: string };
}

export interface HistoryEntry {
  title: string;
  /** May contain markup. */
  msg: string;
  ts?: Numeric;
  /** Identifies the entry. */
  full_ts?: Numeric;
  /** The other player. */
  u_id?: Numeric;
  src?: string;
  /** The player who can be attacked in return. */
  tu_id?: Numeric;
  /** The player did this, not another one. */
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
    /** Followed by the kind of events. */
    [path: `load_social_new/personal/${string}`]: FeedAnswer;
    /** Followed by the ids of the request for help. The feed adds a 1 after those of an adventure. */
    [path: `do_quest_help/${string}`]: HelpResult;
    [path: `do_punch_help/${string}`]: HelpResult;
    [path: `do_contract_help/${string}`]: HelpResult;
    [path: `do_minigame_help/${string}`]: HelpResult;

    'load_news_new/': HistoryAnswer;
    'load_all_news/': PostsAnswer;
    'load_mobile_news/': PostsAnswer;
    'load_game_news/': PostsAnswer;
    clear_news_count: Envelope;
    /** Followed by the type and the time of the entry. */
    [path: `delete_history_message/log/${string}`]: Envelope;
    'delete_all_history_messages/': Envelope;
  }
}
