/*
 * Shows a guest the form for an e-mail address and password, checks the input on the device, and
 * then sends it. A successful answer marks the address as pending in the player's record and
 * replaces the form with the panel about the sent e-mail. The accounts screen listens to that
 * record, so it changes without a call from here.
 */
import $ from 'jquery';
import type { TextKey } from '../../../framework/names';
import { OrrinMobile, player } from '../../application';
import { qPostForm, showFormError, submitForm } from '../../shell';
import { flagIn } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import { EmailDialogView } from '../email-dialog/email-dialog-view';

/** Adds an e-mail address and a password to a guest's account, so that the player can sign in on any device. */
@view<SecureAccountView>({
  className: 'shade z-2000',
  events: { 'click #bb_secure_acct_submit': 'secureAccount' },
})
export class SecureAccountView extends EmailDialogView {
  postInit(): void {
    this.$el.prependTo('#game_container');
  }

  override render(): void {
    this.show(this.markup('server_settings_secure_account_template', 'secure'));
  }

  async secureAccount(tap: ViewEvent): Promise<void> {
    tap.preventDefault();
    const [email = '', password_1 = '', password_2 = ''] = this.$('input')
      .toArray()
      .map((field) => String($(field).val()));
    const fault = formErrorIn(email, password_1, password_2);
    // An empty text clears the error of an earlier attempt.
    showFormError(this.$('form'), fault ? this.getText(fault) : '');
    if (fault) return;
    const data = { email, password_1, password_2 };
    const answer = await submitForm(
      tap,
      () => qPostForm(this, 'secure_account/', data),
      ({ txn }) => flagIn(txn) || this.getText('secure.unable_to_verify'),
      { changesRecord: true },
    );
    // After a failure the form stays open with its input, so the player can try again.
    if (!answer) return;
    OrrinMobile.logAnalyticsEvent('accounts', { action: 'request_email' });
    player().set('tp_pending', true);
    this.renderEmailSentPanel();
  }

  override renderEmailSentPanel(): void {
    super.renderEmailSentPanel(this.getText('secure.verification_sent'));
  }
}

/**
 * Returns the first fault only. For example, an address with "a" and "b" gives the mismatch, while
 * two empty passwords are equal and reach the last check. The form of the address isn't checked
 * here beyond being non-blank.
 */
function formErrorIn(email: string, password: string, repeated: string): TextKey | undefined {
  if (!email.trim()) return 'secure.email_required';
  if (password !== repeated) return 'secure.password_mismatch';
  return password ? undefined : 'secure.empty_password';
}
