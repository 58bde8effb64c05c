export const pickRandom = <T>(list: readonly T[]): T | undefined => list[Math.floor(Math.random() * list.length)];

/** Returns a random factor around 1: from 0.8 to 1.2 for `randomFactor(0.2)`. */
export const randomFactor = (spread: number): number => 1 + spread * (2 * Math.random() - 1);
