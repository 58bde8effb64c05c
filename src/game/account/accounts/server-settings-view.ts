/*
 * Draws the current account and the networks to switch to, and handles switching, signing out and
 * the guest's e-mail panel. Each draw stores a summary of the current player, which later fills
 * that network's row when another account is active. The login methods describe a way to sign in
 * and pass it to `switchTo`, which tries a saved session first and controls the loading panel. The
 * guest panel is redrawn alone when the player's record changes, and its buttons open the dialog
 * for securing the account.
 */
import $ from 'jquery';
import type { AuthNetwork } from '../../../framework/auth';
import { enterContext, OrrinMobile, player } from '../../application';
import { header } from '../../application/navigation/screens';
import { showToast } from '../../shell';
import { view, ZEPView } from '../../views/zep-view';
import { NETWORKS, SWITCHABLE_NETWORKS } from './networks';
import { forgetAllAccounts, saveAccountSummary, savedAccountSummary } from './summaries';

interface SignInMethod {
  network: AuthNetwork;
  /** Name of the network in the analytics. */
  name: string;
  /**
   * Reported as the way of signing in, unless a saved session was used.
   */
  method: string;
  /**
   * True means that the player is signed in. False ends the switch quietly, and a rejection shows
   * the failure message.
   */
  signIn(): Promise<boolean>;
}

/** The accounts screen, where players see their current account, switch to another one and sign out. */
@view<ServerSettingsView>({
  events: {
    'click #server_connect_to_fb': 'loginFbUser',
    'click #server_connect_to_tp': 'loginToTesselPlay',
    'click #logout_all_accounts': 'logoutAllAccounts',
    'click #server_settings_secure': 'renderSecureAccountModal',
    'click #server_settings_send_again': 'resendSecureAccountEmail',
  },
})
export class ServerSettingsView extends ZEPView {
  override render(): void {
    const { framework } = this;
    const network = framework.getNetwork();
    if (!network) return;
    const { name, src, lvl } = player().attributes;
    // Without this, the network's row would have no name and picture after the player switches
    // away.
    saveAccountSummary(network, player().attributes);
    // A guest's network isn't in the list, so guests see both entries.
    const others = SWITCHABLE_NETWORKS.filter((other) => other.network !== network);
    const vars = {
      current: { ...this.networkVars(network), name, src, lvl },
      others: others.map((other) => ({
        ...other,
        ...this.networkVars(other.network),
        ...savedAccountSummary(other.network),
      })),
    };
    $('#game_content').html(this.markup('server_settings_template', 'server_settings', vars));
    // The element exists only after the page has been filled. It must be set before
    // `updateGuestView`, which searches inside it.
    this.setElement($('#server_settings_content'));
    this.updateGuestView();
    // The player may confirm the e-mail address while this screen is open.
    this.stopListening().listenTo(player(), 'change:has_email change:tp_pending', this.updateGuestView);
    header().setTitle(this.getText('header.server_settings'));
    enterContext(this, 'inline', 'server_settings_view');
    OrrinMobile.setAnalyticsScreen('accounts');
    OrrinMobile.logAnalyticsEvent('login_prompt', { reason: 'account_switcher', ingame: 1 });
  }

  // --- other accounts

  loginFbUser(): void {
    const { framework } = this;
    const signIn = () => framework.qInitFB().then(framework.qAuthFB);
    this.switchTo({ network: 'fb', name: 'facebook', method: 'fbconnect', signIn });
  }

  loginAsGuest(): void {
    this.switchTo({ network: 'anon', name: 'myspace', method: 'guest', signIn: this.framework.qAuthAnon });
  }

  /** Players without a saved sign-in get the form of Tessel Play. Closing it leads back to this screen. */
  loginToTesselPlay(): void {
    const signIn = async () => {
      OrrinMobile.displayLoginView('login_to_tesselplay', { login_type: 'pass', event: 'auth_attempt' });
      // The form takes over from here, so this attempt counts as not signed in: the loading panel
      // closes and no switch is recorded.
      return false;
    };
    this.switchTo({ network: 'pass', name: 'myspace', method: 'tpconnect', signIn });
  }

  async logoutAllAccounts(): Promise<void> {
    const { framework } = this;
    const badges = framework.fetchObject('badges');
    if (badges) badges.goToSleep();
    // The steps below wait for the sign-out. If it rejects, the summaries and the session stay as
    // they are.
    await framework.qLogout();
    forgetAllAccounts();
    OrrinMobile.endSession();
    OrrinMobile.askLogin('logout_all_accounts');
  }

  // --- a guest's account

  renderSecureAccountModal(): void {
    this.openDialog()?.render();
  }

  resendSecureAccountEmail(): void {
    OrrinMobile.logAnalyticsEvent('accounts', { action: 'resend_email' });
    // Any answer that isn't a refusal counts as a success.
    const expects = () => true;
    // The dialog opens directly at the panel about the sent e-mail, without showing the form
    // first.
    this.ask('resend_secure_email/', () => this.openDialog()?.renderEmailSentPanel(), { expects });
  }

  updateGuestView(): void {
    const { framework } = this;
    const { has_email, tp_pending: submitted } = player().attributes;
    // An unknown `has_email` doesn't open the panel; it must be exactly false. A pending address
    // opens it even if `has_email` is true, and the template then gets `submitted`.
    const isOpen = has_email === false || submitted;
    const markup =
      isOpen && this.markup('server_settings_guest_template', ['server_settings', 'login_form'], { submitted });
    // Empty markup removes a panel that no longer applies, for instance once the address is
    // confirmed.
    this.$('#guest_server_settings_container').html(markup && framework.getNetwork() === 'anon' ? markup : '');
  }

  // --- helpers

  private networkVars(network: AuthNetwork) {
    // Several networks share a server. For example, "gg" gets the name and server id of Tessel
    // Play but the Android logo, and "anon" gets no logo.
    const { framework } = this;
    const { server, color, logo } = NETWORKS[network];
    return {
      network_name: this.getText(`server_settings.${server}`),
      server_id: framework.config(`server.${server}`),
      color,
      logo: logo && framework.config('platform_logos')[logo],
    };
  }

  /** Signs in with the network's saved session if there is one. The game then starts again for that account. */
  private async switchTo({ network, name, method, signIn }: SignInMethod): Promise<void> {
    const { framework } = this;
    OrrinMobile.triggerLoadingFn();
    try {
      const isSaved = await framework.qAuthSaved(network);
      // `signIn` runs only without a saved session, so players with one see no dialog or form.
      if (isSaved || (await signIn())) {
        OrrinMobile.logAnalyticsEvent('accounts', {
          action: 'login',
          network: name,
          method: isSaved ? 'accountswitch' : method,
        });
        framework.writeString('server_switch', network);
        // Returning here skips `triggerLoadedFn`, so the loading panel stays while the game starts
        // again. Failed and unfinished attempts reach the last line, which ends the loading state.
        return;
      }
    } catch {
      showToast('failure', this.getText('server_settings.not_switched'));
      // The player may have left this screen while the network's dialog was open.
      if (OrrinMobile.isCurrentContext('server_settings_view')) this.render();
    }
    OrrinMobile.triggerLoadedFn();
  }

  private openDialog() {
    // Dialogs from earlier taps are cleaned up before a new one is attached.
    this.cleanChildren();
    const dialog = this.framework.newView('SecureAccountView');
    if (!dialog) return undefined;
    this.attachChild(dialog);
    return dialog;
  }
}
