import { OrrinMobile } from '../../application';
import { type ViewEvent, view, ZEPView } from '../../plugins/zep-view';

const SLIDE_DELAY = 100;

/** Asks the server for the e-mail with which a forgotten password is replaced. */
@view<PasswordResetView>({
  id: 'secure_account_bg',
  events: {
    'click #bb_forgot_password_submit': 'submitLostPassword',
    'click #bb_close_forgot_psswd, #secure_acct_email_panel': 'closeModal',
  },
})
export class PasswordResetView extends ZEPView {
  private closed = (): void => {};

  postInit({ closed }: { closed: () => void }): void {
    this.closed = closed;
  }

  override render(): void {
    this.$el.html(this.markup('forgot_password_modal_template', 'secure'));
    const close = this.framework.newCallback({ fn: this.closeModal, scope: this, args: [] });
    OrrinMobile.setSoftContext('forgot_password_modal_view', close);
  }

  async submitLostPassword(tap: ViewEvent): Promise<void> {
    tap.preventDefault();
    this.$('#forgot_password_error').addClass('hide');
    // The last player may have come from another network.
    OrrinMobile.modifyBaseURL();
    const data = { email: this.$('#reset_email').val() };
    const answer = await this.framework
      .qAjaxRequest('reset_email/', { data, req_id: 'LoginView.submitLostPassword' })
      .catch(() => undefined);
    // A card tells of a failed request.
    if (answer === undefined) return;
    if (answer?.txn === true) this.renderEmailSentPanel();
    else this.renderErrorMessage(answer?.msg || this.getText('secure.reset_failed'));
  }

  renderEmailSentPanel(): void {
    const msg = this.getText('secure.psswrd_reset_sent');
    this.$el.html(this.markup('secure_account_sent_email_panel_template', 'secure', { msg }));
    setTimeout(() => this.$('#secure_acct_email_panel').removeClass('translate-y-200'), SLIDE_DELAY);
  }

  renderErrorMessage(text: string): void {
    this.$('#forgot_password_error').text(text).removeClass('hide');
  }

  closeModal(): void {
    OrrinMobile.resetSoftContext('forgot_password_modal_view');
    this.clean();
    this.closed();
  }
}
