import type { Envelope } from '../application/answers';
import type { Flag, Numeric } from '../views/server-values';

/** Seconds left, and the same formatted for display. */
export interface Timer {
  time: Numeric;
  ts?: string;
}

/** The state of one of the player's games. The list and the answers to moves contain it. */
export interface Minigame {
  id: Numeric;
  u_id?: Numeric;
  game_type: string;
  game_name: string;
  /** Number of keys, chips or shots that the player has. `shot_label` is the name of a single one. */
  num_shots: Numeric;
  shot_label?: string;
  /** The player's favor points. */
  offer?: Numeric;
  /** True if the help should open at the first visit. */
  show_help?: Flag;
  friends_helping?: Numeric;
  friends_required?: Numeric;
  game_timer?: Timer | null;
  /** Time until the player gets the next free key, chip or shot. */
  shot_timer?: Timer | null;
  /** Remaining time, formatted for display. For games without a timer. */
  time_left?: string;
  active?: Flag;
  /** The picture behind the doors of a calendar. */
  background_img?: string;
  targets_label?: string;
}

/** A game in the list, with the details that only the list shows. */
export interface MinigameEntry extends Minigame {
  loc_name?: string;
  list_view?: string;
  rewards?: {
    points?: { xp?: Numeric; cash?: Numeric; fp?: Numeric } | null;
    items?: { type?: string; name: string }[] | null;
  } | null;
  /** Overrides the fields of the same name in this record. */
  status?: Partial<GameStatus> | null;
  in_progress?: string;
  /** Requirement for playing the game. It replaces the progress bar. */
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

/** The result of a purchase or a move. */
export interface MoveResponse {
  txn?: Flag;
  message?: string;
}

/** An offer of the store. */
export interface Tier {
  /** Formatted for display, such as "5 Keys". */
  payout: string;
  /** Price in favor points. */
  cost: Numeric;
  /** Number of the tier in the shooter's requests. Other games use its position in the list. */
  tier?: Numeric;
}

export interface ShotsBought extends MinigameAnswer {
  response?: MoveResponse & { cost?: Numeric };
}

export interface FriendsAnswer extends Envelope {
  help?: { helping?: Numeric } | null;
}

export interface GameFeed extends Envelope {
  /** Entries such as "Day 3: opened at 12:30". */
  feed_items?: { text: string }[] | null;
}

/** A prize that a single move can win, and its chance in percent. */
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
  /** The card game has three lists, one for each wager. */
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
    /** Tells the server that the player has opened the game. The answer isn't used. */
    [path: `do_minigame_payoutlist/${string}`]: Envelope;
    [path: `do_minigame_payoutlist_help/${string}`]: RulesAnswer;
  }
}
