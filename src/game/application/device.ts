/*
 * Groups methods that are typed to run on an `Orrin`, so TypeScript rejects a call on an unrelated
 * object. Calling one throws; the signatures still tell callers what to handle, such as `false`
 * instead of a time zone.
 */
import type { LocalTimezone } from '../../framework/start';
import type { Orrin } from './index';

/** What the device allows, and what is kept of its clock. */
export const device = {
  isSmallScreen(this: Orrin): boolean {
    throw new Error('not built');
  },

  shouldDisableAnimations(this: Orrin): boolean {
    throw new Error('not built');
  },

  setStartupLocalTime(this: Orrin): void {
    throw new Error('not built');
  },

  setStartupLocalTimezone(this: Orrin): void {
    throw new Error('not built');
  },

  getStartupLocalTimezone(this: Orrin): LocalTimezone | false {
    throw new Error('not built');
  },

  prefetchCDNImages(this: Orrin, ...groups: string[]): void {
    throw new Error('not built');
  },
};
