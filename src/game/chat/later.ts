import { ChatPage } from './frame/chat-page';

// Pages that the chat doesn't have yet.

declare module '../../framework/names' {
  interface ViewKeys {
    chat_groups_view: 'ChatGroupsView';
  }
}

abstract class LaterPage extends ChatPage {
  protected abstract readonly title: string;

  override render(..._args: unknown[]): void {
    this.open({ title: this.title, content_html: this.framework.html('chat_later_template') });
  }
}

export class ChatGroupsView extends LaterPage {
  protected title = 'Groups';

  override render(_group?: string | number): void {
    super.render();
  }
}
