import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';
import type { Ally } from '../answers';

/** Number of received boosts, and which requests and offers are allowed now. */
interface BoostCounts extends Envelope {
  /** Number of boosts among the alerts. */
  boosts?: Numeric;
  request_en?: unknown;
  request_st?: unknown;
  send_atk?: unknown;
}

export interface ReceivedBoost {
  boost_id: Numeric;
  from_user_id: Numeric;
  name: string;
  u_img?: string;
  sent_ts?: Numeric;
}

/** A boost for attacks, which an ally offers to the whole clan. */
interface BerserkerOffer {
  u_id: Numeric;
  name: string;
  u_img?: string;
  from_user_id?: Numeric;
  params?: { expire_ts?: Numeric };
}

export interface BoostsAnswer extends Envelope {
  energy_boosts?: ReceivedBoost[];
  stamina_boosts?: ReceivedBoost[];
  attack_boosts?: BerserkerOffer[];
  /** Limits, by the type of the boost. */
  boosts_objects?: Record<string, { max_pending?: Numeric }>;
  /** Seconds until the player can use the next boost of this kind. */
  energy_to?: Numeric | null;
  stamina_to?: Numeric | null;
  vaccine_time_left?: Numeric | null;
  has_energy_to?: unknown;
  has_stamina_to?: unknown;
  has_active_attack_boost?: unknown;
}

/** A place in the inner circle. `u_id` is false if the place is free. */
export type BoostTarget = Omit<Ally, 'u_id' | 'name'> & { u_id: Numeric | false; name?: string; selected?: unknown };

declare module '../../../framework/names' {
  interface Answers {
    'get_boost_count/': BoostCounts;
    'load_boost_requests/': BoostsAnswer;
    /** Followed by the type of the boost. */
    [path: `get_top_allies/${string}`]: Envelope & { top_alliance?: BoostTarget[] | false };
    [path: `request_boost/${string}`]: Envelope;
    'send_attack_boost/': Envelope;
  }
}
