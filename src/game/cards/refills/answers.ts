import type { Envelope } from '../../application/answers';

/** A way to full energy that an ally has sent. */
export interface Boost {
  boost_id: number | string;
  from_user_id: number | string;
}

export interface RefillQuote extends Envelope {
  cost?: { cost: number | string };
  /** The player is too new to pay. */
  free_refill?: boolean;
  /** The player may be told what else there is to do. */
  show_tips?: boolean;
  can_do_challenge?: boolean;
  boosts?: {
    energy?: Boost[];
    /** Boosts may not be used now. */
    energy_blocked?: boolean;
  };
}

export interface RefillOffer extends Envelope {
  /** Good for one refill. */
  oid: number | string;
  cost?: number | string;
  /** Seconds to the next point, 0 when energy is full. */
  en_curr?: number | string;
}

export interface PurchaseAnswer extends Envelope {
  offer_response?: { txn: boolean; msg?: string };
}

export interface UsedBoost extends Envelope {
  txn: boolean;
  msg?: string;
  /** What it has filled, by the boost's number. */
  type?: number | string;
}

declare module '../../../framework/names' {
  interface Answers {
    'do_get_energy_cost_and_boosts/': RefillQuote;
    'do_get_energy_cost/': RefillOffer;
    /** The offer and the number of purchases, then 1 for a free one. */
    [path: `do_offer_accept/${string}`]: PurchaseAnswer;
    /** The boost and who has sent it. */
    [path: `use_boost/${string}`]: UsedBoost;
  }
}
