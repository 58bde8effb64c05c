import $ from 'jquery';
import type { Markup } from '../../framework/names';
import { closeLayers, enterContext, OrrinMobile } from '../application';
import type { ChatColors, ChatRoom, ShopRecord } from '../shell/chat';
import { ZEPView } from '../views/zep-view';
import type { ReceiverEvent } from './engine/receivers';
import type { ChatPage } from './frame/chat-page';
import * as pages from './screens';

/** The player who gets a message. */
export interface Addressee {
  u_id: number | string;
  name: string;
}

/** Contexts of the chat. The first one is the default. */
const CONTEXTS = ['chat_view', 'msg_view'] as const;
export type ChatContext = (typeof CONTEXTS)[number];

/** Opens and closes the chat, which covers the game. Each of its pages is a view of its own. */
export class ChatView extends ZEPView {
  private page?: ChatPage;

  /** The colours in the shop, by id. */
  get chat_shop_details(): ChatColors {
    return pages.colors().chat_shop_details;
  }

  // --- opening

  /** Opens a room, or the last one if none is given. */
  override render(room?: ChatRoom | false, group?: string | number | null, shop: ShopRecord = {}): void {
    pages.colors().update(shop);
    if (room === 'groups') pages.groups().render(group ?? undefined);
    else pages.rooms().render(room || undefined);
  }

  renderMessages(inbox?: 'admin'): void {
    pages.letters().render(inbox);
  }

  renderPublicMessageComposer(player: Addressee): void {
    pages.letters().renderPublicComposer(player);
  }

  renderPrivateMessageComposer(player: Addressee): void {
    pages.letters().renderPrivateComposer(player);
  }

  /** Replaces the current page. The pages call this when they open. */
  show(page: ChatPage, markup: Markup, context: ChatContext = 'chat_view'): void {
    if (!this.isOpen) {
      closeLayers();
      this.setElement($('<div id="chat_modal_wrapper" class="cover"></div>').prependTo('#mobile_wrapper'));
    }
    // The engine removes all receivers when it disconnects.
    pages.chatEngine().registerReceiver(this);
    this.page = page;
    page.setElement($(markup));
    this.$el.empty().append(page.el);
    enterContext(this, 'fullscreen', this.context ?? context, {
      // The screen below the chat stays as it is.
      dont_trigger_outgoing_cb: true,
      prevent_redirect: true,
      revertable_targets: ['profile_modal_view'],
    });
  }

  // --- closing

  close(): void {
    this.$el.remove();
    pages.chatEngine().leaveClosedRoom();
  }

  /** Closes the chat and everything over it. */
  hardClose(): void {
    if (!this.isOpen) return;
    closeLayers();
    if (this.context) OrrinMobile.revertContext(this.context);
    this.close();
  }

  // --- events of the chat

  /** Passes an event to the current page. Nothing happens while the chat is closed. */
  chatEvent(...event: ReceiverEvent): void {
    if (this.isOpen) this.page?.handleChatEvent(event);
  }

  private get isOpen(): boolean {
    return this.el.isConnected;
  }

  private get context(): ChatContext | undefined {
    return CONTEXTS.find((name) => OrrinMobile.isCurrentContext(name));
  }
}
