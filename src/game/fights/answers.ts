import type { Envelope } from '../application/answers';
import type { BattleAchievement } from '../cards/progress/answers';
import type { PlayerRecord } from '../models/player-record';
import type { RequestResult } from '../views/refusals';
import type { Numeric } from '../views/server-values';

/** An opponent in the lists of opponents, rivals and bounties. */
export interface Opponent {
  u_id: Numeric;
  name: string;
  lvl: Numeric;
  /** Size of their clan. Only shown if `battle` is set. */
  ally?: Numeric;
  battle?: boolean;
  online?: boolean;
  /** Percentage of their health. */
  hp_prog?: Numeric;
  /** Whether the player can attack them now. */
  act?: boolean;
  /** Whether this is the undead Norrik, who can always be attacked. */
  dead?: boolean;
  psrc?: string;
}

/** An opponent with a bounty. */
export interface Bounty extends Opponent {
  hitlist: true;
  /** Name of the player who pays the bounty. */
  hitlist_paid_by: string;
  hitlist_amt: Numeric;
  /** Code for the attack. It allows the player to collect this bounty once. */
  hl_code: string;
}

export interface FightList extends Envelope {
  battle?: Opponent[];
  type?: string;
  /** Number of battle drops that the player has found. */
  owned_drop?: Numeric;
  /** Number of all battle drops. */
  total_drop?: Numeric;
  /** Number of the player's chieftains. */
  count?: Numeric;
  /** Stamina that each attack spends. Players can choose it from level 75 on. */
  stamina_boost?: Numeric;
  /** Armed items by slot, also from level 75 on. */
  armed_items?: object;
  /** Whether the player comes back from a fight. */
  from_fight?: unknown;
}

export interface Hitlist extends Envelope {
  type: 'hitlist';
  battle?: Bounty[];
  /** Whether bounties are only available on other platforms. */
  disabled?: boolean;
  /** Reason why the player can't collect bounties yet. */
  locked?: string;
}

// --- a fight

export type AttackKind = 'attack' | 'attack_dead' | 'bounty_attack';
export type Slot = 'weapon_1' | 'weapon_2' | 'weapon_3' | 'armor' | 'soldier' | 'vehicle';
export type Armed = Partial<Record<Slot, { path: string }>>;

export interface FightAnswer extends Envelope {
  atk_type?: AttackKind;
  target?: Target | null;
  /** The player in the fight. The fields also update their record. */
  user?: Partial<PlayerRecord> & { gen_count?: Numeric; psrc?: string };
  items?: { user?: Armed | null; target?: Armed | null } | null;
  /** Code of the bounty for the next attack. */
  hl_code?: string;
  /** Achievements that the fight has advanced. */
  achievements?: Record<string, BattleAchievement>;
  /** Whether the fight is part of the introduction. */
  intro_active?: boolean;
  /** Set if the fight failed. Then nothing was won or lost. */
  error_flag?: unknown;
  response?: FightResponse;
  /** "empty" if there is no opponent left for a random fight. */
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
  /** Whether the player has won. May be a boolean, a number or a text. Its exact meaning depends on `action`. */
  txn?: unknown;
  msg?: string;
  action?: { state?: string } | null;
  att_dead?: boolean;
  def_dead?: boolean;
  /** Whether the player can't attack this opponent again. */
  disable_target_attack?: boolean;
  /** Health that the player has lost. */
  hp?: Numeric;
  /** Health that the opponent has lost. */
  dam?: Numeric;
  cash?: Numeric;
  xp?: Numeric;
  stamina?: Numeric;
  /** Gamer points. */
  gp?: Numeric;
  hitlist_cash?: Numeric;
  hitlist_xp_bonus?: Numeric;
  /** Price of healing, if the player was knocked out. */
  formatted_cost?: string;
  /** Whether the player's personal medic heals them automatically. */
  medic_enabled?: boolean;
  /** The words CASHICON and HEALTHICON stand for icons. */
  personal_medic?: { msg?: string } | null;
  has_drop?: boolean;
  inv_out?: FightDrop[];
  elite_mob?: { defense?: EliteAlly; attack?: EliteAlly } | null;
  details?: Breakdown | null;
  blocked?: boolean;
  /** Continues the refusal in `msg`. */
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
  /** Whether the ally is helping now. `ts` is the time left. */
  toggle?: boolean;
  ts?: string;
}

/** Comparison of both fighters. The `..._equal` fields only exist if both sides are equal. */
export interface Breakdown {
  total_strength_win?: boolean;
  /** Percentage. */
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
  /** The opponent against whom the player needs help. */
  target_name?: string;
  footer?: string;
}

declare module '../../framework/names' {
  interface Answers {
    'load_battle_list/': FightList;
    'load_hitlist/': Hitlist;
    /** Logs that a player without bounties is interested in them. */
    log_hl_click: Envelope;
    /** Followed by the opponent and the extra stamina: 0 for an attack with 1 stamina. */
    [path: `do_attack_target_new/${string}`]: FightAnswer;
    [path: `do_attack_target_dead/${string}`]: FightAnswer;
    [path: `do_hitlist_attack_target_new/${string}`]: FightAnswer;
    [path: `random_fight//${string}`]: FightAnswer;
    /** Attack boost in percent for the extra stamina that follows. */
    [path: `do_get_attk_boost/${string}`]: Envelope & { total_boost?: Numeric };
    'do_ask_for_battle_help/': Envelope & { response?: HelpResponse };
  }
}
