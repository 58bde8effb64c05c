import type { Markup } from '../../../framework/names';
import { OrrinMobile } from '../../application';
import { closing } from '../../application/navigation/closing';
import { view, ZEPView } from '../../views/zep-view';

const SLIDE_DELAY = 100;

/** The base of dialogs that have the server send an e-mail, and the panel that says it has. */
@view<EmailDialogView>({
  id: 'secure_account_bg',
  events: { 'click .alert-close, #secure_acct_email_panel': 'closeModal' },
})
export abstract class EmailDialogView extends ZEPView {
  /** In which the back button closes it. */
  protected abstract readonly soft_context: string;

  renderEmailSentPanel(msg: string): void {
    this.show(this.markup('secure_account_sent_email_panel_template', 'secure', { msg }));
    setTimeout(() => this.$('#secure_acct_email_panel').removeClass('translate-y-200'), SLIDE_DELAY);
  }

  closeModal(): void {
    OrrinMobile.resetSoftContext(this.soft_context);
    this.clean();
  }

  protected show(markup: Markup): void {
    this.$el.html(markup);
    OrrinMobile.setSoftContext(this.soft_context, closing(this, this.closeModal));
  }
}
