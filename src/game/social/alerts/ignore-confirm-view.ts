import $ from 'jquery';
import { alerts, card } from '../../application/navigation/screens';
import { ABOVE_CARDS, showToast } from '../../shell';
import { flagIn } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';

/** Asks for confirmation before all clan invites are ignored. */
@view<IgnoreConfirmView>({ events: { 'click #bb_confirm_ignore': 'confirmIgnore' } })
export class IgnoreConfirmView extends ZEPView {
  readonly injectable = true;

  override render(): this {
    this.setElement($(this.markup('confirm_ignore_modal_template', 'ignore_invites')));
    return this;
  }

  confirmIgnore(tap: ViewEvent): void {
    this.transact(tap, 'do_ignore_invite_all/', {
      data: {},
      expects: ({ response }) => flagIn(response?.txn),
      draw: (_yes, { response }) => {
        card().dismissCardNoRedir();
        alerts().render();
        showToast('success', response?.msg ?? '', ABOVE_CARDS);
      },
      refused: (msg = this.getText('panel.refused')) => showToast('failure', msg, ABOVE_CARDS),
      refresh: () => {
        card().dismissCardNoRedir();
        alerts().refresh();
      },
    });
  }
}
