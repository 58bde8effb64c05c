import type { Gain } from '../../../shell';
import { numberIn } from '../../../views/server-values';
import type { ArenaHeader, GuildWarHeader } from '../../answers';

export type HeaderRecord = ArenaHeader & GuildWarHeader;

/** Fields whose changes are shown over their boxes, with the last part of the box's id: "wars_header_hp". */
const BOXES = {
  health: 'hp',
  stamina: 'st',
  score: 'score',
  kills: 'kills',
  offer_points: 'fp',
  war_points: 'wp',
  tokens: 'token',
} as const;

/** Returns how much each value has risen or fallen. Values that weren't known before are left out. */
export function gainsIn(before: HeaderRecord, after: HeaderRecord): Gain[] {
  const names = Object.keys(BOXES) as (keyof typeof BOXES)[];
  return names
    .filter((name) => before[name] !== undefined && after[name] !== undefined)
    .map((name) => ({
      key: BOXES[name],
      change: Math.trunc(numberIn(after[name])) - Math.trunc(numberIn(before[name])),
    }))
    .filter(({ change }) => change !== 0);
}
