import { formatShort, NARROW_LIMIT } from '../../application/formatting/number-formats';
import { numberIn } from '../../views/server-values';
import type { MatchData } from '../answers';

type Payouts = Exclude<MatchData['xp_payouts'], false | undefined>;

/** Formats the payouts for the last, first and current place. Places beyond the table earn as much as its last one. */
export function payoutsFor(payouts: Payouts, place: unknown) {
  const last = Object.values(payouts).at(-1);
  const [least, most, now] = [last, payouts[1], payouts[numberIn(place)] ?? last].map(numberIn) as Numbers;
  return {
    least: formatShort(least, NARROW_LIMIT),
    most: formatShort(most, NARROW_LIMIT),
    now: formatShort(now, NARROW_LIMIT),
    percent: most > least ? Math.floor((100 * (now - least)) / (most - least)) : 0,
  };
}
type Numbers = [least: number, most: number, now: number];
