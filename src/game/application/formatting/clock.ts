import { numberIn } from '../../views/server-values';

/** Whole seconds since 1970, the form in which the game and its server keep times. */
export const now = (): number => Math.floor(Date.now() / 1000);

/**
 * The moment when the time is up that an answer gives in seconds. Keep this, not the seconds: a screen that is drawn
 * again then counts on.
 */
export const secondsFromNow = (seconds: number | string): number => now() + numberIn(seconds);

/** When the player's day ends, by the clock of the device. */
export function nextMidnight(): number {
  const today = new Date();
  return new Date(today.getFullYear(), today.getMonth(), today.getDate() + 1).getTime() / 1000;
}

export const daysSince = (time: number): number => Math.floor((now() - time) / 86400);
