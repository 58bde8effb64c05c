import type { Envelope } from '../application/answers';
import type { Numeric } from '../views/server-values';
import type { BoardName } from './boards';

/** A row of a leaderboard: a player, a guild or a player in the memorial. The other fields are the values of the columns. */
export interface BoardRow {
  /** Id of the player or guild. 0 means that there is no profile to open. */
  uid?: Numeric;
  name?: string;
  /** Marks the player's own row, with any value except a no. */
  self?: unknown;
  /** Name of a player in the memorial. */
  alias?: string;
  faction_text?: string;
  level?: Numeric;
  time_played?: Numeric;
  img?: string;
  [column: string]: unknown;
}

/** A page of a leaderboard. The rows have numbers as keys; `self_rank` is the player's own row. */
export interface Board extends Envelope {
  [place: number]: BoardRow;
  sort?: string;
  self_rank?: { data?: BoardRow } | null;
  /** The three fields below are missing in the first pages that `get_leaderboard/` returns. */
  count?: Numeric;
  page?: Numeric;
  board?: string;
}

export interface BoardsAnswer extends Envelope, Partial<Record<BoardName, Board | null>> {
  memorial_img?: string;
}

declare module '../../framework/names' {
  interface Answers {
    'get_leaderboard/': BoardsAnswer;
    /** The variable part is the board, the sort order and the page: "world/level/2". The first request of an order has no page. */
    [path: `get_filter_leaderboard/${string}`]: Board;
  }
}
