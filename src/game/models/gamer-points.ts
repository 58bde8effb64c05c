import { OrrinMobile, player } from '../application';
import { numberIn, percentOf } from '../views/server-values';

/** Ways to earn gamer points. Each has a daily limit. */
const SOURCES = ['boss', 'battle', 'quest', 'help'] as const;
export type PointSource = (typeof SOURCES)[number];

export interface Points {
  earned: number;
  max: number;
  percent: number;
  done: boolean;
}

/** Returns today's gamer points for each source and in total. */
export function gamerPoints(): Record<PointSource | 'total', Points> {
  const limits = OrrinMobile.framework.config('gp_settings') || {};
  const kinds = SOURCES.map((kind) => [kind, points(player().get(`gp_${kind}`), limits[`${kind}_max`])] as const);
  const sum = (field: 'earned' | 'max') => kinds.reduce((total, [, { [field]: count }]) => total + count, 0);
  return { ...Object.fromEntries(kinds), total: points(sum('earned'), sum('max')) } as ReturnType<typeof gamerPoints>;
}

function points(earned: unknown, limit: unknown): Points {
  const max = numberIn(limit);
  return { earned: numberIn(earned), max, percent: percentOf(earned, max), done: max > 0 && numberIn(earned) >= max };
}
