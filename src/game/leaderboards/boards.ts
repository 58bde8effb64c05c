import type { Texts } from '../../framework/names';
import { numberIn } from '../views/server-values';
import type { Board, BoardRow } from './answers';

export interface Column {
  column: string;
  title: Texts['leaderboard'];
  /** Sort order that a tap on the column's heading requests. */
  sort?: string;
}

/** Columns of the boards that list players, by category. The key of the category "overall" is empty. */
const PLAYER_COLUMNS = {
  '': [
    { column: 'lvl', title: 'level', sort: 'level' },
    { column: 'g_pts', title: 'gamer_points', sort: 'gamer_points' },
    { column: 'a_qty', title: 'achievements', sort: 'num_achievements' },
    { column: 'cash', title: 'bank', sort: 'bank_balance' },
  ],
  battle: [
    { column: 'b_kills', title: 'battle_kills', sort: 'battle_kills' },
    { column: 'b_wins', title: 'battle_wins', sort: 'battle_wins' },
    { column: 'p_max_dmg', title: 'battle_attack', sort: 'hardest_punch' },
  ],
  bounty: [
    { column: 'hl_kills', title: 'kills', sort: 'hitlist_kills' },
    { column: 'hl_wins', title: 'wins', sort: 'hitlist_wins' },
    { column: 'hl_max', title: 'max_won', sort: 'hitlist_max_cash' },
    { column: 'hl_max_placed', title: 'max_listed', sort: 'hitlist_max_placed' },
  ],
  quest: [
    { column: 'q_qty', title: 'quests', sort: 'quests_completed' },
    { column: 'q_helped', title: 'quests_assisted', sort: 'quests_helped' },
  ],
  boss: [
    { column: 'bs_kills', title: 'boss_kills', sort: 'boss_kills' },
    { column: 'bs_help', title: 'boss_help', sort: 'boss_help' },
  ],
  challenge: [
    { column: 'mg_wins', title: 'challenge_wins', sort: 'challenge_wins' },
    { column: 'mg_help', title: 'challenge_help', sort: 'challenge_help' },
  ],
} satisfies Record<string, Column[]>;

const GUILD_COLUMNS: Column[] = [
  { column: 'div', title: 'division' },
  { column: 'pts', title: 'points' },
];
const MEMORIAL_COLUMNS: Column[] = [
  { column: 'level', title: 'level' },
  { column: 'time_played', title: 'time' },
];

/** Columns of each board and category. A board opens with its first category. */
const BOARDS = {
  friends: PLAYER_COLUMNS,
  world: PLAYER_COLUMNS,
  faction: { current: GUILD_COLUMNS, last: GUILD_COLUMNS, all: GUILD_COLUMNS },
  memorial: { all: MEMORIAL_COLUMNS },
} satisfies Record<string, Record<string, Column[]>>;

export type BoardKey = keyof typeof BOARDS;
type NameOf<B extends BoardKey> = keyof (typeof BOARDS)[B] extends infer C extends string
  ? C extends ''
    ? B
    : `${B}_${C}`
  : never;
/** Field of `get_leaderboard/` with the first page of a board and category, such as "world" or "world_battle". */
export type BoardName = { [B in BoardKey]: NameOf<B> }[BoardKey];

/** Names of the categories in the filter. */
export const FILTERS: Partial<Record<string, Texts['filter_leaderboard']>> = {
  '': 'overall',
  battle: 'battle',
  bounty: 'bounty',
  quest: 'quest',
  boss: 'boss',
  challenge: 'challenge',
  current: 'curr_season',
  last: 'last_season',
  all: 'all_time',
};

export const BOARD_KEYS = Object.keys(BOARDS) as BoardKey[];
export const categoriesOf = (board: BoardKey): string[] => Object.keys(BOARDS[board]);
export const columnsOf = (board: BoardKey, category: string): Column[] =>
  (BOARDS[board] as Record<string, Column[]>)[category] ?? [];
export const boardNameOf = (board: BoardKey, category: string): BoardName =>
  (category ? `${board}_${category}` : board) as BoardName;

export const pageIn = ({ page }: Board): number => numberIn(page) || 1;

/** Returns the rows in order. The answer for a single board also contains other records, such as the player's. */
export function rowsIn(board: Board | null | undefined): BoardRow[] {
  const isRow = ([key, row]: [string, unknown]) => {
    if (typeof row !== 'object' || row === null || key === 'user') return false;
    return board?.count === undefined ? /^\d+$/.test(key) : 'name' in row;
  };
  return Object.entries(board ?? {})
    .filter(isRow)
    .map(([, row]) => row);
}
