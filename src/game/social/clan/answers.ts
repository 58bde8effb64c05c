import type { RoutedAnswer } from '../../application/answers';
import type { ClanArms } from '../../cards/progress/answers';
import type { Numeric } from '../../views/server-values';
import type { Ally } from '../answers';

/** A place at the player's own fire. */
export type Seat = Partial<Ally> & { empty?: unknown };

export interface ClanMember extends Ally {
  /** In the inner circle. Only who is certainly not may be asked in. */
  in_top?: unknown;
  online?: unknown;
  /** When they were here last, in words. */
  c_date?: string;
  /** What may be sent to them now. */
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
  /** The list stays as it is but for this ally. */
  target_id?: Numeric;
  /** What the clan fights with. */
  stats?: ClanArms;
}

declare module '../../../framework/names' {
  interface Answers {
    'load_squad/': ClanAnswer;
    /** The ally and the page that the player looks at. */
    [path: `do_add_top_ally/${string}`]: ClanAnswer;
    [path: `do_remove_top_ally/${string}`]: ClanAnswer;
    /** Page, order and filter. */
    [path: `load_sort_filterd_alliance/${string}`]: ClanPage;
    /** Page, order and the ally who has just got something. */
    [path: `load_support_squad/${string}`]: ClanAnswer;
  }
}
