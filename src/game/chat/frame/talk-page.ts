import $ from 'jquery';
import { now } from '../../application/formatting/clock';
import { Composer, openPanel, showFormError } from '../../shell';
import type { ChatMessage } from '../../shell/chat';
import { showToast } from '../../views/notices';
import { numberIn } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import { chatEngine } from '../screens';
import { type ChatHandlers, ChatPage } from './chat-page';
import { drawMessage } from './message';
import { isOwn, type Outbox } from './outbox';

/** Shortest time in milliseconds between two automatic reconnections. */
const MIN_RECONNECT_PAUSE = 10_000;
/** Number of messages on the page. Older ones are removed unless the player is reading them. */
const MAX_MESSAGES = 200;
/** Seconds by which the clocks of the device and the server may differ. */
const CLOCK_TOLERANCE = 60;

/** Whether a message was sent, or why it wasn't. */
export interface Posted {
  txn: boolean;
  msg?: string;
}

/**
 * Base of the pages on which players chat: the rooms and the groups. Their markup has `{{> chat_talk_template}}`. New
 * messages are shown only after the history has come.
 */
@view<TalkPage>({ events: { 'click .bb-message-more': 'displayMorePanel' } })
export abstract class TalkPage extends ChatPage {
  /** The history of the room or group has arrived. */
  protected hasHistory = false;
  /** When the page last reconnected by itself, in milliseconds since 1970. */
  private reconnectedAt = 0;
  /** Stored outside the page, which is removed when the session ends: the same player may sign in again. */
  protected abstract readonly outbox: Outbox;
  protected readonly composer = new Composer({
    post: (text, board) => this.post(text, board),
    posted: () => this.showSent(),
    ids: { field: 'messageInput', send: 'send' },
    isUnlimited: true,
  });

  protected override handlers(): ChatHandlers {
    const inherited = super.handlers();
    return {
      ...inherited,
      chat_message: (message) => this.addMessage(message),
      history: (messages, extra) => this.showHistory(messages, extra),
      server_response: (...response) => {
        inherited.server_response?.(...response);
        const refused = this.outbox.takeRefused();
        if (refused) this.composer.restoreText(refused.text, refused.board);
      },
      connection_lost: (isIntended) => this.reconnect(isIntended),
    };
  }

  displayMorePanel({ currentTarget }: ViewEvent): void {
    const { uid = '', name = '' } = currentTarget.dataset;
    openPanel('chat_panel_view', 'ChatPanelView', (panel) => panel.render(uid, name));
  }

  /** Reconnects once by itself. If that connection breaks soon as well, the player has to tap "Try Again". */
  private reconnect(isIntended: boolean): void {
    const attempt = () => this.connect();
    if (isIntended || Date.now() - this.reconnectedAt < MIN_RECONNECT_PAUSE) this.showUnreachable(attempt);
    else this.waitFor(attempt);
    this.reconnectedAt = Date.now();
  }

  /** Clears the page until the next history comes. */
  protected clearMessages(): void {
    this.hasHistory = false;
    this.outbox.markHistoryRequest();
    this.messages.empty();
    this.updateRows();
  }

  protected showHistory(messages: ChatMessage[], extra?: ChatMessage | 0): void {
    this.restoreLostMessages(messages);
    this.drawHistory(messages, extra);
  }

  protected drawHistory(messages: ChatMessage[], extra?: ChatMessage | 0): void {
    const follows = !this.hasHistory || this.isAtEnd;
    const shown = messages.filter(({ flag }) => Number(flag) !== 1);
    if (extra && Number(extra) !== 0 && (!messages.length || chatEngine().getRoom() === 'job')) shown.push(extra);
    this.hasHistory = true;
    this.finishWaiting();
    // Remove the error that the chat can't be reached.
    showFormError(this.$('#chatFooter'), '');
    const { scrollTop = 0, scrollHeight = 0 } = this.viewport[0] ?? {};
    this.messages.html(shown.map(drawMessage).join(''));
    if (!this.messages.children().length) this.showNoMessages();
    this.updateRows();
    if (follows) this.scrollToEnd();
    // After a reconnection the history has the latest messages only. Keep the distance to the end.
    else this.viewport.scrollTop(scrollTop + this.viewport.prop('scrollHeight') - scrollHeight);
  }

  /** Puts messages that were lost with a connection back into the field. */
  private restoreLostMessages(history: ChatMessage[]): void {
    const lost = this.outbox.takeLost(this.composer.board, history);
    if (!lost.length) return;
    this.composer.restoreText(lost.map(({ text }) => text).join(' '));
    showToast('failure', this.getText('composer.not_sent'));
  }

  /** Says that the room is still empty. */
  protected showNoMessages(): void {
    this.$('#chat_status').html(this.markup('chat_no_messages_template', 'chat'));
  }

  /** Called after each change of the messages, so that a page can filter them. */
  protected updateRows(): void {}

  protected get messages(): JQuery {
    return this.$('#chat_messages');
  }

  private addMessage(message: ChatMessage): void {
    if (!this.hasHistory) return;
    if (isOwn(message)) this.outbox.confirm(message);
    const row = drawMessage(message);
    if (!row) return;
    const follows = this.isAtEnd;
    this.finishWaiting();
    $(row).addClass('arriving').appendTo(this.messages);
    if (follows) this.messages.children().slice(0, -MAX_MESSAGES).remove();
    this.updateRows();
    if (follows) this.scrollToEnd();
  }

  protected async post(text: string, board: string): Promise<Posted> {
    const engine = chatEngine();
    const plain = engine.stripTags(text).trim();
    if (!plain) return { txn: false, msg: this.getText('chat.only_markup') };
    this.log('send_message');
    const last = this.messages.find('.own time').last().attr('data-ts');
    const since = this.hasHistory ? numberIn(last) : now() - CLOCK_TOLERANCE;
    if (!(await engine.postMessage(plain))) return { txn: false, msg: this.getText('chat.not_sent') };
    this.outbox.add({ text, plain, board, since });
    return { txn: true };
  }
}
