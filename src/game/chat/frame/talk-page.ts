import $ from 'jquery';
import { now } from '../../application/formatting/clock';
import { Composer, openPanel, showFormError } from '../../shell';
import type { ChatMessage } from '../../shell/chat';
import { showToast } from '../../views/notices';
import { numberIn } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import { chatEngine } from '../screens';
import { ChatPage, type Hearing } from './chat-page';
import { drawMessage } from './message';
import { isOwn, type Outbox } from './outbox';

/** Shortest time in milliseconds between two automatic reconnections. */
const MIN_RECONNECT_PAUSE = 10_000;
/** Messages that stay on the page while the player reads the latest ones. */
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
  /** The room's or the group's history has come. */
  protected isThere = false;
  /** When the page last reconnected by itself, in milliseconds since 1970. */
  private reconnectedAt = 0;
  /** Outlives the page, which ends with the session: the same player may sign in again. */
  protected abstract readonly outbox: Outbox;
  protected readonly composer = new Composer({
    post: (text, board) => this.post(text, board),
    posted: () => this.flash(),
    ids: { field: 'messageInput', send: 'send' },
    isUnlimited: true,
  });

  protected override hearing(): Hearing {
    const hearing = super.hearing();
    return {
      ...hearing,
      chat_message: (message) => this.add(message),
      history: (messages, extra) => this.showHistory(messages, extra),
      server_response: (...response) => {
        hearing.server_response?.(...response);
        const refused = this.outbox.takeRefused();
        if (refused) this.composer.restoreText(refused.text, refused.board);
      },
      line_lost: (isMeant) => this.reconnect(isMeant),
    };
  }

  displayMorePanel({ currentTarget }: ViewEvent): void {
    const { uid = '', name = '' } = currentTarget.dataset;
    openPanel('chat_panel_view', 'ChatPanelView', (panel) => panel.render(uid, name));
  }

  /** Reconnects once by itself. If that connection breaks soon as well, the player has to tap "Try Again". */
  private reconnect(isMeant: boolean): void {
    const attempt = () => this.connect();
    if (isMeant || Date.now() - this.reconnectedAt < MIN_RECONNECT_PAUSE) this.fail(attempt);
    else this.reach(attempt);
    this.reconnectedAt = Date.now();
  }

  /** Clears the page until the next history comes. */
  protected empty(): void {
    this.isThere = false;
    this.outbox.markHistoryRequest();
    this.messages.empty();
    this.arrange();
  }

  protected showHistory(messages: ChatMessage[], extra?: ChatMessage | 0): void {
    this.giveBackLost(messages);
    this.drawHistory(messages, extra);
  }

  protected drawHistory(messages: ChatMessage[], extra?: ChatMessage | 0): void {
    const follows = !this.isThere || this.isAtEnd;
    const shown = messages.filter(({ flag }) => Number(flag) !== 1);
    if (extra && Number(extra) !== 0 && (!messages.length || chatEngine().getRoom() === 'job')) shown.push(extra);
    this.isThere = true;
    this.reached();
    // That the chat couldn't be reached is over.
    showFormError(this.$('#chatFooter'), '');
    const { scrollTop = 0, scrollHeight = 0 } = this.viewport[0] ?? {};
    this.messages.html(shown.map(drawMessage).join(''));
    if (!this.messages.children().length) this.tellOfSilence();
    this.arrange();
    if (follows) this.scrollToEnd();
    // A new line brings the latest only: what the player reads is still as far from the end.
    else this.viewport.scrollTop(scrollTop + this.viewport.prop('scrollHeight') - scrollHeight);
  }

  /** Puts messages that were lost with a connection back into the field. */
  private giveBackLost(history: ChatMessage[]): void {
    const lost = this.outbox.takeLost(this.composer.board, history);
    if (!lost.length) return;
    this.composer.restoreText(lost.map(({ text }) => text).join(' '));
    showToast('failure', this.getText('composer.not_sent'));
  }

  /** Until somebody says something. */
  protected tellOfSilence(): void {
    this.$('#chat_status').html(this.markup('chat_no_messages_template', 'chat'));
  }

  /** After each change of the messages. */
  protected arrange(): void {}

  protected get messages(): JQuery {
    return this.$('#chat_messages');
  }

  private add(message: ChatMessage): void {
    if (!this.isThere) return;
    if (isOwn(message)) this.outbox.confirm(message);
    const row = drawMessage(message);
    if (!row) return;
    const follows = this.isAtEnd;
    this.reached();
    $(row).addClass('arriving').appendTo(this.messages);
    if (follows) this.messages.children().slice(0, -MAX_MESSAGES).remove();
    this.arrange();
    if (follows) this.scrollToEnd();
  }

  protected async post(text: string, board: string): Promise<Posted> {
    const engine = chatEngine();
    const plain = engine.stripTags(text).trim();
    if (!plain) return { txn: false, msg: this.getText('chat.only_markup') };
    this.log('send_message');
    const last = this.messages.find('.own time').last().attr('data-ts');
    const since = this.isThere ? numberIn(last) : now() - CLOCK_TOLERANCE;
    if (!(await engine.postMessage(plain))) return { txn: false, msg: this.getText('chat.not_sent') };
    this.outbox.add({ text, plain, board, since });
    return { txn: true };
  }
}
