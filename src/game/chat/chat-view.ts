import $ from 'jquery';
import type { Markup } from '../../framework/names';
import { closeLayers, enterContext, OrrinMobile } from '../application';
import type { ChatColors, ChatRoom, ShopRecord } from '../shell/chat';
import { ZEPView } from '../views/zep-view';
import type { ReceiverEvent } from './engine/receivers';
import type { ChatPage } from './frame/chat-page';
import * as pages from './screens';

/** Whom a message is for. */
export interface Addressee {
  u_id: number | string;
  name: string;
}

/** Where the player is while the chat is open: most ways lead to the first. */
const CONTEXTS = ['chat_view', 'msg_view'] as const;
export type ChatContext = (typeof CONTEXTS)[number];

/** Where others find the chat, which lies over the game: each page of it is a view of its own. */
export class ChatView extends ZEPView {
  private page?: ChatPage;

  /** The colours on sale, by id. */
  get chat_shop_details(): ChatColors {
    return pages.colors().chat_shop_details;
  }

  // --- opening

  /** Without a room, the one that was open last. */
  override render(room?: ChatRoom | false, group?: string | number | null, shop: ShopRecord = {}): void {
    pages.colors().take(shop);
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

  /** For the pages: puts one of them in place of the one before. */
  show(page: ChatPage, markup: Markup, context: ChatContext = 'chat_view'): void {
    if (!this.isOpen) {
      closeLayers();
      this.setElement($('<div id="chat_modal_wrapper" class="cover"></div>').prependTo('#mobile_wrapper'));
    }
    // It forgets all of them when it disconnects.
    pages.chatEngine().registerReceiver(this);
    this.page = page;
    page.setElement($(markup));
    this.$el.empty().append(page.el);
    enterContext(this, 'fullscreen', this.context ?? context, {
      // What lies below stays as it is.
      dont_trigger_outgoing_cb: true,
      prevent_redirect: true,
      revertable_targets: ['profile_modal_view'],
    });
  }

  // --- closing

  close(): void {
    this.$el.remove();
  }

  /** With all that lies over it. */
  hardClose(): void {
    if (!this.isOpen) return;
    closeLayers();
    if (this.context) OrrinMobile.revertContext(this.context);
    this.close();
  }

  // --- hearing

  /** Whatever comes for a page that the player has left draws nothing. */
  chatEvent(...event: ReceiverEvent): void {
    if (this.isOpen) this.page?.hear(event);
  }

  private get isOpen(): boolean {
    return this.el.isConnected;
  }

  private get context(): ChatContext | undefined {
    return CONTEXTS.find((name) => OrrinMobile.isCurrentContext(name));
  }
}
