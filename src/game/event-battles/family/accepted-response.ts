import { acceptedResult } from '../../shell';
import type { RequestResult } from '../../views/refusals';

/** Returns the `response` part of an answer if the server accepted the request. Refusals may lack `txn: false`. */
export const acceptedResponse = <R extends RequestResult>({ response }: { response?: R }): R | undefined =>
  acceptedResult(response);
