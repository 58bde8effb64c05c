import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

export interface RequestsAnswer extends Envelope {
  data?: { requests?: JoinRequest[] };
  /** Its presence means that the player may edit the guild. The value is ignored. */
  is_admin?: unknown;
}

export interface JoinRequest {
  r_id: Numeric;
  member_id: Numeric;
  /** Name of the player who wants to join. */
  link_title: string;
  msg?: string;
  /** Age of the request, formatted for display. */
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
    /** The path goes on with the request's id, its type, 1 to accept or 0 to deny, and the connection type. */
    [path: `do_faction_request/${string}`]: RequestAnswered;
    'leave_faction/': Envelope & { response?: string };
  }
}
