import { daysSince } from './clock';
import type { Orrin } from './index';

/** Prompts that any screen may raise. */
export const prompts = {
  /** The home screen asks, the next time it has nothing else to show. */
  promptForRating(this: Orrin): void {
    const { framework } = this;
    const user = framework.fetchObject('user');
    if (!framework.isNativeApp() || !user || (user.get('lvl') ?? 0) < 10) return;
    const rated = framework.getInteger('last_rated_ts');
    const asked = framework.getInteger('last_rate_request_ts');
    if (rated !== false && daysSince(rated) < 120) return;
    if (asked !== false && daysSince(asked) < 7) return;
    framework.setFlag('pop_rate_us_modal');
  },

  displayReferralPrompt(this: Orrin): void {
    throw new Error('not built');
  },

  renderArmableItemModal(this: Orrin, item: { att?: unknown; def?: unknown }): void {
    throw new Error('not built');
  },
};
