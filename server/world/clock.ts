import { keep } from './index';

export const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

/**
 * How often something has come due since it was last asked. Nothing in this world runs by itself: what neighbours
 * do in the meantime happens when somebody looks.
 *
 *   const raids = every(HOUR);
 *   for (let i = raids(player); i > 0; i--) rob(player);
 */
export function every(milliseconds: number): (owner: object) => number {
  const clocks = keep((_owner: object) => ({ asked: Date.now() }));
  return (owner) => {
    const clock = clocks(owner);
    const times = Math.floor((Date.now() - clock.asked) / milliseconds);
    clock.asked += times * milliseconds;
    return times;
  };
}
