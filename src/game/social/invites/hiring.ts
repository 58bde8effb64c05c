import type { HiringAnswer } from './answers';

/**
 * Lets `tell` report why nobody was hired. An answer with neither a message nor a result reports nothing: the
 * chieftain may have been hired all the same.
 */
export const refusedHiring =
  (tell: (msg?: string) => void) =>
  (msg: string | undefined, { offer_response }: HiringAnswer): void => {
    if (msg || offer_response) tell(msg);
  };
