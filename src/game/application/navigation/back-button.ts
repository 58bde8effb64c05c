import { platform } from '../../../platform';
import type { Orrin } from '../orrin';
import { player } from '../session/player';
import { cancelOpening } from './opening';
import { showCard } from './show-card';

/** The back button of Android devices. */
export const backButton = {
  bindSoftKeys(this: Orrin): void {
    platform.backButton?.onPress(() => this.catchBackButton());
  },

  catchBackButton(this: Orrin): void {
    const { framework } = this;
    const systemCard = framework.fetchView('card') || undefined;
    if (systemCard?.goBack()) return;
    const contexts = framework.fetchObject('context');
    if (!contexts || player().isInFtue() || cancelOpening()) return;
    // On the login screen and while the player is loading, there is no screen to return to.
    if (!player().isSignedIn() && !contexts.layers.top) return;
    if (contexts.isCurrentContext('home_view') && !contexts.layers.top) showCard('confirm_app_exit');
    else this.revertContext();
  },
};
