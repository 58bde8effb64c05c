import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

/** What healing costs, in coins. */
export interface HealQuote extends Envelope {
  cost: Numeric;
  formatted_cost: string;
  /** A power heal is offered, which goes beyond the maximum. */
  canPHeal: boolean;
  raw_p_cost: Numeric;
  formatted_p_cost: string;
  /** The coins that the player can spend. */
  raw_cash_flow: Numeric;
  /** Seconds to the next point, 0 when health is full. */
  hp_curr: Numeric;
  /** Good for one heal. The player's record has it too. */
  hp_code: string;
  medic_enabled: boolean;
}

export interface HealAnswer extends Envelope {
  /** `diff` is the number of coins that are missing. */
  response?: { txn: boolean; msg?: string; diff?: Numeric };
}

declare module '../../../framework/names' {
  interface Answers {
    'do_get_heal_cost/': HealQuote;
    /** The player's `hp_code`, and 1 for a power heal. */
    [path: `do_heal_user/${string}`]: HealAnswer;
  }
}
