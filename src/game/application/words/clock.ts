/** Whole seconds since 1970, the form in which the game and its server keep times. */
export const now = (): number => Math.floor(Date.now() / 1000);

export const daysSince = (time: number): number => Math.floor((now() - time) / 86400);
