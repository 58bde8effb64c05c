/** Why something wasn't done, as most answers say it. */
export const refusal = (msg: string) => ({ txn: false as const, msg });
