import type { Markup } from '../../../framework/names';
import { addLayer } from '../../application';
import { view, ZEPView } from '../../views/zep-view';

const SLIDE_DELAY = 100;

/** The base of dialogs that have the server send an e-mail, and the panel that says it has. */
@view<EmailDialogView>({
  id: 'secure_account_bg',
  events: { 'click .alert-close, #secure_acct_email_panel': 'closeModal' },
})
export abstract class EmailDialogView extends ZEPView {
  renderEmailSentPanel(msg: string): void {
    this.show(this.markup('secure_account_sent_email_panel_template', 'secure', { msg }));
    setTimeout(() => this.$('#secure_acct_email_panel').removeClass('translate-y-200'), SLIDE_DELAY);
  }

  closeModal(): void {
    this.clean();
  }

  protected show(markup: Markup): void {
    this.$el.html(markup);
    addLayer(this, { close: this.closeModal });
  }
}
