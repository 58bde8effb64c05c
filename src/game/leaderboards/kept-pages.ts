import { OrrinMobile, player } from '../application';
import { now } from '../application/formatting/clock';
import type { Board } from './answers';
import { pageIn } from './boards';

/** Seconds for which a page isn't asked for again. */
const FRESH = 1200;

interface KeptPage extends Board {
  expire_ts: number;
  /** Whose friends and place they are: another player may sign in on this device. */
  seen_by: string;
}

const buildCacheKey = (board: string, sort: string, page: number): string =>
  [board, sort, page, 'leaderboard'].join('_');
const me = (): string => `${player().get('user_id')}`;

export function keptPage(board: string, sort: string, page: number): Board | undefined {
  const kept = OrrinMobile.framework.getObject(buildCacheKey(board, sort, page)) as KeptPage | false;
  return kept && kept.expire_ts >= now() && kept.seen_by === me() ? kept : undefined;
}

/** Each look at a page keeps it for longer. */
export function keepPage({ user: _, ...page }: Board): void {
  const { board = '', sort = '' } = page;
  const kept = { ...page, expire_ts: now() + FRESH, seen_by: me() };
  OrrinMobile.framework.writeObject(buildCacheKey(board, sort, pageIn(page)), kept);
}
