import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

/** Prices of healing, in coins. */
export interface HealQuote extends Envelope {
  cost: Numeric;
  formatted_cost: string;
  /** Whether a power heal is offered, which raises health above its maximum. */
  canPHeal: boolean;
  raw_p_cost: Numeric;
  formatted_p_cost: string;
  /** Coins that the player can spend. */
  raw_cash_flow: Numeric;
  /** Seconds until the next point of health, 0 when health is full. */
  hp_curr: Numeric;
  /** Code that is valid for one heal. The player's record contains it too. */
  hp_code: string;
  medic_enabled: boolean;
}

export interface HealAnswer extends Envelope {
  /** `diff` is the number of missing coins. */
  response?: { txn: boolean; msg?: string; diff?: Numeric };
}

declare module '../../../framework/names' {
  interface Answers {
    'do_get_heal_cost/': HealQuote;
    /** The path ends with the player's `hp_code`, followed by "/1" for a power heal. */
    [path: `do_heal_user/${string}`]: HealAnswer;
  }
}
