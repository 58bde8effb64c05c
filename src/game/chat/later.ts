import { OrrinMobile } from '../application';
import type { Addressee, ChatContext } from './chat-view';
import { ChatPage } from './frame/chat-page';

// Pages that the chat doesn't have yet.

declare module '../../framework/names' {
  interface ViewKeys {
    chat_groups_view: 'ChatGroupsView';
    message_view: 'MessageView';
  }
}

abstract class LaterPage extends ChatPage {
  protected abstract readonly title: string;

  override render(..._args: unknown[]): void {
    this.show();
  }

  protected show(context?: ChatContext): void {
    this.open({ title: this.title, content_html: this.framework.html('chat_later_template'), context });
  }
}

export class ChatGroupsView extends LaterPage {
  protected title = 'Groups';

  override render(_group?: string | number): void {
    super.render();
  }
}

export class MessageView extends LaterPage {
  protected title = 'Messages';

  override render(_inbox?: 'admin'): void {
    this.title = 'Messages';
    this.show('msg_view');
  }

  /** Who has come past the rooms doesn't go back to them. */
  override goBack(): void {
    if (OrrinMobile.isCurrentContext('msg_view')) this.leave();
    else super.goBack();
  }

  renderPublicComposer({ name }: Addressee): void {
    this.title = name;
    this.show();
  }

  renderPrivateComposer(player: Addressee): void {
    this.renderPublicComposer(player);
  }
}
