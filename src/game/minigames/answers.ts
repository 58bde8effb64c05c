import type { Envelope } from '../application/answers';
import type { Flag, Numeric } from '../views/server-values';

/** Seconds that are left, and the same in words. */
export interface Timer {
  time: Numeric;
  ts?: string;
}

/** A game of the player's, as the list and every move tell of it. */
export interface Minigame {
  id: Numeric;
  u_id?: Numeric;
  game_type: string;
  game_name: string;
  /** Keys, chips or shots that the player has, and what one of them is called. */
  num_shots: Numeric;
  shot_label?: string;
  /** The player's favor points. */
  offer?: Numeric;
  /** The help opens by itself at the first visit. */
  show_help?: Flag;
  friends_helping?: Numeric;
  friends_required?: Numeric;
  game_timer?: Timer | null;
  /** Until the next key, chip or shot comes by itself. */
  shot_timer?: Timer | null;
  /** Where there is no timer. */
  time_left?: string;
  active?: Flag;
  /** What the doors hide. */
  background_img?: string;
  targets_label?: string;
}

/** The same with what the list says of it. */
export interface MinigameEntry extends Minigame {
  loc_name?: string;
  list_view?: string;
  rewards?: {
    points?: { xp?: Numeric; cash?: Numeric; fp?: Numeric } | null;
    items?: { type?: string; name: string }[] | null;
  } | null;
  /** Has what is missing in the record itself. */
  status?: Partial<GameStatus> | null;
  in_progress?: string;
  /** In place of the bar. */
  access_achv?: string;
  rate?: Numeric;
  rate_text?: string;
  cal_lock?: string;
  locked?: Flag;
}

export interface GameStatus {
  num_shots: Numeric;
  shots_title: string;
  time_left_text: string;
  targets_left: Numeric;
  total_targets: Numeric;
  targets_title: string;
}

export interface MinigameList extends Envelope {
  minigames?: MinigameEntry[] | null;
}

export interface MinigameAnswer extends Envelope {
  minigame?: Partial<Minigame> | null;
}

/** What came of a purchase or a move. */
export interface MoveResponse {
  txn?: Flag;
  message?: string;
}

export interface Tier {
  /** In words: "5 Keys". */
  payout: string;
  /** Favor points. */
  cost: Numeric;
  /** The shooter asks for it by this, all others by its place. */
  tier?: Numeric;
}

export interface ShotsBought extends MinigameAnswer {
  response?: MoveResponse & { cost?: Numeric };
}

export interface FriendsAnswer extends Envelope {
  help?: { helping?: Numeric } | null;
}

export interface GameFeed extends Envelope {
  /** "Day 3: opened at 12:30" */
  feed_items?: { text: string }[] | null;
}

/** One of the prizes that a single move may bring. */
export interface Payout {
  payout_percent: Numeric;
  xp?: Numeric;
  cash?: Numeric;
  points?: Numeric;
  item?: { type?: string; name: string } | null;
}

export interface HelpSection {
  title?: string;
  body?: string;
}

export interface RulesAnswer extends Envelope {
  header_src?: string;
  clear_payout?: {
    items?: { src: string; name: string; atk?: Numeric; def?: Numeric; cash?: Numeric; xp?: Numeric }[] | null;
  } | null;
  single_payout_title?: Flag;
  /** The card game has three such lists, by wager. */
  single_payout?: Payout[] | Payout[][] | null;
  help?: Partial<
    Record<'intro' | 'intro_2' | 'clear_payout' | 'single_payout' | 'ammo' | 'store' | 'friend_help', HelpSection>
  > | null;
}

declare module '../../framework/names' {
  interface Answers {
    'load_minigame_list/all': MinigameList;
    'load_minigame_list/all/': MinigameList;
    [path: `load_minigame/${string}`]: MinigameAnswer;
    [path: `load_minigame_help_data/${string}`]: FriendsAnswer;
    [path: `do_minigame_request_help/${string}`]: { response?: { txn?: Flag; msg?: string } } & Envelope;
    [path: `do_minigame_store/${string}`]: { items?: Tier[] | null } & Envelope;
    [path: `do_minigame_buyshots/${string}`]: ShotsBought;
    [path: `do_minigame_feed/${string}`]: GameFeed;
    /** Nobody reads it. */
    [path: `do_minigame_payoutlist/${string}`]: Envelope;
    [path: `do_minigame_payoutlist_help/${string}`]: RulesAnswer;
  }
}
