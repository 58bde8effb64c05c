import type { Envelope } from '../application/answers';
import type { BattleAchievement } from '../cards/progress/answers';
import type { PlayerRecord } from '../models/player-record';
import type { RequestResult } from '../views/refusals';
import type { Numeric } from '../views/server-values';

/** Somebody to fight, as the rows of the three lists show them. */
export interface Opponent {
  u_id: Numeric;
  name: string;
  lvl: Numeric;
  /** How many follow them. Only shown with `battle`. */
  ally?: Numeric;
  battle?: boolean;
  online?: boolean;
  /** Health in percent. */
  hp_prog?: Numeric;
  /** May be attacked now. */
  act?: boolean;
  /** Undead: there is always one more blow in them. */
  dead?: boolean;
  psrc?: string;
}

/** Somebody with a price on their head. */
export interface Bounty extends Opponent {
  hitlist: true;
  /** Who pays, and how much. */
  hitlist_paid_by: string;
  hitlist_amt: Numeric;
  /** Good for one collected bounty. */
  hl_code: string;
}

export interface FightList extends Envelope {
  battle?: Opponent[];
  type?: string;
  /** The finds of fights that the player has, and all there are. */
  owned_drop?: Numeric;
  total_drop?: Numeric;
  /** Chieftains. */
  count?: Numeric;
  /** What an attack takes, and what is armed by slot: from level 75 on. */
  stamina_boost?: Numeric;
  armed_items?: object;
  /** The player comes from a fight. */
  from_fight?: unknown;
}

export interface Hitlist extends Envelope {
  type: 'hitlist';
  battle?: Bounty[];
  /** Why there is none: they are to be had on other devices only, or not yet. */
  disabled?: boolean;
  locked?: string;
}

// --- a fight

export type AttackKind = 'attack' | 'attack_dead' | 'bounty_attack';
export type Slot = 'weapon_1' | 'weapon_2' | 'weapon_3' | 'armor' | 'soldier' | 'vehicle';
export type Armed = Partial<Record<Slot, { path: string }>>;

export interface FightAnswer extends Envelope {
  atk_type?: AttackKind;
  target?: Target | null;
  /** Also the player's own record. */
  user?: Partial<PlayerRecord> & { gen_count?: Numeric; psrc?: string };
  items?: { user?: Armed | null; target?: Armed | null } | null;
  /** Of a bounty, for the next attack. */
  hl_code?: string;
  /** What it has brought nearer. */
  achievements?: Record<string, BattleAchievement>;
  /** The fight belongs to the introduction. */
  intro_active?: boolean;
  /** Nothing was won or lost. */
  error_flag?: unknown;
  response?: FightResponse;
  /** "empty": nobody was left for a random fight. */
  error?: string;
}

export interface Target {
  u_id: Numeric;
  name: string;
  lvl: Numeric;
  ally?: Numeric;
  hp_prog?: Numeric;
  psrc?: string;
  vanity_data?: object | null;
}

export interface FightResponse {
  /** Comes as a boolean, a number or a text. What it means depends on `action`. */
  txn?: unknown;
  msg?: string;
  action?: { state?: string } | null;
  att_dead?: boolean;
  def_dead?: boolean;
  /** Nobody may attack this opponent again from here. */
  disable_target_attack?: boolean;
  /** Health that the player lost, and the opponent. */
  hp?: Numeric;
  dam?: Numeric;
  cash?: Numeric;
  xp?: Numeric;
  stamina?: Numeric;
  /** Gamer points. */
  gp?: Numeric;
  hitlist_cash?: Numeric;
  hitlist_xp_bonus?: Numeric;
  /** For a player who fell: what healing costs, and whether a medic does it by himself. */
  formatted_cost?: string;
  medic_enabled?: boolean;
  /** With the words CASHICON and HEALTHICON where the icons go. */
  personal_medic?: { msg?: string } | null;
  has_drop?: boolean;
  inv_out?: FightDrop[];
  elite_mob?: { defense?: EliteAlly; attack?: EliteAlly } | null;
  details?: Breakdown | null;
  blocked?: boolean;
  /** Goes on from the refusal in `msg`. */
  penalty?: string;
}

interface FightDrop {
  src: string;
  name: string;
  att: Numeric;
  def: Numeric;
  rare?: boolean;
}

export interface EliteAlly {
  title: string;
  /** Fights along, for as long as `ts` says. */
  toggle?: boolean;
  ts?: string;
}

/** What decided. An `..._equal` is there only when both sides are. */
export interface Breakdown {
  total_strength_win?: boolean;
  /** In percent. */
  total_strength_diff?: Numeric;
  user_generals_count?: Numeric;
  target_generals_count?: Numeric;
  generals_count_equal?: unknown;
  user_generals_win?: boolean;
  user_attack_boost?: Numeric;
  target_defense_boost?: Numeric;
  boosts_equal?: unknown;
  user_boost_win?: boolean;
  user_total_fight_items_count?: Numeric;
  target_total_fight_items_count?: Numeric;
  user_total_fight_items_strength?: Numeric;
  target_total_fight_items_strength?: Numeric;
  fight_items_strength_equal?: unknown;
  user_fight_items_win?: boolean;
  user_armed_strength?: Numeric;
  target_armed_strength?: Numeric;
  armed_strength_equal?: unknown;
  user_armed_win?: boolean;
}

export interface HelpResponse extends RequestResult {
  /** Whom it is against. */
  target_name?: string;
  footer?: string;
}

declare module '../../framework/names' {
  interface Answers {
    'load_battle_list/': FightList;
    'load_hitlist/': Hitlist;
    /** Somebody would like to see a bounty. */
    log_hl_click: Envelope;
    /** The opponent, then the stamina beyond the first. */
    [path: `do_attack_target_new/${string}`]: FightAnswer;
    [path: `do_attack_target_dead/${string}`]: FightAnswer;
    [path: `do_hitlist_attack_target_new/${string}`]: FightAnswer;
    [path: `random_fight//${string}`]: FightAnswer;
    /** In percent, for the stamina beyond the first. */
    [path: `do_get_attk_boost/${string}`]: Envelope & { total_boost?: Numeric };
    'do_ask_for_battle_help/': Envelope & { response?: HelpResponse };
  }
}
