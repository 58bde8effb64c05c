import type { RoutedAnswer } from '../../application/answers';
import type { ClanArms } from '../../cards/progress/answers';
import type { Numeric } from '../../views/server-values';
import type { Ally } from '../answers';

/** A place in the player's inner circle. */
export type Seat = Partial<Ally> & { empty?: unknown };

export interface ClanMember extends Ally {
  /** Whether the ally is in the inner circle. If it is missing, the ally can't be added. */
  in_top?: unknown;
  online?: unknown;
  /** Time of the last visit, as text. */
  c_date?: string;
  /** Whether the player can send an energy boost, a stamina boost or a gift now. */
  can_en_boost?: unknown;
  can_stm_boost?: unknown;
  can_gift?: unknown;
}

/** A page of the player's allies. */
export interface ClanPage extends RoutedAnswer {
  alliance?: ClanMember[];
  p_curr?: Numeric;
  p_max?: Numeric;
}

export interface ClanAnswer extends ClanPage {
  top_alliance?: Seat[];
  count?: Numeric;
  /** The ally whose row has changed. All others stay as they are. */
  target_id?: Numeric;
  /** Weapons and soldiers of the clan. */
  stats?: ClanArms;
}

declare module '../../../framework/names' {
  interface Answers {
    'load_squad/': ClanAnswer;
    /** Followed by the ally's id and the current page of the list. */
    [path: `do_add_top_ally/${string}`]: ClanAnswer;
    [path: `do_remove_top_ally/${string}`]: ClanAnswer;
    /** Followed by page, sort order and filter. */
    [path: `load_sort_filterd_alliance/${string}`]: ClanPage;
    /** Followed by page, sort order and the id of the ally whose row is needed. */
    [path: `load_support_squad/${string}`]: ClanAnswer;
  }
}
