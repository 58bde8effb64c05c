import type { Envelope } from '../../application/answers';
import type { RequestResult } from '../../views/refusals';
import type { Numeric } from '../../views/server-values';

/** Price and description of a bounty. */
export interface BountyTerms {
  bounty_list_label?: string;
  bounty_label?: string;
  tax_msg?: string;
  stamina?: Numeric;
  war_pts?: Numeric;
  /** Price in coins. */
  cost?: Numeric;
}

/** Result of an Axe Slap or a bounty. */
interface BountyOrSlapResult extends RequestResult {
  err_code?: string;
  /** Price in coins of a bounty on the same player. */
  cost?: Numeric;
  /** If present, the player is offered such a bounty. The value is ignored. */
  action?: unknown;
}

export interface BountyOrSlapAnswer extends Envelope, BountyOrSlapResult {
  response?: BountyOrSlapResult;
}

declare module '../../../framework/names' {
  interface Answers {
    /** The path holds the target's id, then 0 to ask for the price or 1 to pay it. */
    [path: `do_add_to_hitlist_target/${string}`]: BountyOrSlapAnswer & { response?: BountyTerms };
    [path: `do_punch_target/${string}`]: BountyOrSlapAnswer;
  }
}
