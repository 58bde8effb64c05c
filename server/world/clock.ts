import { keep } from './index';

// All times are in seconds.
export const MINUTE = 60;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;
export const WEEK = 7 * DAY;
/** The battle pass and the calendar begin anew with each. */
export const SEASON = 4 * WEEK;

export const now = (): number => Math.floor(Date.now() / 1000);

/** How long until a time that comes round again and again. */
export const until = (period: number): number => period - (now() % period);

const UNITS = { day: DAY, hour: HOUR, minute: MINUTE };
const words = new Intl.RelativeTimeFormat('en', { numeric: 'auto' });

/** "in 6 days", "5 minutes ago" */
export function fromNow(time: number): string {
  const seconds = time - now();
  const fits = ([, size]: [string, number]) => Math.abs(seconds) >= size;
  const [unit, size] = Object.entries(UNITS).find(fits) ?? ['minute', MINUTE];
  return words.format(Math.round(seconds / size), unit as keyof typeof UNITS);
}

const LETTERS = { d: DAY, h: HOUR, m: MINUTE };

/** "5m" */
export function age(time: number): string {
  const seconds = now() - time;
  const [unit, size] = Object.entries(LETTERS).find(([, size]) => seconds >= size) ?? ['s', 1];
  return `${Math.max(1, Math.floor(seconds / size))}${unit}`;
}

/** All days since 1970 have a number, and so have all weeks. */
export const today = (): number => Math.floor(now() / DAY);
export const thisWeek = (): number => Math.floor(now() / WEEK);

/**
 * State that begins anew with each period. Who makes it learns what it was before:
 *
 *   const deeds = keepFor(WEEK, (_player: Player) => ({ attacks: 0 }));
 */
export function keepFor<Owner extends object, State>(
  period: number,
  make: (owner: Owner, last?: State) => State,
): (owner: Owner) => State {
  const current = () => Math.floor(now() / period);
  const books = keep((owner: Owner) => ({ made: current(), state: make(owner) }));
  return (owner) => {
    const book = books(owner);
    if (book.made !== current()) Object.assign(book, { made: current(), state: make(owner, book.state) });
    return book.state;
  };
}

type Lasting = { since: number };

/**
 * How often something has come due since it was last asked, at first since the player or the world began. Nothing
 * runs by itself here: what neighbours do in the meantime happens when somebody looks.
 *
 *   const raids = every(HOUR);
 *   for (let i = raids(player); i > 0; i--) rob(player);
 */
export function every(period: number): (owner: Lasting) => number {
  const clocks = keep(({ since }: Lasting) => ({ asked: since }));
  return (owner) => {
    const clock = clocks(owner);
    const times = Math.floor((now() - clock.asked) / period);
    clock.asked += times * period;
    return times;
  };
}
