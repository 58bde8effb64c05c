import $ from 'jquery';
import type { EventOn } from '../../../framework/events';
import { platform } from '../../../platform';
import { showCard } from '../navigation/show-card';
import type { Orrin } from '../orrin';

/** News from the channels "app" and "system", and the cards for a lost connection. */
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

  /** Runs every few seconds, since not every device tells when its connection comes and goes. */
  toggleConnectionCard(this: Orrin, connected: boolean): void {
    const shown = document.getElementById('connection_card_container') !== null;
    if (!connected) {
      // A phone that was put away goes offline by itself: whoever takes it out again must not find the card.
      if (!shown && !window.isAppBackgrounded) showCard('connection_lost');
      return;
    }
    if (shown) {
      this.triggerLoadedFn();
      $('#card_container').remove();
    }
    // What it sends raises the loading panel again.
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
