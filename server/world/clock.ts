import { createStore } from './index';

// All times are in seconds.
export const MINUTE = 60;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;
export const WEEK = 7 * DAY;
/** The battle pass and the calendar restart every season. */
export const SEASON = 4 * WEEK;

export const now = (): number => Math.floor(Date.now() / 1000);

/** Returns the seconds left in the current period: secondsLeftIn(DAY) counts down to midnight. */
export const secondsLeftIn = (period: number): number => period - (now() % period);

const UNITS = { day: DAY, hour: HOUR, minute: MINUTE };
const relativeTime = new Intl.RelativeTimeFormat('en', { numeric: 'auto' });

/** Formats a time relative to now: "in 6 days", "5 minutes ago". */
export function fromNow(time: number): string {
  const seconds = time - now();
  const fits = ([, size]: [string, number]) => Math.abs(seconds) >= size;
  const [unit, size] = Object.entries(UNITS).find(fits) ?? ['minute', MINUTE];
  return relativeTime.format(Math.round(seconds / size), unit as keyof typeof UNITS);
}

const SHORT_UNITS = { d: DAY, h: HOUR, m: MINUTE };

/** Formats how long ago a time was: "5m". */
export function age(time: number): string {
  const seconds = now() - time;
  const [unit, size] = Object.entries(SHORT_UNITS).find(([, size]) => seconds >= size) ?? ['s', 1];
  return `${Math.max(1, Math.floor(seconds / size))}${unit}`;
}

/** Number of the current day, counted from 1970. */
export const today = (): number => Math.floor(now() / DAY);
export const thisWeek = (): number => Math.floor(now() / WEEK);

/**
 * Stores state like `createStore`, but creates it anew in each period. `make` also gets the previous state:
 *
 *   const actions = createPeriodStore(WEEK, (_player: Player) => ({ attacks: 0 }));
 */
export function createPeriodStore<Owner extends object, State>(
  period: number,
  make: (owner: Owner, last?: State) => State,
): (owner: Owner) => State {
  const current = () => Math.floor(now() / period);
  const entries = createStore((owner: Owner) => ({ made: current(), state: make(owner) }));
  return (owner) => {
    const entry = entries(owner);
    if (entry.made !== current()) Object.assign(entry, { made: current(), state: make(owner, entry.state) });
    return entry.state;
  };
}

type Lasting = { since: number };

/**
 * Returns a function that counts the periods since its last call, or since the player or world was created. The
 * server has no timers: what neighbours do in the meantime is caught up at the next request.
 *
 *   const raids = periodCounter(HOUR);
 *   for (let i = raids(player); i > 0; i--) rob(player);
 */
export function periodCounter(period: number): (owner: Lasting) => number {
  const clocks = createStore(({ since }: Lasting) => ({ asked: since }));
  return (owner) => {
    const clock = clocks(owner);
    const times = Math.floor((now() - clock.asked) / period);
    clock.asked += times * period;
    return times;
  };
}
