import { OrrinMobile } from '../../application';
import { qPostForm, submitForm } from '../../shell';
import { flagIn } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import { EmailDialogView } from '../email-dialog/email-dialog-view';

/** Dialog that requests an e-mail for resetting a forgotten password. */
@view<PasswordResetView>({ events: { 'click #bb_forgot_password_submit': 'submitLostPassword' } })
export class PasswordResetView extends EmailDialogView {
  override render(): void {
    this.show(this.markup('forgot_password_modal_template', 'secure'));
  }

  async submitLostPassword(tap: ViewEvent): Promise<void> {
    // The last player may have used another network, which has another server.
    OrrinMobile.modifyBaseURL();
    const data = { email: this.$('#reset_email').val() };
    const answer = await submitForm(
      tap,
      () => qPostForm(this, 'reset_email/', data),
      ({ txn }) => flagIn(txn) || this.getText('secure.reset_failed'),
    );
    if (answer) this.renderEmailSentPanel(this.getText('secure.psswrd_reset_sent'));
  }
}
