import { platform } from '../../../platform';
import { ZEPLanguage } from '../../plugins';
import { daysSince } from '../formatting/clock';
import { showCard } from '../navigation/show-card';
import type { Orrin } from '../orrin';
import { player } from './player';

/** Prompts that any screen may raise. */
export const prompts = {
  /** The home screen asks, the next time it has nothing else to show. */
  promptForRating(this: Orrin): void {
    const { framework } = this;
    if (!framework.isNativeApp() || (player().get('lvl') ?? 0) < 10) return;
    const rated = framework.getInteger('last_rated_ts');
    const asked = framework.getInteger('last_rate_request_ts');
    if (rated !== false && daysSince(rated) < 120) return;
    if (asked !== false && daysSince(asked) < 7) return;
    framework.setFlag('pop_rate_us_modal');
  },

  /** Once, for a player whom somebody else has brought. */
  displayReferralPrompt(this: Orrin): void {
    const { framework } = this;
    const tag = this.getReferralTag();
    if (!tag) return;
    const orGoogle = framework.currentTarget() === 'android' ? ' or Google' : '';
    const network = `${tag.includes('fb') ? 'Facebook' : 'Play Now'}${orGoogle}`;
    platform.dialogs?.alert(ZEPLanguage.fetch('application.referred').replace('%network%', network));
    framework.deleteItem('referral_tag');
  },

  /** Once, for the first item that is worth a way to the armoury. */
  renderArmableItemModal(this: Orrin, item: { att?: unknown; def?: unknown }): void {
    const { framework } = this;
    if (!player().shouldDisplayArmingModal(item)) return;
    showCard('new_inventory', item);
    framework.setFlag('arm_modal_displayed');
    framework.setFlag('arm_modal_quest');
  },
};
