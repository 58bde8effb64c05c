/** Why something wasn't done, as most answers say it. */
export const refusal = (msg: string) => ({ txn: false as const, msg });

/** Done, unless there is a reason why not. */
export const verdict = <M extends string | undefined>(refusal: string | undefined, msg?: M) => ({
  txn: !refusal,
  msg: refusal ?? (msg as M),
});
