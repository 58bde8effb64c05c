import { ZEPImageManager } from '../../../plugins';
import { listOf } from '../../../views/server-values';
import type { Ranked } from '../../answers';

const RIBBONS = ['rank_ribbon_1', 'rank_ribbon_2', 'rank_ribbon_3'] as const;

/** Returns the picture that replaces the number of the first three places. */
export function ribbonOf(rank: number): string | undefined {
  const ribbon = RIBBONS[rank - 1];
  return ribbon && ZEPImageManager.getImagePath(ribbon);
}

/** Adds the ribbons to rows for `{{> wars_leaderboard_item_template}}`, which must be sorted by rank. */
export const leaderboardRowsOf = (groups: Ranked[] | undefined): (Ranked & { src?: string })[] =>
  listOf(groups).map((row, index) => ({ ...row, src: ribbonOf(index + 1) }));
