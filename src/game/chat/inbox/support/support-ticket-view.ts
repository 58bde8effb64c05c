import $ from 'jquery';
import type { Answers } from '../../../../framework/names';
import { OrrinMobile, player } from '../../../application';
import { Composer, qPostForm } from '../../../shell';
import { askInBackground } from '../../../views/requests';
import { isSameId, listOf } from '../../../views/server-values';
import { view } from '../../../views/zep-view';
import { letters } from '../../screens';
import type { SupportTicket } from '../answers';
import { isOwn } from '../letter';
import { LettersPage } from '../letters-page';
import { type Staff, stateOf, supportVars } from './ticket';

/** The conversation in a support ticket. The player and support take turns. */
@view<SupportTicketView>({})
export class SupportTicketView extends LettersPage {
  private ticket: SupportTicket = { _id: 0, state: 0 };
  private staff: Staff;
  private readonly composer = new Composer({
    post: (text) => this.sendMessage(text),
    posted: (_text, answer) => this.supportPMSendResponse(answer),
    ids: { field: 'messageInput', send: 'bb_send_message' },
    isUnlimited: true,
  });

  override render(ticket: SupportTicket, staff: Staff): void {
    this.staff = staff;
    this.openFrame('admin', this.getText('message_view.title'));
    this.draw(ticket);
  }

  /** Goes back to the list of tickets. */
  override goBack(): void {
    letters().fetchAdminMessages();
  }

  private draw(ticket: SupportTicket): void {
    this.ticket = ticket;
    const { isOpen, ...status } = stateOf(ticket);
    const rows = listOf(ticket.messages).map((message) => supportVars(ticket, message, this.staff));
    this.$('#support_pm_status').html(this.framework.html('support_status_template', status));
    this.drawContent(this.markup('support_ticket_template', 'message_view', { rows }));
    const form = this.$('#chatFooter').toggleClass('hide', !isOpen);
    if (isOpen) this.composer.draw(form, `ticket ${ticket._id}`, { placeholder: this.getText('chat.placeholder') });
    this.scrollToEnd();
  }

  private async sendMessage(message: string): Promise<Answers['send_supportpm_message']> {
    OrrinMobile.logAnalyticsEvent('messages', { action: 'send_squad_message' });
    const data = {
      message,
      conv_id: this.ticket._id,
      user_id: player().get('u_id'),
      ts: Math.floor(Date.now() / 1000),
    };
    const answer = await qPostForm(this, 'send_supportpm_message', data, { suppress_load_fn: true }).catch((reason) =>
      this.findSent(this.ticket, reason),
    );
    OrrinMobile.logAnalyticsEvent('messages', { action: 'sent' });
    return answer;
  }

  /** After a lost answer, looks in the ticket whether the letter arrived. Fails with the `reason` if it didn't. */
  private async findSent(before: SupportTicket, reason: unknown): Promise<Answers['send_supportpm_message']> {
    const c_id = before._id;
    const answer = await askInBackground('get_admin_messages/');
    const ticket = listOf(answer?.msgs).find(({ data }) => isSameId(data?._id, c_id))?.data;
    if (!ticket || countOwn(ticket) <= countOwn(before)) throw reason;
    return { ...answer, txn: true, c_id };
  }

  private supportPMSendResponse({ msgs, c_id }: Answers['send_supportpm_message']): void {
    $('#support_pm_icon').addClass('hide');
    const tickets = listOf(msgs).flatMap(({ data }) => data ?? []);
    const ticket = tickets.find(({ _id }) => isSameId(_id, c_id));
    this.showSent();
    if (ticket) this.draw(ticket);
  }
}

const countOwn = ({ messages }: SupportTicket): number =>
  listOf(messages).filter(({ user }) => isOwn({ fu_id: user })).length;
