import type { Envelope } from '../../application/answers';
import type { Count } from '../../views/reading';

/** What healing costs, in coins. */
export interface HealQuote extends Envelope {
  cost: Count;
  formatted_cost: string;
  /** A power heal is offered, which goes beyond the maximum. */
  canPHeal: boolean;
  raw_p_cost: Count;
  formatted_p_cost: string;
  /** The coins that the player can spend. */
  raw_cash_flow: Count;
  /** Seconds to the next point, 0 when health is full. */
  hp_curr: Count;
  /** Good for one heal. The player's record has it too. */
  hp_code: string;
  medic_enabled: boolean;
}

export interface HealAnswer extends Envelope {
  /** `diff` is the number of coins that are missing. */
  response?: { txn: boolean; msg?: string; diff?: Count };
}

declare module '../../../framework/names' {
  interface Answers {
    'do_get_heal_cost/': HealQuote;
    /** The player's `hp_code`, and 1 for a power heal. */
    [path: `do_heal_user/${string}`]: HealAnswer;
  }
}
