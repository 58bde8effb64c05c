import type { Page } from '../../../shell';
import { flagIn, isEmpty, isSameId, listOf, numberIn } from '../../../views/server-values';
import { medalOf } from '../../symbols';
import type { FactionRaidLeaderboardPage, FactionRaidRankRow } from './answers';

/** Ranks that are always shown, even if no guild has reached them. */
const PODIUM = [1, 2, 3];

interface Ranked {
  rank: number;
  /** Draws the rank in a smaller font. */
  hasLongRank?: boolean;
  medal: string;
  kills: number;
  f_name?: string;
  f_image_url?: string;
  is_own?: boolean;
  /** The guild isn't ranked until it has killed a boss. */
  is_unranked?: boolean;
}

const rowOf = ({ rank, kills, f_name, f_image_url }: FactionRaidRankRow): Ranked => ({
  rank: numberIn(rank),
  hasLongRank: numberIn(rank) > 99,
  medal: medalOf(rank),
  kills: numberIn(kills),
  f_name,
  f_image_url,
});

const emptyPlaces = (first: number): Ranked[] =>
  PODIUM.filter((rank) => rank >= first).map((rank) => ({ rank, medal: medalOf(rank), kills: 0 }));

/** Returns the first guilds and the player's own, for which the server may send an additional row. */
export function previewOf(rows: FactionRaidRankRow[], own?: unknown): { ranks: Ranked[]; is_empty: boolean } {
  const count = rows.length;
  const hasGuild = own !== undefined;
  const isExtra = ({ is_users_preview_row }: FactionRaidRankRow) => flagIn(is_users_preview_row) ?? false;
  const ownRow = rows.find(isExtra);
  const ranks = rows
    .filter((row) => !isExtra(row) || (numberIn(row.kills) > 0 && numberIn(row.rank) > PODIUM.length))
    .map((row): Ranked => {
      const is_own = isExtra(row) || (hasGuild && isSameId(row.f_id, own));
      return { ...rowOf(row), is_own, is_unranked: is_own && count > 1 && !numberIn(row.kills) };
    });
  const is_empty = count === 0 || (count === 1 && ownRow !== undefined && !numberIn(ownRow.kills));
  // For guild members, `count` includes the additional row, which doesn't take a place.
  return { ranks: [...ranks, ...emptyPlaces(hasGuild ? count : count + 1)], is_empty };
}

/** Reads a page of the leaderboard. */
export function pageOf({ page, rows, has_more_pages }: FactionRaidLeaderboardPage): Page<Ranked> {
  const ranks = listOf(rows).map(rowOf);
  const number = numberIn(page) || 1;
  return {
    rows: number === 1 ? [...ranks, ...emptyPlaces(ranks.length + 1)] : ranks,
    next: flagIn(has_more_pages) && number + 1,
  };
}

export const ownOf = ({ curr_faction_row: own }: FactionRaidLeaderboardPage): Ranked | undefined =>
  isEmpty(own) ? undefined : { ...rowOf(own), is_unranked: !numberIn(own.kills) };
