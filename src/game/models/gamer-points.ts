import { OrrinMobile, player } from '../application';
import { numberIn, percentOf } from '../views/server-values';

/** What brings points, up to so many a day each. */
const KINDS = ['boss', 'battle', 'quest', 'help'] as const;
export type PointKind = (typeof KINDS)[number];

export interface Points {
  earned: number;
  max: number;
  percent: number;
  done: boolean;
}

/** Of today, by kind and in all. */
export function gamerPoints(): Record<PointKind | 'total', Points> {
  const most = OrrinMobile.framework.config('gp_settings') || {};
  const kinds = KINDS.map((kind) => [kind, points(player().get(`gp_${kind}`), most[`${kind}_max`])] as const);
  const sum = (field: 'earned' | 'max') => kinds.reduce((total, [, { [field]: count }]) => total + count, 0);
  return { ...Object.fromEntries(kinds), total: points(sum('earned'), sum('max')) } as ReturnType<typeof gamerPoints>;
}

function points(earned: unknown, most: unknown): Points {
  const max = numberIn(most);
  return { earned: numberIn(earned), max, percent: percentOf(earned, max), done: max > 0 && numberIn(earned) >= max };
}
