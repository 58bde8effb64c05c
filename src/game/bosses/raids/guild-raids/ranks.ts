import { listOf } from '../../../application/list-of';
import { numberIn } from '../../../shell';
import type { FactionRaidLeaderboardPage, FactionRaidRankRow } from './answers';

const MEDALS = ['', 'gold', 'silver', 'bronze'];
/** Places that are shown even when nobody has taken them. */
const PODIUM = 3;

export interface Ranked {
  rank: number;
  medal: string;
  kills: number;
  f_name?: string;
  f_image_url?: string;
  is_own?: boolean;
  /** It has to kill one first. */
  is_unranked?: boolean;
}

const rowOf = ({ rank, kills, f_name, f_image_url }: FactionRaidRankRow): Ranked => ({
  rank: numberIn(rank),
  medal: MEDALS[numberIn(rank)] ?? '',
  kills: numberIn(kills),
  f_name,
  f_image_url,
});

const emptyPlaces = (count: number, first: number): Ranked[] =>
  Array.from({ length: Math.max(0, count) }, (_, index) => {
    const rank = first + index;
    return { rank, medal: MEDALS[rank] ?? '', kills: 0 };
  });

/** The best guilds and the player's own, which the server lists once more if it isn't among them. */
export function previewOf(rows: FactionRaidRankRow[], own?: unknown): { ranks: Ranked[]; is_empty: boolean } {
  const count = rows.length;
  const hasGuild = own !== undefined;
  const isExtra = ({ is_users_preview_row }: FactionRaidRankRow) => Boolean(is_users_preview_row);
  const lonely = rows.find(isExtra);
  const ranks = rows
    .filter((row) => !isExtra(row) || (numberIn(row.kills) > 0 && numberIn(row.rank) > PODIUM))
    .map((row): Ranked => {
      const is_own = isExtra(row) || (hasGuild && String(row.f_id) === String(own));
      return { ...rowOf(row), is_own, is_unranked: is_own && count > 1 && !numberIn(row.kills) };
    });
  const fillers =
    count > PODIUM ? [] : emptyPlaces(PODIUM - count + Number(hasGuild), hasGuild ? count || 1 : count + 1);
  const is_empty = count === 0 || (count === 1 && lonely !== undefined && !numberIn(lonely.kills));
  return { ranks: [...ranks, ...fillers], is_empty };
}

/** A page of all guilds. */
export function pageOf({ page, rows, has_more_pages, curr_faction_row }: FactionRaidLeaderboardPage) {
  const ranks = listOf(rows).map(rowOf);
  const number = numberIn(page) || 1;
  const fillers = number === 1 ? emptyPlaces(PODIUM - ranks.length, ranks.length + 1) : [];
  return {
    ranks: [...ranks, ...fillers],
    next: has_more_pages && number + 1,
    own: curr_faction_row && { ...rowOf(curr_faction_row), is_unranked: !numberIn(curr_faction_row.kills) },
  };
}
