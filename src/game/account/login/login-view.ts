import $ from 'jquery';
import { addLayer, OrrinMobile, player } from '../../application';
import type { SignInNotice } from '../../application/session/login';
import { ABOVE_CARDS, showToast, submitForm } from '../../shell';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';

/** The groups whose players get a reward for signing in with Facebook. */
const REWARDED = ['login_fb_100fp', 'login_fb_200fp'] as const;

const REFERRAL_DELAY = 1000;
const ERROR_TIME = 2000;

/** What a player sees who isn't signed in: the ways in that the device offers, and the portal's form. */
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
  /** Leaves an open form as it is: several requests may find that the session has ended, while the player types. */
  override render(notice?: SignInNotice): void {
    if (this.$('#tp_login_email').is(':visible')) return;
    this.cleanChildren();
    this.renderLoginView();
    this.setElement($('#login_content'));
    if (notice?.login_type === 'pass') this.openForm();
    if (this.wantsStoryBoard()) this.cover(this.framework.newView('StoryBoardView'));
    setTimeout(() => OrrinMobile.displayReferralPrompt(), REFERRAL_DELAY);
  }

  // --- the networks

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

  // --- the portal

  displayTpLoginForm(): void {
    OrrinMobile.logAnalyticsEvent('login_prompt_tesselplay');
    this.openForm();
  }

  /** A player who came from the game goes back to it. */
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
        // Dropped, the request would never settle.
        ignore_lock: true,
        dont_sleep: true,
        suppress_error_msg: true,
      });
    const signedIn = await submitForm(tap, signIn, (isIn) => isIn || this.getText('login.login_error'));
    if (signedIn) this.$('#tp_login_container').empty();
    else if (tap.currentTarget.isConnected) this.renderLoginError();
  }

  spawnForgotPasswordModal(): void {
    this.cover(this.framework.newView('PasswordResetView'));
  }

  // --- outside pages

  termsOfUse(): void {
    this.framework.openWebPage(this.framework.config('terms_url'));
  }

  privacyPolicy(): void {
    this.framework.openWebPage(this.framework.config('privacy_url'));
  }

  // --- helpers

  private renderLoginView(): void {
    const group = this.framework.assignRandomABGroup('login_view');
    const reward = REWARDED.find((name) => name === group);
    const sections = reward ? ([reward, 'login_fb_ab_tests'] as const) : 'login';
    const vars = {
      ...this.ways(),
      name: this.framework.config('display_name'),
      bg_path: this.getImage(reward ? 'mobile_login_bg_login_fb_200fp' : 'mobile_login_bg'),
      login_view_group: group,
    };
    const other_ways = this.markup('login_ways_template', sections, vars);
    const template = reward ? 'login_fb_test_group_200_FP_template' : 'login_template';
    $('#login_container').html(this.markup(template, sections, { ...vars, other_ways }));
  }

  /** Facebook and the portal are there on every device. */
  private ways() {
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

  /** The e-mail stays for another try. */
  private renderLoginError(): void {
    this.$('#tp_login_pass').val('');
    const reason = this.$('#login_error_response').text();
    OrrinMobile.triggerLoadingFn(this.getText('login.logging_in'), reason, ERROR_TIME);
  }

  private wantsStoryBoard(): boolean {
    const { framework } = this;
    const isNew = framework.config('ftue_story_board_enabled') && !framework.isFlagSet('story_board');
    return isNew && !OrrinMobile.shouldDisableAnimations();
  }

  /** Shows it in place of all else on the screen. */
  private cover(view: ZEPView | false): void {
    if (!view) return;
    this.attachChild(view);
    view.render();
    this.$el.prepend(view.el);
  }
}

/** The second tap of two comes after the first has brought up the loading panel. */
const isBusy = (): boolean => !$('#loading_panel').hasClass('hide');
