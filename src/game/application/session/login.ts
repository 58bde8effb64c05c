import $ from 'jquery';
import type { AuthFailure } from '../../../framework/events';
import { platform } from '../../../platform';
import { ZEPLanguage } from '../../plugins';
import { showCard } from '../navigation/show-card';
import type { Orrin } from '../orrin';
import { advanceFirstRun } from './first-run';
import { player } from './player';

/** Why the login screen is shown. It is reported to analytics. */
type LoginReason =
  | 'auth_check_false'
  | 'failed_auth'
  | 'load_user_error'
  | 'no_user_server_response'
  | 'invalid_server_response'
  | 'failed_fb_relogin'
  | 'home_view_not_authd'
  | 'login_to_tesselplay'
  | 'logout_all_accounts';

/**
 * What the login screen tells the player: a failed sign-in, or that they can continue with an account of the portal.
 */
export type SignInNotice = AuthFailure | { login_type: 'pass'; event: 'auth_attempt' };

/** Elements that always exist, and the cards that tell why the session is over. */
const PERMANENT_ELEMENTS = [
  ...['#login_container', '#game_container', '#loading_panel', '#card_container'],
  ...['#support_pm_icon', '#alert_container', '#mobile_header', '#page_wrapper', '#game_footer'],
].join();

/** Removes everything of the game, so that nothing covers the login screen and late answers don't find their screen. */
function removeGameScreens(): void {
  $('#mobile_wrapper, #game_container').children().not(PERMANENT_ELEMENTS).remove();
  $('#game_content').empty();
}

/** The screens before the game: login and character selection. */
export const login = {
  /** Shows the login screen and removes the way back into the game. */
  askLogin(this: Orrin, reason: LoginReason, notice?: SignInNotice): void {
    const contexts = this.framework.fetchObject('context');
    // If the login screen is already open, keep what the player has typed.
    if (contexts && !contexts.isCurrentContext('initial_login_view')) {
      const panel = this.framework.fetchView('panel');
      if (panel) panel.closePanel();
      removeGameScreens();
      contexts.resetContext('initial_login_view');
    }
    this.displayLoginView(reason, notice);
  },

  /** Handles a failed sign-in. Players who only tried to switch accounts stay signed in. */
  refuseSignIn(this: Orrin, failure: AuthFailure): void {
    if (!player().isSignedIn()) this.askLogin('failed_auth', failure);
    else if (failure.login_type === 'fb') showCard('facebook_login_failure', failure.error);
  },

  displayLoginView(this: Orrin, reason: LoginReason, notice?: SignInNotice): void {
    const { framework } = this;
    if (notice?.login_type === 'fb') showCard('facebook_login_failure', notice.error);
    const view = framework.getPersistentView('login_view', 'LoginView');
    if (view) view.render(notice);

    const first = advanceFirstRun('ftue_app_initialized', 'ftue_login_prompt');
    if (first) this.logAnalyticsEvent('ftue_login_prompt', { reason });
    this.logAnalyticsEvent('login_prompt', first ? { reason, first: 1 } : { reason });
    setTimeout(() => this.prefetchCDNImages('icons', 'char_select'));
  },

  /**
   * Asks the player to sign in to the social network again, because its session has expired while the game's goes on.
   */
  async displayFacebookReloginPrompt(this: Orrin): Promise<void> {
    const { framework } = this;
    this.triggerLoadingFn();
    platform.dialogs?.alert(ZEPLanguage.fetch('application.fb_session_expired'));
    const signedIn = await framework.qAuthFB().catch(() => false);
    this.triggerLoadedFn();
    this.logAnalyticsEvent('fb_expiry_relogin', { result: signedIn ? 'success' : 'failed' });
    if (!signedIn) this.askLogin('failed_fb_relogin');
  },

  displayCharacterSelector(this: Orrin): void {
    const { framework } = this;
    const view = framework.getPersistentView('char_select_view', 'CharSelectView');
    if (view) view.render(framework.fetchObject('char_data'));
    this.setAnalyticsScreen('character_selector');
  },
};
