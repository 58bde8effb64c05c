/** Any of them. */
export const oneOf = <T>(list: readonly T[]): T | undefined => list[Math.floor(Math.random() * list.length)];

/** About 1: as much as 0.2 above or below it for `luck(0.2)`. */
export const luck = (spread: number): number => 1 + spread * (2 * Math.random() - 1);
