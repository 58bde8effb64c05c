import type { Envelope } from '../../application/answers';
import type { RequestResult } from '../../views/refusals';
import type { Numeric } from '../../views/server-values';

export interface AlertsAnswer extends Envelope {
  alerts?: GameAlert[];
  /** Number of gifts that the player hasn't accepted or ignored yet. */
  pending_gifts?: Numeric;
}

/** An invite, boost or gift from another player, or the earnings from the inner circle. */
export interface GameAlert {
  type: 'invite' | 'earnings' | 'boost' | 'gift';
  u_id?: Numeric;
  /** Time of the alert in seconds since 1970. It identifies the alert. */
  raw_ts?: Numeric;
  /** Age of the alert, as text. */
  ts?: string;
  /** May contain markup. */
  msg?: string;
  name?: string;
  src?: string;
  /** Picture from the social network. It is preferred to `src`. */
  fbsrc?: string;
  /** Type of the boost. */
  b_id?: Numeric;
  /** Earned coins. */
  val?: Numeric;
  /** Number of inner circle members who earned them. */
  count?: Numeric;
  top_earn?: Earner[];
}

export interface Earner {
  uid: Numeric;
  val: Numeric;
  name: string;
  src?: string;
  fbsrc?: string;
}

/** The result of accepting or ignoring one alert, or all alerts of a type. */
export interface AlertResult extends Envelope {
  /** `acc` is true if an invite was accepted. */
  response?: RequestResult & { acc?: boolean };
}

declare module '../../../framework/names' {
  interface Answers {
    'load_new_alerts/': AlertsAnswer;
    /** Followed by the id of the sender. */
    [path: `do_accept_invite/${string}`]: AlertResult;
    [path: `do_ignore_invite/${string}`]: AlertResult;
    do_accept_invite_all: AlertResult;
    'do_ignore_invite_all/': AlertResult;
    do_accept_earnings: AlertResult;
    /** Followed by the boost's type and the id of the sender. */
    [path: `do_accept_boost/${string}`]: AlertResult;
    'do_accept_boost_all/': AlertResult;
  }
}
