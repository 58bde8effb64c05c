import type { Envelope } from '../application/answers';
import type { RequestResult } from '../views/refusals';
import type { Numeric } from '../views/server-values';

/** Somebody in the player's clan, and whoever else stands in its lists. */
export interface Ally {
  u_id: Numeric;
  name: string;
  lvl?: Numeric;
  /** The profile's picture, and the whole character where there is none. */
  src?: string;
  csrc?: string;
  /** In place of name and level. */
  alias_0?: string;
  alias_1?: string;
  att?: Numeric;
  def?: Numeric;
}

/** What came of boosts, of which each goes its own way. */
export interface SentBoosts extends Envelope {
  response?: RequestResult;
  /** Why somebody got none, by player. */
  sent?: Record<string, string>;
}

declare module '../../framework/names' {
  interface Answers {
    /** The kind of boost: 1 for energy, 2 for stamina. */
    [path: `send_boosts/${string}`]: SentBoosts;
  }
}
