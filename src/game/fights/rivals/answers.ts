import type { Envelope } from '../../application/answers';
import type { Flag, Numeric } from '../../views/server-values';
import type { Opponent } from '../answers';

/** Another player whom the player has fought. */
export interface Rival extends Opponent {
  rival: true;
  /** Whether the player has folded the history. */
  hide?: boolean;
  atk_hist?: string;
  atk_time?: string;
  blacklist_enabled?: boolean;
  blacklisted?: boolean;
  /** Whether the rival has blacklisted the player. */
  blacklisted_us?: boolean;
  /** Tells the player that this rival has blacklisted them. */
  blacklisted_lang?: string;
}

/** Contains one of the three lists. If there are more, the first one is shown. */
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
  /** Number of this page. Missing on the first one. */
  last_page?: Numeric;
  next_page?: Numeric;
}

/** Counter attacks and traps that the player has set for a rival. */
export interface CounterTrap {
  user: { u_id: Numeric; name: string; lvl: Numeric; general_size: Numeric };
  counter_show?: boolean;
  counter_obj?: { attack_trap_set?: Numeric } | null;
  trap_show?: boolean;
}

/** Numbers of defences that are set, and their limits. */
export interface CounterMetrics {
  total_counters: Numeric;
  max_counters: Numeric;
  total_traps: Numeric;
  max_traps: Numeric;
}

/** Here `user` is the player's own record, as in all answers. The rival is in `returned_target_data`. */
export interface CounterRemoval extends Envelope, Partial<Omit<CounterTrap, 'user'>> {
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
  /** Texts of the remove button, of the two lines of its question and of the button that confirms it. */
  remove: string;
  confirm_remove_1: string;
  confirm_remove_2: string;
  confirm_remove_3: string;
}

// --- defences

interface Answered<Response> extends Envelope {
  /** `mobile_error` is the reason for a refusal. */
  response?: { txn?: boolean; mobile_error?: string } & Response;
}

/** Terms of a counter attack or a trap, or the confirmation that it is set. */
export type DefenceAnswer = Answered<{ msg?: string; action?: string; cost?: string }>;

export type BlacklistTerms = Answered<{
  blacklist_help_text?: string;
  can_attempt_blacklist?: Flag;
  button_text?: { blacklist_for: string; cost: Numeric };
  /** Time until the player can blacklist somebody again. */
  time_remaining?: string;
}>;

export type BlacklistResult = Answered<{
  add_to_bl_results?: { can_blacklist_user?: boolean; message: string };
  /** Text of the button that opens the blacklist. */
  view_blacklist?: string;
}>;

declare module '../../../framework/names' {
  interface Answers {
    /** Loads the first tab. */
    load_rivals: RivalsAnswer;
    'load_rivals/top_rivals': RivalsAnswer;
    [path: `load_rivals/top_rivals/${string}`]: RivalPage;
    'load_rivals/counterattacks': RivalsAnswer;
    'load_rivals/blacklist': RivalsAnswer;
    [path: `hide_show_rival/${string}`]: Envelope;
    /** Followed by the rival and "counterattack" or "trap". */
    [path: `remove_counter_trap/${string}`]: CounterRemoval;
    /** Removes counter attacks that are older than the given number of days. */
    [path: `batch_remove_counter_attacks_traps/${string}`]: RivalsAnswer;

    /** Followed by the rival and 0 to get the terms, or 1 to accept them. */
    [path: `do_ambush_target/${string}`]: DefenceAnswer;
    [path: `do_bounty_trap_target/${string}`]: DefenceAnswer;
    /** Followed by the player's own id and that of the other player. */
    [path: `get_blacklist_modal_info/${string}`]: BlacklistTerms;
    [path: `add_player_to_blacklist/${string}`]: BlacklistResult;
    [path: `remove_player_from_blacklist/${string}`]: Envelope & { response_text?: string };
  }
}
