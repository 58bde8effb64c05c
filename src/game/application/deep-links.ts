import type { Orrin } from './index';

/** Links that open the game, followed once the home screen is up. */
export const deepLinks = {
  setOpenUrlHandler(this: Orrin): void {
    throw new Error('not built');
  },

  checkDeepLink(this: Orrin): void {
    throw new Error('not built');
  },

  deepLinkExists(this: Orrin): boolean {
    throw new Error('not built');
  },

  followDeepLink(this: Orrin): void {
    throw new Error('not built');
  },
};
