import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';
import type { Ally } from '../answers';

/** What may be done now. */
interface BoostCounts extends Envelope {
  /** Those that wait in the alerts. */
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

/** Strength in fights, for whoever takes it first. */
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
  /** By kind. */
  boosts_objects?: Record<string, { max_pending?: Numeric }>;
  /** Seconds until the next of its kind works. */
  energy_to?: Numeric | null;
  stamina_to?: Numeric | null;
  vaccine_time_left?: Numeric | null;
  has_energy_to?: unknown;
  has_stamina_to?: unknown;
  has_active_attack_boost?: unknown;
}

/** A place in the inner circle, with false for whom where it is free. */
export type BoostTarget = Omit<Ally, 'u_id' | 'name'> & { u_id: Numeric | false; name?: string; selected?: unknown };

declare module '../../../framework/names' {
  interface Answers {
    'get_boost_count/': BoostCounts;
    'load_boost_requests/': BoostsAnswer;
    /** The kind, as in all of these. */
    [path: `get_top_allies/${string}`]: Envelope & { top_alliance?: BoostTarget[] | false };
    [path: `request_boost/${string}`]: Envelope;
    'send_attack_boost/': Envelope;
  }
}
