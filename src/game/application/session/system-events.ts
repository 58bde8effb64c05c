import $ from 'jquery';
import type { EventOn } from '../../../framework/events';
import { platform } from '../../../platform';
import { showCard } from '../navigation/show-card';
import type { Orrin } from '../orrin';

/** Handles the events of the channels "app" and "system", and shows the cards for connection problems. */
export const systemEvents = {
  handleEvent(this: Orrin, ...[event, data]: EventOn<'app' | 'system'>): void {
    const { framework } = this;
    switch (event) {
      case 'user_authenticated':
        this.startSession();
        break;
      case 'auth_fail':
        this.refuseSignIn(data);
        break;
      case 'app_home_initialized':
        window.hasBootedAppHome = true;
        this.checkDeepLink();
        break;
      case 'branch_boot_initialized':
      case 'branch_resume_initialized':
        this.checkDeepLink();
        break;
      case 'app_resigning':
        this.appResigning();
        break;
      case 'app_activating':
        this.appActivating();
        break;
      case 'connection_404':
        this.display404Card();
        break;
      case 'connection_zero':
        this.displayCORSCard();
        break;
      case 'connection_timeout':
        this.displayTimeoutCard();
        break;
      case 'connection_lost':
        showCard(event);
        break;
      case 'connection_parse':
        this.displayJSONParseErrorCard();
        break;
      case 'keyboard_will_show':
        platform.fullScreen?.showSystemBars();
        break;
      case 'keyboard_did_hide':
        platform.fullScreen?.immersiveMode();
        break;
      case 'context_changed':
        framework.plugin('ZEPTimer', 'cleanupTimers', [data.context]);
        break;
      default:
        framework.log(`OrrinMobile :: Nothing to do on ${event}`);
    }
  },

  /**
   * Shows or hides the card for a lost connection. It is called every few seconds, because some devices send no event
   * for that.
   */
  toggleConnectionCard(this: Orrin, connected: boolean): void {
    const shown = document.getElementById('connection_card_container') !== null;
    if (!connected) {
      // Phones go offline in the background, so don't show the card there: the player would find it when they come
      // back.
      if (!shown && !window.isAppBackgrounded) showCard('connection_lost');
      return;
    }
    if (shown) {
      this.triggerLoadedFn();
      $('#card_container').remove();
    }
    // This has to come last, because its requests show the loading panel again.
    this.framework.resumeRequestQueue();
  },

  display404Card(this: Orrin): void {
    showCard('connection_404');
  },

  displayCORSCard(this: Orrin): void {
    showCard('connection_zero');
  },

  displayTimeoutCard(this: Orrin): void {
    showCard('connection_timeout');
  },

  displayJSONParseErrorCard(this: Orrin): void {
    showCard('connection_parse');
  },
};
