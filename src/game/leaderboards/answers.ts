import type { Envelope } from '../application/answers';
import type { Numeric } from '../views/server-values';
import type { BoardName } from './boards';

/** Somebody on a board: a player, a guild, or who has departed. Figures stand under the names of their columns. */
export interface BoardRow {
  /** 0 leads nowhere. */
  uid?: Numeric;
  name?: string;
  /** There, with any value, on the player's own row. */
  self?: unknown;
  /** Of who has departed. */
  alias?: string;
  faction_text?: string;
  level?: Numeric;
  time_played?: Numeric;
  img?: string;
  [column: string]: unknown;
}

/** A page of a board: its rows by place, and the player's own. */
export interface Board extends Envelope {
  [place: number]: BoardRow;
  sort?: string;
  self_rank?: { data?: BoardRow } | null;
  /** The first pages that come with the boards have none of these. */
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
    /** Board and order, then the page, but for the first one of a new order. */
    [path: `get_filter_leaderboard/${string}`]: Board;
  }
}
