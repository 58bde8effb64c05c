import { platform } from '../../../platform';
import { ZEPLanguage } from '../../plugins';
import { daysSince } from '../formatting/clock';
import { showCard } from '../navigation/show-card';
import type { Orrin } from '../orrin';
import { player } from './player';

/** Prompts that any screen can trigger. */
export const prompts = {
  /** Asks for a rating the next time the home screen has nothing else to show. */
  promptForRating(this: Orrin): void {
    const { framework } = this;
    if (!framework.isNativeApp() || (player().get('lvl') ?? 0) < 10) return;
    const rated = framework.getInteger('last_rated_ts');
    const asked = framework.getInteger('last_rate_request_ts');
    if (rated !== false && daysSince(rated) < 120) return;
    if (asked !== false && daysSince(asked) < 7) return;
    framework.setFlag('pop_rate_us_modal');
  },

  /** Welcomes a player who was invited by somebody else. It appears only once. */
  displayReferralPrompt(this: Orrin): void {
    const { framework } = this;
    const tag = this.getReferralTag();
    if (!tag) return;
    const orGoogle = framework.currentTarget() === 'android' ? ' or Google' : '';
    const network = `${tag.includes('fb') ? 'Facebook' : 'Play Now'}${orGoogle}`;
    platform.dialogs?.alert(ZEPLanguage.fetch('application.referred').replace('%network%', network));
    framework.deleteItem('referral_tag');
  },

  /** Shows the first strong item with a link to the armoury. It appears only once. */
  renderArmableItemModal(this: Orrin, item: { att?: unknown; def?: unknown }): void {
    const { framework } = this;
    if (!player().shouldDisplayArmingModal(item)) return;
    showCard('new_inventory', item);
    framework.setFlag('arm_modal_displayed');
    framework.setFlag('arm_modal_quest');
  },
};
