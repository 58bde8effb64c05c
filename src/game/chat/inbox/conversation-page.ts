import $ from 'jquery';
import { OrrinMobile } from '../../application';
import { loadInto } from '../../shell';
import { listOf } from '../../views/server-values';
import type { Addressee } from '../chat-view';
import { letters } from '../screens';
import type { Conversation, InboxMessage, LetterKind } from './answers';
import { letterVars } from './letter';
import { LettersPage } from './letters-page';

type ConversationPath = `get_message_conversation/${string}`;
export const conversationPath = (u_id: number | string, kind: LetterKind): ConversationPath =>
  `get_message_conversation/${encodeURIComponent(u_id)}/${kind}`;

/** Base of the conversations between two players. */
export abstract class ConversationPage extends LettersPage {
  protected abstract readonly kind: LetterKind;
  protected partner: Addressee = { u_id: 0, name: '' };
  /** The player has opened the conversation from a letter, not from a profile. */
  protected in_reply = false;

  override render(partner: Addressee, in_reply = false): void {
    this.partner = partner;
    this.in_reply = in_reply;
    OrrinMobile.setAnalyticsScreen('message_view_history');
    this.openFrame(this.kind === 'public' ? 'public' : 'clan', partner.name);
    loadInto(this, '#message_content', this.path, (answer) => this.displayReply(answer));
  }

  override goBack(): void {
    if (this.in_reply) letters().fetchClanMessages();
    else super.goBack();
  }

  protected override reload(): void {
    this.render(this.partner, this.in_reply);
  }

  protected get path(): ConversationPath {
    return conversationPath(this.partner.u_id, this.kind);
  }

  private displayReply(answer: Conversation): void {
    const { u_id, name } = this.partner;
    this.partner = { u_id: answer.fu_id ?? u_id, name: answer.name ?? name };
    this.setTitle(this.partner.name);
    this.drawLetters(answer);
    this.offerReply(answer);
    this.scrollToEnd();
  }

  /** Draws the letters. The latest ones are at the bottom. */
  protected drawLetters({ msgs, ts }: Conversation): void {
    const sorted = listOf(msgs).reverse();
    this.drawTabs();
    this.markViewed(this.kind, ts, sorted);
    const rows = sorted.map((letter) => this.varsOf(letter));
    this.drawContent(this.markup('letter_list_template', 'message_view', { rows, partner: this.partner.name }));
  }

  protected addLetter(letter: InboxMessage): JQuery {
    const row = $(this.markup('letter_template', 'message_view', this.varsOf(letter))).appendTo(this.$('.letters'));
    this.scrollToEnd();
    return row;
  }

  private varsOf(letter: InboxMessage): object {
    return letterVars(letter, { kind: this.kind, isConversation: true });
  }

  protected abstract offerReply(answer: Conversation): void;
}
