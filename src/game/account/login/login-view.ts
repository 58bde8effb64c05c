import $ from 'jquery';
import { addLayer, OrrinMobile, player } from '../../application';
import type { SignInNotice } from '../../application/session/login';
import { ABOVE_CARDS, showToast, submitForm } from '../../shell';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';

/** A/B test groups whose players get a reward for signing in with Facebook. */
const REWARD_GROUPS = ['login_fb_100fp', 'login_fb_200fp'] as const;

const REFERRAL_DELAY_MS = 1000;
const ERROR_DURATION_MS = 2000;

/** The login screen, with all ways to sign in on this device and the form of Tessel Play. */
@view<LoginView>({
  events: {
    'click #fb_login': 'loginFbUser',
    'click #gg_login': 'loginGgUser',
    'click #amz_login': 'loginAmzUser',
    'click #aa_login': 'loginAppleUser',
    'click #anon_login': 'loginAnonUser',
    'click #tp_login': 'displayTpLoginForm',
    'click .login_submit_login': 'loginTpUser',
    'click #forgot_password_link': 'spawnForgotPasswordModal',
    'click #bb_back_to_login_screen': 'hideTpLoginForm',
    'click #terms_of_use_link': 'termsOfUse',
    'click #privacy_policy_link': 'privacyPolicy',
  },
})
export class LoginView extends ZEPView {
  /** Does nothing while the form is open: several requests may report the end of the session while the player types. */
  override render(notice?: SignInNotice): void {
    if (this.$('#tp_login_email').is(':visible')) return;
    this.cleanChildren();
    this.renderLoginView();
    this.setElement($('#login_content'));
    if (notice?.login_type === 'pass') this.openForm();
    if (this.shouldShowStoryBoard()) this.showOnTop(this.framework.newView('StoryBoardView'));
    setTimeout(() => OrrinMobile.displayReferralPrompt(), REFERRAL_DELAY_MS);
  }

  // --- networks

  loginFbUser(): void {
    const { framework } = this;
    this.signIn('facebook', () => framework.qInitFB().then(framework.qAuthFB));
  }

  loginGgUser(): void {
    this.signIn('google', this.framework.qAuthGoogle);
  }

  loginAmzUser(): void {
    this.signIn('amazon', this.framework.qAuthAmazon);
  }

  loginAppleUser(): void {
    this.signIn('apple', this.framework.qAuthApple);
  }

  loginAnonUser(): void {
    this.signIn('guest', this.framework.qAuthAnon);
  }

  // --- Tessel Play

  displayTpLoginForm(): void {
    OrrinMobile.logAnalyticsEvent('login_prompt_tesselplay');
    this.openForm();
  }

  /** Closes the form. Players who are still signed in return to the game. */
  hideTpLoginForm(): void {
    this.$('#tp_login_container').empty();
    if (player().isSignedIn()) this.$el.hide();
  }

  async loginTpUser(tap: ViewEvent): Promise<void> {
    tap.preventDefault();
    if (isBusy()) return;
    OrrinMobile.logAnalyticsEvent('login_initiated', { type: 'tesselplay' });
    OrrinMobile.triggerLoadingFn();

    const { framework } = this;
    const email = String(this.$('#tp_login_email').val());
    const pass = String(this.$('#tp_login_pass').val());
    const address = `${framework.config('framework.base_url')}web/mobile/login_tp_user/`;
    const signIn = () =>
      framework.qAuthPass(address, email, pass, {
        absolute_url: true,
        data_type: 'html',
        data: { email, pass },
        // Without this, a locked framework would drop the request and the promise would never settle.
        ignore_lock: true,
        dont_sleep: true,
        suppress_error_msg: true,
      });
    const signedIn = await submitForm(tap, signIn, (isIn) => isIn || this.getText('login.login_error'));
    if (signedIn) this.$('#tp_login_container').empty();
    else if (tap.currentTarget.isConnected) this.renderLoginError();
  }

  spawnForgotPasswordModal(): void {
    this.showOnTop(this.framework.newView('PasswordResetView'));
  }

  // --- web pages

  termsOfUse(): void {
    this.framework.openWebPage(this.framework.config('terms_url'));
  }

  privacyPolicy(): void {
    this.framework.openWebPage(this.framework.config('privacy_url'));
  }

  // --- helpers

  private renderLoginView(): void {
    const group = this.framework.assignRandomABGroup('login_view');
    const reward = REWARD_GROUPS.find((name) => name === group);
    const sections = reward ? ([reward, 'login_fb_ab_tests'] as const) : 'login';
    const vars = {
      ...this.signInMethods(),
      name: this.framework.config('display_name'),
      bg_path: this.getImage(reward ? 'mobile_login_bg_login_fb_200fp' : 'mobile_login_bg'),
      login_view_group: group,
    };
    const other_ways = this.markup('login_ways_template', sections, vars);
    const template = reward ? 'login_fb_test_group_200_FP_template' : 'login_template';
    $('#login_container').html(this.markup(template, sections, { ...vars, other_ways }));
  }

  /** Returns the ways to sign in that depend on the device. Facebook and Tessel Play are always available. */
  private signInMethods() {
    const { framework } = this;
    const target = framework.currentTarget();
    const isNewIos = target === 'ios' && Number.parseInt(framework.getDeviceVersion() || '', 10) >= 13;
    return {
      logos: framework.config('platform_logos'),
      enable_anon: target === 'ios' || target === 'android',
      is_android: target === 'android',
      is_amazon: target === 'amazon-fireos',
      is_apple: isNewIos && framework.config('enable_apple_sign_in'),
    };
  }

  /** A successful sign-in hides this screen. The loading panel then stays until the player's data has arrived. */
  private async signIn(type: string, ask: () => Promise<boolean>): Promise<void> {
    if (isBusy()) return;
    OrrinMobile.logAnalyticsEvent('login_initiated', { type });
    OrrinMobile.triggerLoadingFn();
    await ask().catch(() => showToast('failure', this.getText('login.not_signed_in'), ABOVE_CARDS));
    if (this.$el.is(':visible')) OrrinMobile.triggerLoadedFn();
  }

  private openForm(): void {
    const { tesselplay: logo } = this.framework.config('platform_logos');
    const form = this.$('#tp_login_container')
      .html(this.markup('tp_login_template', 'login', { logo }))
      .children();
    addLayer(this, { el: form[0], close: this.hideTpLoginForm });
  }

  /** Shows why the sign-in failed. Only the password is cleared, so that the player can try again. */
  private renderLoginError(): void {
    this.$('#tp_login_pass').val('');
    const reason = this.$('#login_error_response').text();
    OrrinMobile.triggerLoadingFn(this.getText('login.logging_in'), reason, ERROR_DURATION_MS);
  }

  private shouldShowStoryBoard(): boolean {
    const { framework } = this;
    const isNew = framework.config('ftue_story_board_enabled') && !framework.isFlagSet('story_board');
    return isNew && !OrrinMobile.shouldDisableAnimations();
  }

  /** Shows a view instead of the rest of the login screen. */
  private showOnTop(view: ZEPView | false): void {
    if (!view) return;
    this.attachChild(view);
    view.render();
    this.$el.prepend(view.el);
  }
}

/** The loading panel is visible while a sign-in runs. This prevents a second one after a double tap. */
const isBusy = (): boolean => !$('#loading_panel').hasClass('hide');
