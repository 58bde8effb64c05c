import $ from 'jquery';
import type { Answers, Path } from '../../../framework/names';
import { OrrinMobile } from '../../application';
import { idPath } from '../../application/navigation/router-requests';
import { chat, footer, inlineCard } from '../../application/navigation/screens';
import { loadInto, safeMarkup } from '../../shell';
import { askInBackground } from '../../views/requests';
import { listOf } from '../../views/server-values';
import { handleAnswer } from '../../views/transactions';
import { type ViewEvent, view } from '../../views/zep-view';
import type { Addressee } from '../chat-view';
import { conversation, publicConversation, supportTicket } from '../screens';
import type { InboxAnswer, InboxMessage, LetterKind, SupportAnswer, SupportTicket } from './answers';
import { letterVars } from './letter';
import { INBOXES, type Inbox, LettersPage } from './letters-page';
import { withEchoes } from './public/echoes';
import { ticketVars } from './support/ticket';

/** The inboxes: letters of allies, public letters, and support tickets. */
@view<MessageView>({
  events: {
    'click .bb-message-reply': 'replyToMessage',
    'click .bb-supportpm-reply': 'replyToSupportPM',
    'click .bb_accept_invite': 'joinClan',
    'click .bb_ignore_invite': 'ignoreInvite',
    'click #bb_world_chat': 'goToChat',
    'click #bb_my_mob': 'goToMob',
  },
})
export class MessageView extends LettersPage {
  private support_pms: SupportTicket[] = [];
  private admin_data: SupportAnswer['admin_data'];

  override render(name?: string): void {
    const inbox = INBOXES.find((each) => each === name) ?? 'clan';
    if (inbox === 'clan') this.fetchClanMessages();
    else if (inbox === 'public') this.fetchPublicMessages();
    else this.fetchAdminMessages();
  }

  fetchClanMessages(): void {
    this.fetch('clan', 'squad', 'get_clan_messages/', (answer) => this.renderMessages(answer, 'squad'));
  }

  fetchPublicMessages(): void {
    this.fetch('public', 'public', 'get_public_messages/', (answer) => {
      const msgs = withEchoes(listOf(answer.msgs), publicConversation().updateReplies(answer));
      this.renderMessages({ ...answer, msgs }, 'public');
    });
  }

  fetchAdminMessages(): void {
    this.fetch('admin', 'admin', 'get_admin_messages/', this.renderAdminMessages);
  }

  renderPublicComposer(player: Addressee): void {
    publicConversation().render(player);
  }

  renderPrivateComposer(player: Addressee): void {
    conversation().render(player);
  }

  private fetch<P extends Path>(
    inbox: Inbox,
    screen: LetterKind | 'admin',
    path: P,
    draw: (answer: Answers[P]) => void,
  ): void {
    OrrinMobile.setAnalyticsScreen(`message_view_${screen}`);
    this.openFrame(inbox, this.getText('message_view.title'), false);
    loadInto(this, '#message_content', path, (answer) => {
      this.drawTabs();
      draw.call(this, answer);
    });
  }

  private renderMessages({ msgs, ts }: InboxAnswer, kind: LetterKind): void {
    this.markViewed(kind, ts);
    const rows = listOf<InboxMessage>(msgs).map((letter) => letterVars(letter, { kind }));
    const empty = { [kind]: true, mob: this.getText('clan.captain_tab') };
    this.drawContent(this.markup('letter_list_template', 'message_view', { rows, empty }));
  }

  // --- letters

  replyToMessage({ currentTarget }: ViewEvent): void {
    const { uid = '', name = '', kind } = currentTarget.dataset;
    OrrinMobile.logAnalyticsEvent('messages', { action: 'reply' });
    (kind === 'public' ? publicConversation() : conversation()).render({ u_id: uid, name }, true);
  }

  joinClan(tap: ViewEvent): void {
    OrrinMobile.logAnalyticsEvent('messages', { action: 'send_invite' });
    this.answerInvite(tap, 'do_accept_invite');
  }

  ignoreInvite(tap: ViewEvent): void {
    this.answerInvite(tap, 'do_ignore_invite');
  }

  /** Answers an invitation and deletes its letter, even if the server refuses. */
  private async answerInvite(tap: ViewEvent, request: 'do_accept_invite' | 'do_ignore_invite'): Promise<void> {
    const { uid, ts } = tap.currentTarget.dataset;
    const [sender, letter] = [idPath(uid), idPath(uid, ts)];
    if (!sender || !letter) return;
    const isPresent = this.trackPresence();
    const row = $(tap.currentTarget).closest('.letter');
    const answer = await this.buy(tap, `${request}/${sender}`);
    // After a lost answer, load the letters again: they show whether the invitation is still open.
    if (answer === null && isPresent()) this.render(this.inbox);
    if (!answer) return;
    handleAnswer(answer, isPresent(), {
      draw: ({ response }) => void (response?.msg && row.find('.words').html(safeMarkup(response.msg))),
      refused: (msg = this.getText('panel.refused')) => inlineCard().render('modal_full', msg),
      refresh: 'nothing',
    });
    row.find('.bb_accept_invite, .bb_ignore_invite').remove();
    askInBackground(`delete_message/${letter}/public`);
  }

  /** Loads the inbox again after its last letter, unless the player has left it. */
  protected override removeLetter(letter: JQuery): void {
    const isShown = letter[0]?.isConnected;
    super.removeLetter(letter);
    if (isShown && !this.$('.letter').length) this.render(this.inbox);
  }

  goToChat(): void {
    chat().render('world');
  }

  goToMob(): void {
    footer().navClan();
  }

  // --- support

  private renderAdminMessages({ msgs, admin_data }: SupportAnswer): void {
    this.support_pms = listOf(msgs).flatMap(({ data }) => data ?? []);
    this.admin_data = admin_data;
    const rows = this.support_pms
      .filter(({ messages }) => listOf(messages).length)
      .map((ticket) => ticketVars(ticket, admin_data));
    this.drawContent(this.markup('letter_list_template', 'message_view', { rows, empty: { admin: true } }));
    // The latest tickets are at the end.
    this.scrollToEnd();
  }

  replyToSupportPM({ currentTarget }: ViewEvent): void {
    const ticket = this.support_pms.find(({ _id }) => String(_id) === currentTarget.dataset.ticket);
    if (ticket) supportTicket().render(ticket, this.admin_data);
  }
}
