import type { Orrin } from './index';

/** The full-page loading panel. */
export const loadingPanel = {
  setLoadFunctions(this: Orrin): void {
    throw new Error('not built');
  },

  triggerLoadingFn(this: Orrin, text?: string, detail?: string, autoHide?: number): void {
    throw new Error('not built');
  },

  triggerLoadedFn(this: Orrin): void {
    throw new Error('not built');
  },
};
