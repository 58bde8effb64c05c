import type { Envelope } from '../../application/answers';
import type { PlayerRecord } from '../../models/player-record';
import type { RequestResult } from '../../views/refusals';
import type { Numeric } from '../../views/server-values';

/** What favor points and the boosts of allies fill. */
export type Refilled = 'energy' | 'stamina';

/** A way to full energy or stamina that an ally has sent. */
export interface Boost {
  boost_id: Numeric;
  from_user_id: Numeric;
}

/** With "blocked", boosts may not be used now. */
type Boosts = { [K in Refilled]?: Boost[] } & { [K in `${Refilled}_blocked`]?: boolean };

export interface RefillQuote extends Envelope {
  cost?: { cost: Numeric };
  /** The player is too new to pay. */
  free_refill?: boolean;
  /** The player may be told what else there is to do. */
  show_tips?: boolean;
  can_do_challenge?: boolean;
  boosts?: Boosts;
}

export interface RefillOffer extends Envelope {
  /** Good for one refill. */
  oid: Numeric;
  cost?: Numeric;
  /** Seconds to the next point, 0 when there is nothing to fill. */
  en_curr?: Numeric;
  st_curr?: Numeric;
}

interface PurchaseAnswer extends Envelope {
  /** `offer_id` tells what it was: 5 is energy, 6 stamina, 3 gold, 4 health. */
  offer_response?: RequestResult & { offer_id?: Numeric };
}

export interface UsedBoost extends Envelope {
  txn?: boolean;
  /** What it has filled, by the boost's number. */
  type?: Numeric;
  /** What came of an offer to the whole clan, and the words for it. */
  result?: unknown;
  value?: string;
}

export interface TokenAnswer extends Envelope {
  response?: {
    txn: boolean;
    msg?: string;
    /** What has changed in the header of the war. */
    header?: object;
    /** Whose tokens they are now, and how many came. */
    data?: { u_id: Numeric; token: Numeric };
  };
}

declare module '../../../framework/names' {
  interface Answers {
    'do_get_energy_cost_and_boosts/': RefillQuote;
    'do_get_stamina_cost_and_boosts/': RefillQuote;
    'do_get_energy_cost/': RefillOffer;
    'do_get_stamina_cost/': RefillOffer;
    /** The offer and the number of purchases, then 1 for a free one. */
    [path: `do_offer_accept/${string}`]: PurchaseAnswer;
    /** The boost and who has sent it. */
    [path: `use_boost/${string}`]: UsedBoost;
    /** Without a player the tokens are one's own. */
    'do_refill_war_tokens/': TokenAnswer;
    [path: `do_refill_war_tokens/${string}`]: TokenAnswer;
    /** Somebody else's record. */
    [path: `load_user_data/${string}`]: { user?: Partial<PlayerRecord> };
  }
}
