import $ from 'jquery';
import type { Answers } from '../../../../framework/names';
import { OrrinMobile, player } from '../../../application';
import { Composer, findSent, qPostForm } from '../../../shell';
import { isSameId, listOf } from '../../../views/server-values';
import { view } from '../../../views/zep-view';
import { letters } from '../../screens';
import type { SupportAnswer, SupportTicket } from '../answers';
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
    const { ticket } = this;
    OrrinMobile.logAnalyticsEvent('messages', { action: 'send_squad_message' });
    const data = {
      message,
      conv_id: ticket._id,
      user_id: player().get('u_id'),
      ts: Math.floor(Date.now() / 1000),
    };
    const answer = await qPostForm(this, 'send_supportpm_message', data, { suppress_load_fn: true }).catch((reason) =>
      findSent('get_admin_messages/', (answer) => countOwn(ticketIn(answer, ticket._id)) > countOwn(ticket), reason),
    );
    OrrinMobile.logAnalyticsEvent('messages', { action: 'sent' });
    return answer;
  }

  private supportPMSendResponse(answer: Answers['send_supportpm_message']): void {
    $('#support_pm_icon').addClass('hide');
    const ticket = ticketIn(answer, answer.c_id ?? this.ticket._id);
    this.showSent();
    if (ticket) this.draw(ticket);
  }
}

const ticketIn = ({ msgs }: SupportAnswer, id: SupportTicket['_id']): SupportTicket | undefined =>
  listOf(msgs).find(({ data }) => isSameId(data?._id, id))?.data;
const countOwn = (ticket?: SupportTicket): number =>
  listOf(ticket?.messages).filter(({ user }) => isOwn({ fu_id: user })).length;
