import type { HiringAnswer } from './answers';

/**
 * Returns a handler that shows why the server refused to hire a chieftain. It shows nothing if the answer has neither a
 * message nor a result, because the chieftain may have been hired all the same.
 */
export const refusedHiring =
  (showReason: (msg?: string) => void) =>
  (msg: string | undefined, { offer_response }: HiringAnswer): void => {
    if (msg || offer_response) showReason(msg);
  };
