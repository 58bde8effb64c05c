/** Returns a failed response with the reason, in the form that most requests use. */
export const refusal = (msg: string) => ({ txn: false as const, msg });

/** Returns a failed response if there is a reason for it, otherwise a successful one with the message. */
export const resultOf = <M extends string | undefined>(refusal: string | undefined, msg?: M) => ({
  txn: !refusal,
  msg: refusal ?? (msg as M),
});
