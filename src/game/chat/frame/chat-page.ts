import $ from 'jquery';
import _ from 'underscore';
import type { Markup } from '../../../framework/names';
import { addLayer, OrrinMobile } from '../../application';
import { chat, inlineCard } from '../../application/navigation/screens';
import { view } from '../../views/zep-view';
import type { ChatContext, ChatView } from '../chat-view';
import type { ReceiverEvent, ReceiverEvents } from '../engine/receivers';
import { LinkFollower } from '../links/link-follower';
import { chatEngine } from '../screens';
import { keepAgesCurrent } from './ages';
import { keepScrollPosition } from './keyboard';

/** Pixels from the end within which the page scrolls along with new messages. */
const MAX_DISTANCE_FROM_END = 100;

/** A page's handlers for events of the chat. */
export type ChatHandlers = { [N in keyof ReceiverEvents]?: (...args: ReceiverEvents[N]) => void };

interface Page {
  title: string;
  content_html: Markup;
  context?: ChatContext;
}

/**
 * Base of the chat's pages. Each page has the same frame:
 *
 *   this.open({ title: this.getText('chat.groups'), content_html: this.markup('chat_groups_template', 'chat') });
 *   this.waitFor(() => chatEngine().emit('get_all_groups_list', [1, 'count', 'desc']));
 *
 * A page receives events of the chat while it is open. Going back leads to the rooms, unless the page overrides `goBack`.
 */
@view<ChatPage>({ events: { 'click #chat_close_button': 'leave', 'click #chat_back_button': 'goBack' } })
export abstract class ChatPage extends LinkFollower {
  /** The request whose answer the page is waiting for. */
  protected pendingRequest?: () => Promise<boolean>;

  protected handlers(): ChatHandlers {
    return {
      server_response: (_one, _two, text) => inlineCard().render('modal', `${text ?? ''}`.replace('Please', '').trim()),
      removed_from_group: (name) => this.showRemoval(name),
      // The awaited answer can't arrive any more.
      connection_lost: () => void (this.pendingRequest && this.showUnreachable(this.pendingRequest)),
    };
  }

  showRemoval(name: string): void {
    // The card's text is markup, but a player has typed the name.
    inlineCard().render('modal', `${this.getText('chat.removed_from')} ${_.escape(name)}`);
  }

  handleChatEvent([name, args]: ReceiverEvent): void {
    (this.handlers()[name] as ((...args: unknown[]) => void) | undefined)?.(...args);
  }

  goBack(): void {
    chat().render('world');
  }

  leave(): void {
    chat().hardClose();
  }

  protected open({ title, content_html, context }: Page, isFirst = false): void {
    const frame = this.markup('chat_modal_container_template', 'chat', { title, content_html, isFirst });
    (chat() as ChatView).show(this, frame, context);
    for (const viewport of this.viewport) {
      keepScrollPosition(viewport);
      keepAgesCurrent(viewport);
    }
    // The device's back button does the same as the page's own.
    if (!isFirst) addLayer(this, { close: this.goBack, leave: () => {}, isScreen: true });
  }

  protected setTitle(title: string): void {
    this.$('.title-bar > h1').text(title);
  }

  /** Sends a request and shows "Connecting..." until the page calls `finishWaiting`. */
  protected async waitFor(attempt: () => Promise<boolean>): Promise<void> {
    const isPresent = this.trackPresence();
    this.pendingRequest = attempt;
    this.drawStatus(this.markup('chat_connecting_template', 'chat'));
    if (!(await attempt()) && isPresent()) this.showUnreachable(attempt);
  }

  protected showUnreachable(attempt: () => Promise<boolean>): void {
    this.pendingRequest = undefined;
    this.drawStatus(this.markup('chat_unreachable_template', 'chat', { is_off: chatEngine().isSwitchedOff() }));
    this.$('#chat_try_again').on('click', () => this.waitFor(attempt));
  }

  /** Draws a status below the messages. Scrolls to it if the player has read to the end. */
  private drawStatus(markup: Markup): void {
    const follows = this.isAtEnd;
    this.$('#chat_status').html(markup);
    if (follows) this.scrollToEnd();
  }

  protected finishWaiting(): void {
    this.pendingRequest = undefined;
    this.$('#chat_status').empty();
  }

  /** Connects if there is no connection. */
  protected connect(): Promise<boolean> {
    return chatEngine().qSetup(this.framework);
  }

  protected get viewport(): JQuery {
    return this.$('#chat_viewport');
  }

  /** Whether the player has read to the end. The page then scrolls along with new messages. */
  protected get isAtEnd(): boolean {
    const { scrollHeight = 0, scrollTop = 0, clientHeight = 0 } = this.viewport[0] ?? {};
    return scrollHeight - scrollTop - clientHeight < MAX_DISTANCE_FROM_END;
  }

  protected scrollToEnd(): void {
    this.viewport.scrollTop(this.viewport.prop('scrollHeight'));
  }

  /** Shows for a moment that the message was sent. */
  protected showSent(): void {
    if (OrrinMobile.shouldDisableAnimations()) return;
    const flash = $(this.markup('message_sent_template', 'chat')).appendTo(this.el);
    flash.one('animationend', () => flash.remove());
  }
}
