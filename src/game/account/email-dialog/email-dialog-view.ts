import type { Markup } from '../../../framework/names';
import { addLayer } from '../../application';
import { view, ZEPView } from '../../views/zep-view';

const SLIDE_DELAY_MS = 100;

/** Base of the dialogs that make the server send an e-mail. Includes the panel that confirms it. */
@view<EmailDialogView>({
  id: 'secure_account_bg',
  events: { 'click .alert-close, #secure_acct_email_panel': 'closeModal' },
})
export abstract class EmailDialogView extends ZEPView {
  renderEmailSentPanel(msg: string): void {
    this.show(this.markup('secure_account_sent_email_panel_template', 'secure', { msg }));
    setTimeout(() => this.$('#secure_acct_email_panel').removeClass('translate-y-200'), SLIDE_DELAY_MS);
  }

  closeModal(): void {
    this.clean();
  }

  protected show(markup: Markup): void {
    this.$el.html(markup);
    addLayer(this, { close: this.closeModal });
  }
}
