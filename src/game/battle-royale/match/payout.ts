import { NARROW, shorten } from '../../application/words/shorten';
import { numberIn } from '../../views/reading';
import type { MatchData } from '../answers';

type Payouts = Exclude<MatchData['xp_payouts'], false | undefined>;

/** What the winner gets, who was out first, and whoever would be out now. A place beyond the table pays as its last. */
export function payoutsFor(payouts: Payouts, place: unknown) {
  const last = Object.values(payouts).at(-1);
  const [least, most, now] = [last, payouts[1], payouts[numberIn(place)] ?? last].map(numberIn) as Numbers;
  return {
    least: shorten(least, NARROW),
    most: shorten(most, NARROW),
    now: shorten(now, NARROW),
    percent: most > least ? Math.floor((100 * (now - least)) / (most - least)) : 0,
  };
}
type Numbers = [least: number, most: number, now: number];
