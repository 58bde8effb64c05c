import { ZEPImageManager } from '../../../plugins';
import { listOf } from '../../../views/reading';
import type { Ranked } from '../../answers';

const RIBBONS = ['rank_ribbon_1', 'rank_ribbon_2', 'rank_ribbon_3'] as const;

/** The first three places have a ribbon in place of their number. */
export function ribbonOf(rank: number): string | undefined {
  const ribbon = RIBBONS[rank - 1];
  return ribbon && ZEPImageManager.getImagePath(ribbon);
}

/** For `{{> wars_leaderboard_item_template}}`, best first. */
export const rowsOf = (groups: Ranked[] | undefined): (Ranked & { src?: string })[] =>
  listOf(groups).map((row, index) => ({ ...row, src: ribbonOf(index + 1) }));
