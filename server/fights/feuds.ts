// Who has fought with the player, and who is kept away.
import { createStore } from '../world';
import { DAY, now, WEEK } from '../world/clock';
import type { Player } from '../world/player';
import { whenVeteran } from '../world/veterans';

// All times are in seconds since 1970.
export interface Feud {
  won: number;
  lost: number;
  /** When they fought last. */
  last: number;
  /** When they came to the player last. */
  came: number;
  /** The player has folded their history away. */
  folded: boolean;
  /** Since when each counter attack waits. */
  counters: number[];
  /** What it has cost. */
  trap?: number;
  /** Until when neither may attack the other. */
  shunned: number;
}

const feuds = createStore((_player: Player) => new Map<Player, Feud>());

export function feudWith(player: Player, rival: Player): Feud {
  const known = feuds(player);
  const feud = known.get(rival) ?? { won: 0, lost: 0, last: 0, came: 0, folded: false, counters: [], shunned: 0 };
  known.set(rival, feud);
  return feud;
}

/** All that fit, the latest fight first, also of those within one second. */
export const feudsOf = (player: Player, fits: (feud: Feud) => unknown): [rival: Player, feud: Feud][] =>
  [...feuds(player)]
    .reverse()
    .filter(([, feud]) => fits(feud))
    .sort(([, one], [, other]) => other.last - one.last);

export const haveFought = ({ won, lost }: Feud): boolean => won + lost > 0;
export const cameLately = ({ came }: Feud): boolean => came > now() - DAY;

export function remember(player: Player, rival: Player, won: boolean): void {
  const feud = feudWith(player, rival);
  feud[won ? 'won' : 'lost'] += 1;
  feud.last = now();
}

export const isShunned = ({ shunned }: Feud): boolean => shunned > now();
const shuns = (player: Player, rival: Player): boolean => {
  const feud = feuds(player).get(rival);
  return feud !== undefined && isShunned(feud);
};

/** One of the two has blacklisted the other, which keeps both away. */
export const areApart = (one: Player, other: Player): boolean => shuns(one, other) || shuns(other, one);

/** What waits for them would wait in vain, so it goes. */
export function shun(player: Player, rival: Player): void {
  Object.assign(feudWith(player, rival), { shunned: now() + WEEK, counters: [], trap: undefined });
}

whenVeteran((player, { strangers }) => {
  for (const rival of strangers) {
    for (let fights = 0; fights < 130; fights++) remember(player, rival, fights % 3 > 0);
    feudWith(player, rival).came = now();
  }
});
