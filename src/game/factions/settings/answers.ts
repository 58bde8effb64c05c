import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

export interface RequestsAnswer extends Envelope {
  data?: { requests?: JoinRequest[] };
  /** There, with any value, for who may edit the guild. */
  is_admin?: unknown;
}

export interface JoinRequest {
  r_id: Numeric;
  member_id: Numeric;
  /** Who asks, and for what: "Little Bjarke" "wants to join". */
  link_title: string;
  msg?: string;
  /** How long ago. */
  ts_string?: string;
  request_type: Numeric;
  connection_type: Numeric;
}

interface RequestAnswered extends Envelope {
  faction_response?: { msg?: string };
}

declare module '../../../framework/names' {
  interface Answers {
    [path: `load_faction_requests/${string}`]: RequestsAnswer;
    /** The request and its type, 0 or 1 for no or yes, and the kind of connection. */
    [path: `do_faction_request/${string}`]: RequestAnswered;
    'leave_faction/': Envelope & { response?: string };
  }
}
