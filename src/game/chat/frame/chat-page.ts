import $ from 'jquery';
import type { Markup } from '../../../framework/names';
import { addLayer, OrrinMobile } from '../../application';
import { chat, inlineCard } from '../../application/navigation/screens';
import { view } from '../../views/zep-view';
import type { ChatContext, ChatView } from '../chat-view';
import type { ReceiverEvent, ReceiverEvents } from '../engine/receivers';
import { LinkFollower } from '../links/link-follower';
import { chatEngine } from '../screens';
import { keepAges } from './ages';
import { keepSight } from './keyboard';

/** Pixels from the end within which the player follows what is said. */
const NEAR = 100;

/** What a page does when the chat says something. */
export type Hearing = { [N in keyof ReceiverEvents]?: (...args: ReceiverEvents[N]) => void };

interface Page {
  title: string;
  content_html: Markup;
  context?: ChatContext;
}

/**
 * One of the chat's pages, each with the frame around it:
 *
 *   this.open({ title: this.getText('chat.groups'), content_html: this.markup('chat_groups_template', 'chat') });
 *   this.reach(() => chatEngine().emit('get_all_groups_list', [1, 'count', 'desc']));
 *
 * It hears the chat as long as it is open, and leads back to the rooms unless it says otherwise.
 */
@view<ChatPage>({ events: { 'click #chat_close_button': 'leave', 'click #chat_back_button': 'goBack' } })
export abstract class ChatPage extends LinkFollower {
  /** The request whose answer the page is waiting for. */
  private awaited?: () => Promise<boolean>;

  protected hearing(): Hearing {
    return {
      server_response: (_one, _two, text) => inlineCard().render('modal', `${text ?? ''}`.replace('Please', '').trim()),
      removed_from_group: (name) => this.tellRemoval(name),
      // The answer would have come on the connection that has just ended.
      line_lost: () => void (this.awaited && this.fail(this.awaited)),
    };
  }

  tellRemoval(name: string): void {
    inlineCard().render('modal', `${this.getText('chat.removed_from')} ${name}`);
  }

  hear([name, args]: ReceiverEvent): void {
    (this.hearing()[name] as ((...args: unknown[]) => void) | undefined)?.(...args);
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
      keepSight(viewport);
      keepAges(viewport);
    }
    // The device's back button does what the page's own does.
    if (!isFirst) addLayer(this, { close: this.goBack, leave: () => {}, isScreen: true });
  }

  protected setTitle(title: string): void {
    this.$('.title-bar > h1').text(title);
  }

  /** Says below what is there that the page waits for the chat, until it has `reached` it. */
  protected async reach(attempt: () => Promise<boolean>): Promise<void> {
    const isPresent = this.trackPresence();
    this.awaited = attempt;
    this.tellBelow(this.markup('chat_connecting_template', 'chat'));
    if (!(await attempt()) && isPresent()) this.fail(attempt);
  }

  protected fail(attempt: () => Promise<boolean>): void {
    this.awaited = undefined;
    this.tellBelow(this.markup('chat_unreachable_template', 'chat', { is_off: chatEngine().isSwitchedOff() }));
    this.$('#chat_try_again').on('click', () => this.reach(attempt));
  }

  /** Who has read to the end sees it. */
  private tellBelow(markup: Markup): void {
    const follows = this.isAtEnd;
    this.$('#chat_status').html(markup);
    if (follows) this.scrollToEnd();
  }

  protected reached(): void {
    this.awaited = undefined;
    this.$('#chat_status').empty();
  }

  /** Opens a line where there is none: it ends by itself at times. */
  protected connect(): Promise<boolean> {
    return chatEngine().qSetup(this.framework);
  }

  protected get viewport(): JQuery {
    return this.$('#chat_viewport');
  }

  /** Whoever reads further up isn't moved by what comes. */
  protected get isAtEnd(): boolean {
    const { scrollHeight = 0, scrollTop = 0, clientHeight = 0 } = this.viewport[0] ?? {};
    return scrollHeight - scrollTop - clientHeight < NEAR;
  }

  protected scrollToEnd(): void {
    this.viewport.scrollTop(this.viewport.prop('scrollHeight'));
  }

  /** What the player wrote has left. */
  protected flash(): void {
    if (OrrinMobile.shouldDisableAnimations()) return;
    const flash = $(this.markup('message_sent_template', 'chat')).appendTo(this.el);
    flash.one('animationend', () => flash.remove());
  }
}
