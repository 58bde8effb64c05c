import type { Orrin } from './index';

/** The exchange that an answer with `network_updates` starts. */
export const networkUpdates = {
  doNetworkUpdates(this: Orrin): Promise<void> {
    throw new Error('not built');
  },
};
