import type { Envelope } from '../../application/answers';
import type { RequestResult } from '../../views/refusals';
import type { Numeric } from '../../views/server-values';

/** What a bounty costs. */
export interface BountyTerms {
  bounty_list_label?: string;
  bounty_label?: string;
  tax_msg?: string;
  stamina?: Numeric;
  war_pts?: Numeric;
  /** In coins. */
  cost?: Numeric;
}

/** What came of a slap or a bounty. */
interface Affront extends RequestResult {
  err_code?: string;
  /** In coins, for a bounty on the same player. */
  cost?: Numeric;
  /** With any value, such a bounty is offered. */
  action?: unknown;
}

export interface AffrontAnswer extends Envelope, Affront {
  response?: Affront;
}

declare module '../../../framework/names' {
  interface Answers {
    /** 0 asks for the price, 1 pays it. */
    [path: `do_add_to_hitlist_target/${string}`]: AffrontAnswer & { response?: BountyTerms };
    [path: `do_punch_target/${string}`]: AffrontAnswer;
  }
}
