import $ from 'jquery';
import type { Answers } from '../../../framework/names';
import { player } from '../../application';
import { card, menu } from '../../application/navigation/screens';
import { ABOVE_CARDS, findSent, qPostForm, showToast, submitForm } from '../../shell';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import { invites } from './screens';

/** The form for a friend's invite code, which makes the friend an ally. */
@view<InviteInputCodeView>({
  events: {
    'focus #invite_code': 'focusField',
    'click #bb_view_accounts': 'viewAccounts',
    'click #bb_submit_invite_code': 'submitCode',
  },
})
export class InviteInputCodeView extends ZEPView {
  readonly injectable = true;

  override render(): this {
    this.setElement($(this.markup('submit_code_modal_template', 'invite')));
    return this;
  }

  focusField(): void {
    this.$('#invite_failure_response, #invite_failure_msg').addClass('hide');
    this.$('#invite_code').removeClass('wrong');
  }

  viewAccounts(): void {
    card().dismissCardNoRedir();
    menu().menuServer();
  }

  async submitCode(tap: ViewEvent): Promise<void> {
    this.focusField();
    const field = this.$('#invite_code');
    const code = `${field.val() ?? ''}`.trim();
    const answer = await submitForm(
      tap,
      () => this.send(code ? { code } : {}),
      ({ submit_code_response: result }) => result?.txn === true || this.refuse(result?.msg),
    );
    // The friend may have joined even if the answer got lost.
    invites().refresh();
    if (answer) field.val('');
  }

  /** Sends the code. Toasts tell the result, because the card for a lost connection may have replaced the form. */
  private async send(data: object): Promise<Answers['do_submit_invite_code/']> {
    const { el } = this;
    const { gen_friend: allies = 0 } = player().attributes;
    try {
      const answer = await qPostForm(this, 'do_submit_invite_code/', data).catch((reason) =>
        this.findNewAlly(allies, reason),
      );
      if (answer?.submit_code_response?.txn === true)
        showToast('success', this.getText('invite.invite_sent'), ABOVE_CARDS);
      return answer;
    } catch (reason) {
      // The form shows this by itself.
      if (!el.isConnected) showToast('failure', this.getText('panel.no_answer'), ABOVE_CARDS);
      throw reason;
    }
  }

  /** After a lost answer, finds out whether the player has more allies than before. Fails with the `reason` if not. */
  private async findNewAlly(before: number, reason: unknown): Promise<Answers['do_submit_invite_code/']> {
    await findSent('refresh_user/', () => (player().get('gen_friend') ?? 0) > before, reason);
    return { submit_code_response: { txn: true, msg: '' } };
  }

  /** Also shows the button to the accounts, in case the player has signed in with the wrong one. */
  private refuse(reason?: string): string {
    const text = this.getText('invite.invalid_code');
    showToast('failure', text, ABOVE_CARDS);
    this.$('#invite_failure_response').removeClass('hide');
    this.$('#invite_code').addClass('wrong');
    return reason || text;
  }
}
