// What the server remembers of each player's rivals: fights, defences and the blacklist.
import { createStore } from '../world';
import { DAY, now, WEEK } from '../world/clock';
import type { Player } from '../world/player';
import { whenVeteran } from '../world/veterans';

// All times are in seconds since 1970.
export interface Feud {
  won: number;
  lost: number;
  /** Time of the latest fight. */
  lastFight: number;
  /** Time of the rival's latest attack on the player. */
  lastAttack: number;
  /** Whether the player has folded this rival's history. */
  isFolded: boolean;
  /** Times at which the waiting counter attacks were set. */
  counters: number[];
  /** Price of the waiting trap, if there is one. */
  trap?: number;
  /** End of the blacklisting, during which neither can attack the other. */
  blacklistedUntil: number;
}

const feuds = createStore((_player: Player) => new Map<Player, Feud>());

export function feudWith(player: Player, rival: Player): Feud {
  const known = feuds(player);
  const feud = known.get(rival) ?? {
    won: 0,
    lost: 0,
    lastFight: 0,
    lastAttack: 0,
    isFolded: false,
    counters: [],
    blacklistedUntil: 0,
  };
  known.set(rival, feud);
  return feud;
}

/** Returns the rivals for whom `fits` is true, latest fight first. `reverse` keeps this order within a second. */
export const feudsOf = (player: Player, fits: (feud: Feud) => unknown): [rival: Player, feud: Feud][] =>
  [...feuds(player)]
    .reverse()
    .filter(([, feud]) => fits(feud))
    .sort(([, one], [, other]) => other.lastFight - one.lastFight);

export const haveFought = ({ won, lost }: Feud): boolean => won + lost > 0;
export const attackedToday = ({ lastAttack }: Feud): boolean => lastAttack > now() - DAY;

export function recordFight(player: Player, rival: Player, won: boolean): void {
  const feud = feudWith(player, rival);
  feud[won ? 'won' : 'lost'] += 1;
  feud.lastFight = now();
}

export const isBlacklisted = ({ blacklistedUntil }: Feud): boolean => blacklistedUntil > now();
const hasBlacklisted = (player: Player, rival: Player): boolean => {
  const feud = feuds(player).get(rival);
  return feud !== undefined && isBlacklisted(feud);
};

/** Whether one of the two has blacklisted the other. Then neither can attack. */
export const areSeparated = (one: Player, other: Player): boolean =>
  hasBlacklisted(one, other) || hasBlacklisted(other, one);

/** Blacklists a rival. The defences against them are removed, since they can't attack any more. */
export function blacklistRival(player: Player, rival: Player): void {
  Object.assign(feudWith(player, rival), { blacklistedUntil: now() + WEEK, counters: [], trap: undefined });
}

whenVeteran((player, { strangers }) => {
  for (const rival of strangers) {
    for (let fights = 0; fights < 130; fights++) recordFight(player, rival, fights % 3 > 0);
    feudWith(player, rival).lastAttack = now();
  }
});
