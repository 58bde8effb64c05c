import type { Envelope } from '../../application/answers';
import type { Count } from '../../views/reading';
import type { Verdict } from '../../views/refusals';

/** What a bounty costs. */
export interface BountyTerms {
  bounty_list_label?: string;
  bounty_label?: string;
  tax_msg?: string;
  stamina?: Count;
  war_pts?: Count;
  /** In coins. */
  cost?: Count;
}

/** What came of a slap or a bounty. */
interface Affront extends Verdict {
  err_code?: string;
  /** In coins, for a bounty on the same player. */
  cost?: Count;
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
