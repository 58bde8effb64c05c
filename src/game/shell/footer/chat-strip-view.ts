import $ from 'jquery';
import { platform } from '../../../platform';
import { OrrinMobile } from '../../application';
import * as screens from '../../application/navigation/screens';
import type { User } from '../../models';
import { askInBackground } from '../../views/requests';
import { view, ZEPView } from '../../views/zep-view';
import { type ChatColors, type ChatMessage, loadChat, nameColor, openChat } from '../chat';

const MAX_MESSAGES = 3;

/** First delay before the chat reconnects. A random part is added, so that not all players reconnect at once. */
const MIN_RECONNECT_MS = 3000;
const MAX_RECONNECT_MS = 60_000;

/** Events of the chat engine, each with its arguments in an array. */
type ChatEvent =
  | [name: 'history', [messages: ChatMessage[]]]
  | [name: 'chat_message', [message: ChatMessage]]
  | [name: 'connection_lost', [isMeant: boolean]];

/** The strip of chat messages above the footer's buttons, and the tab that hides it. */
@view<ChatStripView>({
  events: { 'click #chat_footer_toggle': 'toggleChat', 'click #chat_footer_contents': 'launchChat' },
})
export class ChatStripView extends ZEPView<User> {
  chat_displayed = false;
  /** The latest messages, newest first. Undefined until the chat server has sent the history, which may be empty. */
  chat_messages?: ChatMessage[];
  private colors?: Promise<ChatColors>;
  private reconnectDelay = MIN_RECONNECT_MS;

  /** Called by the chat engine, also for events that don't matter here. */
  chatEvent(...[name, args]: ChatEvent): void {
    if (name === 'history' || name === 'chat_message') this.updateChat(args[0]);
    else if (name === 'connection_lost' && !args[0]) this.scheduleReconnect();
  }

  /** Reconnects to the chat after a delay, which doubles with every failure. */
  scheduleReconnect(): void {
    if (!platform.sockets) return;
    setTimeout(
      () => {
        const engine = this.framework.fetchObject('chat_engine');
        if (!engine) return;
        if (engine.receivers.includes(this)) OrrinMobile.qWakeChat();
      },
      this.reconnectDelay * (1 + Math.random()),
    );
    this.reconnectDelay = Math.min(2 * this.reconnectDelay, MAX_RECONNECT_MS);
  }

  /** Replaces the messages with a history, or adds a single message. */
  updateChat(news: ChatMessage[] | ChatMessage): void {
    this.reconnectDelay = MIN_RECONNECT_MS;
    const messages = Array.isArray(news)
      ? news.filter(({ flag }) => Number(flag) !== 1).reverse()
      : [news, ...(this.chat_messages ?? [])];
    const engine = this.framework.fetchObject('chat_engine');
    const muted = engine ? (engine.mutedUsersLocal || []).map(String) : [];
    this.chat_messages = messages.filter(({ u_id }) => !muted.includes(String(u_id))).slice(0, MAX_MESSAGES);
    this.showChat();
    if (!Array.isArray(news) && !this.chat_displayed) this.$('#chat_footer_toggle').addClass('highlight');
  }

  /** Removes the messages at the end of a session: they may be private to the player's guild. */
  protected clearMessages(): void {
    this.chat_messages = undefined;
    this.$('#chat_footer_contents').empty();
  }

  showChat(): void {
    this.displayChat();
    this.renderChat();
  }

  /** Draws the messages. Until the chat has been opened once, the colours of names must be loaded first. */
  async renderChat(): Promise<void> {
    const { chat_shop_details } = screens.chat();
    const colors = Object.keys(chat_shop_details).length ? chat_shop_details : await this.loadColors();
    const engine = this.framework.fetchObject('chat_engine');
    if (!engine) {
      this.slideChat(false);
      return;
    }
    const lines = (this.chat_messages ?? []).map((message) => {
      const line = engine.parseMessage(message);
      return this.framework.html('home_chat_msg', { ...line, color_class: nameColor(line.chat_color, colors) });
    });
    this.$('#chat_footer_contents').html(lines.reverse().join(''));
  }

  /** Shows the strip, unless the player has hidden it or is in the tutorial. */
  displayChat(): void {
    const locked = this.model.isInFtue();
    const away = locked || this.framework.isFlagSet('hide_chat');
    this.$('.footer-tab').toggleClass('hide', locked);
    this.slideChat(!away);
  }

  toggleChat(): void {
    const { framework } = this;
    if (this.model.isInFtue()) {
      screens.inlineCard().render('modal', this.getText('inline_card.locked_msg'));
      return;
    }
    this.slideChat(!this.chat_displayed);
    if (this.chat_displayed) framework.deleteItem('hide_chat');
    else framework.setFlag('hide_chat');
    this.$('#chat_footer_toggle').removeClass('highlight');
  }

  launchChat(): void {
    loadChat('FooterView.launchChat', openChat);
  }

  /** Loads the colours of names, once. */
  private loadColors(): Promise<ChatColors> {
    this.colors ??= askInBackground('do_load_mobile_chat/', { req_id: 'FooterView.renderChat' }).then(
      (answer) => answer?.mobile_shop_data ?? {},
    );
    return this.colors;
  }

  private slideChat(up: boolean): void {
    this.chat_displayed = up;
    if (up) this.$('#chat_footer').removeClass('hide');
    this.$('#chat_footer, .footer-tab').toggleClass('translate-y-35', !up);
    $('#page_wrapper').toggleClass('chat-footer-padding', up).toggleClass('chat-footer-no-padding', !up);
  }
}
