import { platform } from '../../../platform';
import type { Orrin } from '../index';
import { showCard } from './show-card';

/** The device's back button. */
export const backButton = {
  bindSoftKeys(this: Orrin): void {
    platform.backButton?.onPress(() => this.catchBackButton());
  },

  catchBackButton(this: Orrin): void {
    const { framework } = this;
    const user = framework.fetchObject('user');
    const contexts = framework.fetchObject('context');
    if (!user || !contexts || user.isInFtue()) return;
    const card = framework.fetchView('inline_card') || undefined;
    if (contexts.current_soft_context) this.revertContext();
    else if (card?.el.isConnected) card.dismissCard();
    else if (contexts.isCurrentContext('home_view')) showCard(framework, 'confirm_app_exit');
    else this.revertContext();
  },
};
