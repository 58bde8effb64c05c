/*
 * Each method here throws an Error with the text 'not built', whatever its arguments, so callers
 * get neither a link nor a tag back.
 */
import type { Orrin } from './index';

/** Links that bring other players. */
export const shareLinks = {
  getGameShareUrl(this: Orrin, path: string, params?: Record<string, string | number>): string {
    throw new Error('not built');
  },

  getReferralUrl(this: Orrin): string {
    throw new Error('not built');
  },

  setReferralTag(this: Orrin, tag: string): void {
    throw new Error('not built');
  },

  getReferralTag(this: Orrin): string | false {
    throw new Error('not built');
  },
};
