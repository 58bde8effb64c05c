import type { Envelope } from '../application/answers';
import type { Count } from '../views/reading';
import type { Verdict } from '../views/refusals';

/** Somebody in the player's clan, and whoever else stands in its lists. */
export interface Ally {
  u_id: Count;
  name: string;
  lvl?: Count;
  /** The profile's picture, and the whole character where there is none. */
  src?: string;
  csrc?: string;
  /** In place of name and level. */
  alias_0?: string;
  alias_1?: string;
  att?: Count;
  def?: Count;
}

/** What came of boosts, of which each goes its own way. */
export interface SentBoosts extends Envelope {
  response?: Verdict;
  /** Why somebody got none, by player. */
  sent?: Record<string, string>;
}

declare module '../../framework/names' {
  interface Answers {
    /** The kind of boost: 1 for energy, 2 for stamina. */
    [path: `send_boosts/${string}`]: SentBoosts;
  }
}
