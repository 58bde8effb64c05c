import { OrrinMobile, player } from '../application';
import { now } from '../application/formatting/clock';
import type { Board } from './answers';
import { pageIn } from './boards';

/** Seconds for which a page is read from the device instead of the server. */
const CACHE_SECONDS = 1200;

interface CachedPage extends Board {
  expire_ts: number;
  /** Id of the player. Another player on the same device has other friends. */
  seen_by: string;
}

const buildCacheKey = (board: string, sort: string, page: number): string =>
  [board, sort, page, 'leaderboard'].join('_');
const ownId = (): string => `${player().get('user_id')}`;

export function readCachedPage(board: string, sort: string, page: number): Board | undefined {
  const kept = OrrinMobile.framework.getObject(buildCacheKey(board, sort, page)) as CachedPage | false;
  return kept && kept.expire_ts >= now() && kept.seen_by === ownId() ? kept : undefined;
}

/** Stores a page on the device. Looking at it again extends its lifetime. */
export function cachePage({ user: _, ...page }: Board): void {
  const { board = '', sort = '' } = page;
  const kept = { ...page, expire_ts: now() + CACHE_SECONDS, seen_by: ownId() };
  OrrinMobile.framework.writeObject(buildCacheKey(board, sort, pageIn(page)), kept);
}
