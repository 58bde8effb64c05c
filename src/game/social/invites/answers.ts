import type { Envelope, RoutedAnswer } from '../../application/answers';
import type { ClanArms } from '../../cards/progress/answers';
import type { RequestResult } from '../../views/refusals';
import type { Numeric } from '../../views/server-values';

export interface InviteAnswer extends RoutedAnswer {
  /** Its presence marks this answer as the invite screen. The value is ignored. */
  clan?: unknown;
  /** All chieftains of the player, hired and recruited. */
  clan_count?: Numeric;
  generals?: HiredOffer[];
  hired_count?: Numeric;
  hired_max?: Numeric;
  friend_count?: Numeric;
  friend_max?: Numeric;
  max?: Numeric;
  /** No more players are suggested once the player has this many allies. */
  invite_max?: Numeric;
  /** Suggested players, or "general_limit" if the player can't have more chieftains. */
  targets?: InviteTarget[] | 'general_limit';
}

/** An offer to hire chieftains for favor points. */
export interface HiredOffer {
  /** Path of the request that hires them. */
  target: `do_hire_generals/${string}`;
  name: string;
  desc: string;
  cost: Numeric;
  type: string;
  color: string;
  src: string;
  icon: string;
}

export interface InviteTarget {
  id: Numeric;
  name: string;
  lvl?: Numeric;
  src?: string;
  /** Set if the player is a friend from the social network. */
  fb?: unknown;
}

/** The result of hiring. If the tip card asked for it, the answer also holds the card's new numbers. */
export interface HiringAnswer extends TipAnswer {
  offer_response?: {
    txn?: boolean;
    msg?: string;
    /** Number of hired chieftains after the purchase. */
    count?: Numeric;
    cost?: Numeric;
    error_code?: Numeric;
  };
}

/** The numbers on the tip card: chieftains, and the weapons and soldiers that they carry into battle. */
export interface TipAnswer extends Envelope {
  hired_count?: Numeric;
  hired_max?: Numeric;
  hired_percent?: Numeric;
  can_hire?: unknown;
  target?: HiredOffer['target'];
  friend_count?: Numeric;
  friend_max?: Numeric;
  recruited_percent?: Numeric;
  can_recruit?: unknown;
  total_generals?: Numeric;
  max_generals?: Numeric;
  full_generals?: unknown;
  stats?: ClanArms;
  has_unused_weapons?: unknown;
  weapons_needed?: unknown;
  weapons_needed_txt?: string;
  has_unused_soldiers?: unknown;
  soldiers_needed?: unknown;
  soldiers_needed_txt?: string;
}

declare module '../../../framework/names' {
  interface Answers {
    'load_clan/': InviteAnswer;
    'load_clan_ftue/': InviteAnswer;
    /** Followed by the id of the invited player. */
    [path: `invite_user_new/${string}`]: Envelope & { response?: RequestResult };
    /** Followed by the number of chieftains. Each offer holds its own path. */
    [path: `do_hire_generals/${string}`]: HiringAnswer;
    'generals_tip_modal/': TipAnswer;
  }
}
