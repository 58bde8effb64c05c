import { platform } from '../../../platform';
import type { Orrin } from '../index';
import { player } from '../session/player';
import { closeCard } from './opening';
import { showCard } from './show-card';

/** Parts of a screen. Panels and lists lie above cards. */
const BELOW_CARDS = ['boss_chooser_view', 'boss_layout_view'];

/** The device's back button. */
export const backButton = {
  bindSoftKeys(this: Orrin): void {
    platform.backButton?.onPress(() => this.catchBackButton());
  },

  catchBackButton(this: Orrin): void {
    const { framework } = this;
    const systemCard = framework.fetchView('card') || undefined;
    if (systemCard?.goBack()) return;
    const contexts = framework.fetchObject('context');
    if (!contexts || player().isInFtue()) return;
    const open = contexts.current_soft_context;
    if ((!open || BELOW_CARDS.includes(open)) && closeCard()) return;
    if (!open && contexts.isCurrentContext('home_view')) showCard(framework, 'confirm_app_exit');
    else this.revertContext();
  },
};
