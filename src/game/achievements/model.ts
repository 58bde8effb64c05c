import type { FilterItem } from '../shell/filters/filter-view';
import { isTruthy, listOf, numberIn } from '../views/server-values';
import type { AchievementsAnswer, AchievementTile } from './answers';

interface TileGroup {
  name: string;
  tiles: AchievementTile[];
  count: number;
  total: number;
}

/** An answer in the form that the achievements page and the trophy case share. */
export interface Achievements {
  categories: FilterItem[];
  /** Key of the current category. */
  current?: string;
  groups: TileGroup[];
  /** Achievements that can no longer be earned, in groups. */
  feats: AchievementTile[][];
}

export function parseAchievementData({ filter, data, feats }: AchievementsAnswer): Achievements {
  const filters = listOf(filter?.filters);
  const isCurrent = ({ current }: (typeof filters)[number]) => isTruthy(current);
  const current = filters.find(isCurrent);
  return {
    categories: filters.map((category) => ({
      key: category.type,
      name: category.title,
      ...(category === current && { default: true }),
    })),
    current: current && `${current.type}`,
    groups: listOf(data).map(({ name, count, total, a_data }) => ({
      name,
      tiles: listOf(a_data),
      count: numberIn(count),
      total: numberIn(total),
    })),
    feats: listOf(feats).map((tiles) => listOf(tiles)),
  };
}

export const isEarned = ({ earn }: AchievementTile): boolean => isTruthy(earn);
