import $ from 'jquery';
import type { Markup } from '../../../framework/names';
import { OrrinMobile, player } from '../../application';
import { chat } from '../../application/navigation/screens';
import { openPanel } from '../../shell';
import { numberIn } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import { ChatPage } from '../frame/chat-page';
import { letters } from '../screens';
import type { InboxMessage, LetterKind } from './answers';

export const INBOXES = ['clan', 'public', 'admin'] as const;
export type Inbox = (typeof INBOXES)[number];

/** Base of the pages with letters. They have the tabs of the inboxes at the top. */
@view<LettersPage>({
  events: {
    'click #letter_tabs > a': 'showInbox',
    'click .bb-message-more': 'displayMorePanel',
  },
})
export abstract class LettersPage extends ChatPage {
  protected inbox: Inbox = 'clan';

  showInbox({ currentTarget }: ViewEvent): void {
    letters().render(currentTarget.dataset.inbox);
  }

  /** Closes the chat if the player has opened the letters directly, and not from a room. */
  override goBack(): void {
    if (OrrinMobile.isCurrentContext('msg_view')) this.leave();
    else chat().render();
  }

  /** Opens the page with an empty list. */
  protected openFrame(inbox: Inbox, title: string, isConversation = true): void {
    this.inbox = inbox;
    const content_html = this.framework.html('letters_template', { isConversation });
    this.open({ title, content_html, context: isConversation ? 'chat_view' : 'msg_view' });
    this.drawTabs();
  }

  /** Draws the tabs with the numbers of new letters, which any answer may change. */
  protected drawTabs(): void {
    const { notifications, admin_message_count, has_admin } = player().attributes;
    const { squad_message_count: clan, public_message_count: others } = notifications ?? {};
    const isCounted = clan !== undefined && others !== undefined;
    const counts = { clan: isCounted && clan, public: isCounted && others, admin: admin_message_count };
    const shown = INBOXES.filter((inbox) => inbox !== 'admin' || has_admin);
    const open = shown.includes(this.inbox) ? this.inbox : 'public';
    const tabs = shown.map((inbox) => ({
      inbox,
      name: this.getText(`message_view.${inbox}_tab`),
      count: Math.max(0, numberIn(counts[inbox])),
      isOpen: inbox === open,
    }));
    this.$('#letter_tabs').html(this.framework.html('letter_tabs_template', { tabs }));
  }

  /** Stores on the device which letters the player has seen. */
  protected markViewed(kind: LetterKind, ts: unknown, shown: InboxMessage[] = []): void {
    const { framework } = this;
    const seen = Object.fromEntries(shown.flatMap(({ md5 }) => (md5 ? [[md5, true]] : [])));
    framework.writeObject(`${kind}_msg_history`, { ...framework.getObject(`${kind}_msg_history`), ...seen });
    framework.writeString(`last_viewed_${kind}`, String(ts ?? ''));
  }

  protected drawContent(markup: Markup): void {
    this.$('#message_content').html(markup);
  }

  displayMorePanel({ currentTarget }: ViewEvent): void {
    const { uid: fu_id = '', ts = '', kind, local } = currentTarget.dataset;
    const row = $(currentTarget).closest('.letter');
    const isPresent = this.trackPresence();
    const letter = {
      fu_id,
      ts,
      msg_type: kind as LetterKind,
      is_local: Boolean(local),
      cb: () => this.removeLetter(row),
      refresh: () => isPresent() && this.reload(),
    };
    openPanel('message_panel_view', 'MessagePanelView', (panel) => panel.render(letter));
  }

  protected removeLetter(letter: JQuery): void {
    letter.remove();
  }

  protected reload(): void {
    letters().render(this.inbox);
  }
}
