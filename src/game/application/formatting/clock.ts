import { numberIn } from '../../views/server-values';

/** Returns the current time in whole seconds since 1970, as the game and its server store times. */
export const now = (): number => Math.floor(Date.now() / 1000);

/**
 * Converts the seconds of an answer to the time when they are over. Store this time, so that a countdown continues
 * correctly when its screen is drawn again.
 */
export const secondsFromNow = (seconds: number | string): number => now() + numberIn(seconds);

/** Returns the next midnight by the clock of the device. */
export function nextMidnight(): number {
  const today = new Date();
  return new Date(today.getFullYear(), today.getMonth(), today.getDate() + 1).getTime() / 1000;
}

export const daysSince = (time: number): number => Math.floor((now() - time) / 86400);
