import { accepted } from '../../shell';
import type { Verdict } from '../../views/refusals';

/** Returns the `response` part of an answer if the server accepted the request. Refusals may lack `txn: false`. */
export const acceptedResponse = <R extends Verdict>({ response }: { response?: R }): R | undefined =>
  accepted(response);
