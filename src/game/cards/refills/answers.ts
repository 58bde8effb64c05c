import type { Envelope } from '../../application/answers';
import type { PlayerRecord } from '../../models/player-record';
import type { RequestResult } from '../../views/refusals';
import type { Numeric } from '../../views/server-values';

/** Attributes that can be refilled with favor points or boosts. */
export type RefillKind = 'energy' | 'stamina';

/** A free refill that an ally has sent. */
export interface Boost {
  boost_id: Numeric;
  from_user_id: Numeric;
}

/** Boosts by attribute. They can't be used while `energy_blocked` or `stamina_blocked` is set. */
type Boosts = { [K in RefillKind]?: Boost[] } & { [K in `${RefillKind}_blocked`]?: boolean };

export interface RefillQuote extends Envelope {
  cost?: { cost: Numeric };
  /** Beginners get their refills for free. */
  free_refill?: boolean;
  /** Whether to suggest another activity. */
  show_tips?: boolean;
  can_do_challenge?: boolean;
  boosts?: Boosts;
}

export interface RefillOffer extends Envelope {
  /** Id of the offer, valid for one refill. */
  oid: Numeric;
  cost?: Numeric;
  /** Seconds until the next point of energy or stamina, 0 when it is full. */
  en_curr?: Numeric;
  st_curr?: Numeric;
}

interface PurchaseAnswer extends Envelope {
  /** `offer_id` is 3 for gold, 4 for health, 5 for energy and 6 for stamina. */
  offer_response?: RequestResult & { offer_id?: Numeric };
}

export interface UsedBoost extends Envelope {
  txn?: boolean;
  /** Type of the boost, which says what was refilled. */
  type?: Numeric;
  /** Result and message of a boost that was offered to the whole clan. */
  result?: unknown;
  value?: string;
}

export interface TokenAnswer extends Envelope {
  response?: {
    txn: boolean;
    msg?: string;
    /** Fields that changed in the header of the war. */
    header?: object;
    /** The player who received the tokens, and how many. */
    data?: { u_id: Numeric; token: Numeric };
  };
}

declare module '../../../framework/names' {
  interface Answers {
    'do_get_energy_cost_and_boosts/': RefillQuote;
    'do_get_stamina_cost_and_boosts/': RefillQuote;
    'do_get_energy_cost/': RefillOffer;
    'do_get_stamina_cost/': RefillOffer;
    /** The path holds the offer's id and the quantity, then 1 if the refill is free. */
    [path: `do_offer_accept/${string}`]: PurchaseAnswer;
    /** The path holds the ids of the boost and of its sender. */
    [path: `use_boost/${string}`]: UsedBoost;
    /** Buys tokens for the player, or for the member whose id follows in the path. */
    'do_refill_war_tokens/': TokenAnswer;
    [path: `do_refill_war_tokens/${string}`]: TokenAnswer;
    /** Loads the record of another player. */
    [path: `load_user_data/${string}`]: { user?: Partial<PlayerRecord> };
  }
}
