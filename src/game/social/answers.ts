import type { Envelope } from '../application/answers';
import type { RequestResult } from '../views/refusals';
import type { Numeric } from '../views/server-values';

/** A member of the player's clan, or another player in a list of the clan. */
export interface Ally {
  u_id: Numeric;
  name: string;
  lvl?: Numeric;
  /** The profile picture. */
  src?: string;
  /** Picture of the whole character, shown if there is no profile picture. */
  csrc?: string;
  /** Two parts of a name, used if `name` is empty. */
  alias_0?: string;
  alias_1?: string;
  att?: Numeric;
  def?: Numeric;
}

/** The result of sending boosts to one or more players. */
export interface SentBoosts extends Envelope {
  response?: RequestResult;
  /** Reasons why players got no boost, by player id. */
  sent?: Record<string, string>;
}

declare module '../../framework/names' {
  interface Answers {
    /** Followed by the type of boost: 1 for energy, 2 for stamina. */
    [path: `send_boosts/${string}`]: SentBoosts;
  }
}
