import { randomBytes } from 'node:crypto';
import type { RaidParty, Tier } from '../../../src/game/bosses/record';
import type { Player } from '../../world/player';
import type { Battle } from '../battles';

/** Highest level of the low tier, and lowest level of the high tier. */
const LOW = 15;
const HIGH = 30;
export const PLACES_PER_TIER = 10;
const TABLE: Record<Tier, { level: number; num: number }> = {
  low: { level: LOW, num: PLACES_PER_TIER },
  mid: { level: LOW + 1, num: PLACES_PER_TIER },
  high: { level: HIGH, num: PLACES_PER_TIER },
};
/** Players of both social networks have the same tiers. */
export const TIERS: RaidParty['info_tiers'] = { facebook: TABLE, myspace: TABLE };

export const isTier = (name: string): name is Tier => Object.hasOwn(TABLE, name);

export const newInvite = (): string => randomBytes(5).toString('hex');
export const newInvites = (): Record<Tier, string> => ({ low: newInvite(), mid: newInvite(), high: newInvite() });

export function tierOf({ level }: Player): Tier {
  if (level <= LOW) return 'low';
  return level < HIGH ? 'mid' : 'high';
}

/** Counts a raid's fighters in each tier. */
export function takenPlaces({ fighters }: Battle): Record<Tier, number> {
  const taken = { low: 0, mid: 0, high: 0 };
  for (const fighter of fighters.keys()) taken[tierOf(fighter)] += 1;
  return taken;
}
