import type { Envelope, RoutedAnswer } from '../../application/answers';
import type { ClanArms } from '../../cards/progress/answers';
import type { Count } from '../../views/reading';
import type { Verdict } from '../../views/refusals';

export interface InviteAnswer extends RoutedAnswer {
  /** There, with any value, so that the answer is known by it. */
  clan?: unknown;
  /** Chieftains in all. */
  clan_count?: Count;
  generals?: HiredOffer[];
  hired_count?: Count;
  hired_max?: Count;
  friend_count?: Count;
  friend_max?: Count;
  max?: Count;
  /** With so many allies nobody else is suggested. */
  invite_max?: Count;
  /** Players who might join, or that the player has all the chieftains that there are. */
  targets?: InviteTarget[] | 'general_limit';
}

/** Chieftains who fight for favor points. */
export interface HiredOffer {
  /** The request that hires them. */
  target: `do_hire_generals/${string}`;
  name: string;
  desc: string;
  cost: Count;
  type: string;
  color: string;
  src: string;
  icon: string;
}

export interface InviteTarget {
  id: Count;
  name: string;
  lvl?: Count;
  src?: string;
  /** Known from the social network. */
  fb?: unknown;
}

/** What came of hiring. To the tip card it also brings what that shows. */
export interface HiringAnswer extends TipAnswer {
  offer_response?: {
    txn?: boolean;
    msg?: string;
    /** How many the player has now. */
    count?: Count;
    cost?: Count;
    error_code?: Count;
  };
}

/** What the player's chieftains are good for. */
export interface TipAnswer extends Envelope {
  hired_count?: Count;
  hired_max?: Count;
  hired_percent?: Count;
  can_hire?: unknown;
  target?: HiredOffer['target'];
  friend_count?: Count;
  friend_max?: Count;
  recruited_percent?: Count;
  can_recruit?: unknown;
  total_generals?: Count;
  max_generals?: Count;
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
    /** The player. */
    [path: `invite_user_new/${string}`]: Envelope & { response?: Verdict };
    /** How many. The offers name it. */
    [path: `do_hire_generals/${string}`]: HiringAnswer;
    'generals_tip_modal/': TipAnswer;
  }
}
