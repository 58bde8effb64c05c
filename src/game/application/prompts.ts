import type { Orrin } from './index';

/** Prompts that any screen may raise. */
export const prompts = {
  promptForRating(this: Orrin): void {
    throw new Error('not built');
  },

  displayReferralPrompt(this: Orrin): void {
    throw new Error('not built');
  },

  renderArmableItemModal(this: Orrin, item: { att?: unknown; def?: unknown }): void {
    throw new Error('not built');
  },
};
