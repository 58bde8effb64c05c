import type { Envelope } from '../../application/answers';
import type { RequestResult } from '../../views/refusals';
import type { Numeric } from '../../views/server-values';

export interface AlertsAnswer extends Envelope {
  alerts?: GameAlert[];
  /** Gifts that wait for an answer. */
  pending_gifts?: Numeric;
}

/** What others have done for the player, and what still waits for an answer. */
export interface GameAlert {
  type: 'invite' | 'earnings' | 'boost' | 'gift';
  u_id?: Numeric;
  /** When it came, as it marks the alert, and in words. */
  raw_ts?: Numeric;
  ts?: string;
  /** May have a form. */
  msg?: string;
  name?: string;
  src?: string;
  /** The picture on the social network, which goes before the other. */
  fbsrc?: string;
  /** The kind of boost. */
  b_id?: Numeric;
  /** Earnings, and how many of the inner circle they are from. */
  val?: Numeric;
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

/** To one, or to all of a kind. */
export interface AlertAnswered extends Envelope {
  /** `acc` is true for an invite that was accepted. */
  response?: RequestResult & { acc?: boolean };
}

declare module '../../../framework/names' {
  interface Answers {
    'load_new_alerts/': AlertsAnswer;
    /** Who has sent it. */
    [path: `do_accept_invite/${string}`]: AlertAnswered;
    [path: `do_ignore_invite/${string}`]: AlertAnswered;
    do_accept_invite_all: AlertAnswered;
    'do_ignore_invite_all/': AlertAnswered;
    do_accept_earnings: AlertAnswered;
    /** Its kind, and who has sent it. */
    [path: `do_accept_boost/${string}`]: AlertAnswered;
    'do_accept_boost_all/': AlertAnswered;
  }
}
