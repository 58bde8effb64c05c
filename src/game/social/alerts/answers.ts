import type { Envelope } from '../../application/answers';
import type { Count } from '../../views/reading';
import type { Verdict } from '../../views/refusals';

export interface AlertsAnswer extends Envelope {
  alerts?: GameAlert[];
  /** Gifts that wait for an answer. */
  pending_gifts?: Count;
}

/** What others have done for the player, and what still waits for an answer. */
export interface GameAlert {
  type: 'invite' | 'earnings' | 'boost' | 'gift';
  u_id?: Count;
  /** When it came, as it marks the alert, and in words. */
  raw_ts?: Count;
  ts?: string;
  /** May have a form. */
  msg?: string;
  name?: string;
  src?: string;
  /** The picture on the social network, which goes before the other. */
  fbsrc?: string;
  /** The kind of boost. */
  b_id?: Count;
  /** Earnings, and how many of the inner circle they are from. */
  val?: Count;
  count?: Count;
  top_earn?: Earner[];
}

export interface Earner {
  uid: Count;
  val: Count;
  name: string;
  src?: string;
  fbsrc?: string;
}

/** To one, or to all of a kind. */
export interface AlertAnswered extends Envelope {
  /** `acc` is true for an invite that was accepted. */
  response?: Verdict & { acc?: boolean };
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
