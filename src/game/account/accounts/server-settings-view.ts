import $ from 'jquery';
import type { AuthNetwork } from '../../../framework/auth';
import { enterContext, OrrinMobile, player } from '../../application';
import { header } from '../../application/navigation/screens';
import { showToast } from '../../shell';
import { view, ZEPView } from '../../views/zep-view';
import { NETWORKS, OTHERS } from './networks';
import { forgetAll, recall, remember } from './summaries';

interface Way {
  network: AuthNetwork;
  /** As analytics call it. */
  name: string;
  method: string;
  signIn(): Promise<boolean>;
}

/** The account that is signed in, the way to others, and out of all. */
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
    remember(network, player().attributes);
    const others = OTHERS.filter((other) => other.network !== network);
    const vars = {
      current: { ...this.describe(network), name, src, lvl },
      others: others.map((other) => ({
        ...other,
        ...this.describe(other.network),
        ...recall(other.network),
      })),
    };
    $('#game_content').html(this.markup('server_settings_template', 'server_settings', vars));
    this.setElement($('#server_settings_content'));
    this.updateGuestView();
    // The letter may be read while the player looks at this.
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

  /** Whoever was never there signs in with the portal's form, and comes back here by closing it. */
  loginToTesselPlay(): void {
    const signIn = async () => {
      OrrinMobile.displayLoginView('login_to_tesselplay', { login_type: 'pass', event: 'auth_attempt' });
      return false;
    };
    this.switchTo({ network: 'pass', name: 'myspace', method: 'tpconnect', signIn });
  }

  async logoutAllAccounts(): Promise<void> {
    const { framework } = this;
    const badges = framework.fetchObject('badges');
    if (badges) badges.goToSleep();
    await framework.qLogout();
    forgetAll();
    OrrinMobile.endSession();
    OrrinMobile.askLogin('logout_all_accounts');
  }

  // --- a guest's account

  renderSecureAccountModal(): void {
    this.openDialog()?.render();
  }

  resendSecureAccountEmail(): void {
    OrrinMobile.logAnalyticsEvent('accounts', { action: 'resend_email' });
    // Nothing in the answer matters but a no.
    const expects = () => true;
    this.ask('resend_secure_email/', () => this.openDialog()?.renderEmailSentPanel(), { expects });
  }

  updateGuestView(): void {
    const { framework } = this;
    const { has_email, tp_pending: submitted } = player().attributes;
    const isOpen = has_email === false || submitted;
    const markup =
      isOpen && this.markup('server_settings_guest_template', ['server_settings', 'login_form'], { submitted });
    this.$('#guest_server_settings_container').html(markup && framework.getNetwork() === 'anon' ? markup : '');
  }

  // --- helpers

  private describe(network: AuthNetwork) {
    const { framework } = this;
    const { server, color, logo } = NETWORKS[network];
    return {
      network_name: this.getText(`server_settings.${server}`),
      server_id: framework.config(`server.${server}`),
      color,
      logo: logo && framework.config('platform_logos')[logo],
    };
  }

  /** With the network's saved sign-in, or else a new one. The game is then drawn for whoever that is. */
  private async switchTo({ network, name, method, signIn }: Way): Promise<void> {
    const { framework } = this;
    OrrinMobile.triggerLoadingFn();
    try {
      const isSaved = await framework.qAuthSaved(network);
      if (isSaved || (await signIn())) {
        OrrinMobile.logAnalyticsEvent('accounts', {
          action: 'login',
          network: name,
          method: isSaved ? 'accountswitch' : method,
        });
        framework.writeString('server_switch', network);
        return;
      }
    } catch {
      showToast('failure', this.getText('server_settings.not_switched'));
      // The network's own dialog may have been open for minutes.
      if (OrrinMobile.isCurrentContext('server_settings_view')) this.render();
    }
    OrrinMobile.triggerLoadedFn();
  }

  private openDialog() {
    this.cleanChildren();
    const dialog = this.framework.newView('SecureAccountView');
    if (!dialog) return undefined;
    this.attachChild(dialog);
    return dialog;
  }
}
