import type { Envelope } from '../../application/answers';
import type { Flag, Numeric } from '../../views/server-values';
import type { Opponent } from '../answers';

/** Somebody who has fought with the player. */
export interface Rival extends Opponent {
  rival: true;
  /** Whether the history is folded away. */
  hide?: boolean;
  atk_hist?: string;
  atk_time?: string;
  blacklist_enabled?: boolean;
  blacklisted?: boolean;
  /** They want no more of the player, and how the row says it. */
  blacklisted_us?: boolean;
  blacklisted_lang?: string;
}

/** The first list that is there is shown. */
export interface RivalsAnswer extends Envelope {
  rivals?: Rival[];
  next_page?: Numeric;
  counter_attacks?: CounterTrap[];
  metrics?: CounterMetrics;
  blacklist?: Blacklist;
  blacklist_enabled?: boolean;
}

export interface RivalPage extends Envelope {
  rivals?: Rival[];
  /** The page that this is, unless it is the first. */
  last_page?: Numeric;
  next_page?: Numeric;
}

/** What the player has set against somebody. */
export interface CounterTrap {
  user: { u_id: Numeric; name: string; lvl: Numeric; general_size: Numeric };
  counter_show?: boolean;
  counter_obj?: { attack_trap_set?: Numeric } | null;
  trap_show?: boolean;
}

/** How many are set, and may be. */
export interface CounterMetrics {
  total_counters: Numeric;
  max_counters: Numeric;
  total_traps: Numeric;
  max_traps: Numeric;
}

/** `user` is the player here, as in any answer. */
interface CounterRemoval extends Envelope, Partial<Omit<CounterTrap, 'user'>> {
  returned_target_data?: CounterTrap['user'];
  metrics?: CounterMetrics;
}

export interface Blacklist {
  info_title: string;
  info_text: string;
  empty_lang: string;
  blacklist_dataobjects: Blacklisted[];
}

export interface Blacklisted {
  b_id: Numeric;
  alias: string;
  online?: boolean;
  level: Numeric;
  general_size: Numeric;
  blacklist_time_remaining: string;
  /** What the button says, then the two lines of its question, and the button that confirms it. */
  remove: string;
  confirm_remove_1: string;
  confirm_remove_2: string;
  confirm_remove_3: string;
}

// --- what can be set against somebody

interface Answered<Response> extends Envelope {
  /** `mobile_error` says why not. */
  response?: { txn?: boolean; mobile_error?: string } & Response;
}

/** A counter attack or a trap: its terms, or that it is set. */
export type Defence = Answered<{ msg?: string; action?: string; cost?: string }>;

export type BlacklistTerms = Answered<{
  blacklist_help_text?: string;
  can_attempt_blacklist?: Flag;
  button_text?: { blacklist_for: string; cost: Numeric };
  /** How long the player has to wait. */
  time_remaining?: string;
}>;

export type BlacklistResult = Answered<{
  add_to_bl_results?: { can_blacklist_user?: boolean; message: string };
  /** What the button to the blacklist says. */
  view_blacklist?: string;
}>;

declare module '../../../framework/names' {
  interface Answers {
    /** The player comes back, or wants the first tab. */
    load_rivals: RivalsAnswer;
    'load_rivals/top_rivals': RivalsAnswer;
    [path: `load_rivals/top_rivals/${string}`]: RivalPage;
    'load_rivals/counterattacks': RivalsAnswer;
    'load_rivals/blacklist': RivalsAnswer;
    [path: `hide_show_rival/${string}`]: Envelope;
    /** By whom, then "counterattack" or "trap". */
    [path: `remove_counter_trap/${string}`]: CounterRemoval;
    /** Those older than so many days. */
    [path: `batch_remove_counter_attacks_traps/${string}`]: RivalsAnswer;

    /** 0 asks for the terms, 1 accepts them. */
    [path: `do_ambush_target/${string}`]: Defence;
    [path: `do_bounty_trap_target/${string}`]: Defence;
    /** The player's own id stands first. */
    [path: `get_blacklist_modal_info/${string}`]: BlacklistTerms;
    [path: `add_player_to_blacklist/${string}`]: BlacklistResult;
    [path: `remove_player_from_blacklist/${string}`]: Envelope & { response_text?: string };
  }
}
