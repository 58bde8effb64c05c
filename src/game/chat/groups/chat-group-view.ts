import { flagIn } from '../../views/server-values';
import { view } from '../../views/zep-view';
import type { Group, GroupHistory } from '../engine/protocol';
import type { ChatHandlers } from '../frame/chat-page';
import { type Posted, TalkPage } from '../frame/talk-page';
import { chatEngine, groupForm, groupSettings, groups } from '../screens';
import { groupHandlers, sendGroupRequest } from './entering';

/** The conversation of a group. Its owner and officers also find the settings here. */
@view<ChatGroupView>({ events: { 'click .bb_group_settings': 'getSettings', 'click .bb_group_edit': 'getEdit' } })
export class ChatGroupView extends TalkPage {
  protected readonly outbox = chatEngine().outboxes.groups;
  private group?: Group['_id'];
  /** The server has let the player into the group. False while reconnecting, since the group may have been deleted. */
  private isConfirmed = false;

  /** Draws the conversation. The server sends its history again after each reconnection. */
  override render(...[messages, extra, name, group, active, owner, officer]: GroupHistory): void {
    if (!this.el.isConnected || group !== this.group) {
      this.open({ title: name, content_html: this.markup('chat_group_template', 'chat') });
      this.clearMessages();
      this.composer.draw(this.$('#chatFooter'), `group ${group}`, { placeholder: this.getText('chat.placeholder') });
    }
    this.group = group;
    this.isConfirmed = true;
    this.setTitle(name);
    const [is_owner, is_officer] = [flagIn(owner), flagIn(officer)];
    const vars = { active, runs: is_owner || is_officer, is_owner };
    this.$('#chat_group_bar').html(this.markup('chat_group_bar_template', 'chat', vars));
    this.showHistory(messages, extra);
  }

  protected override handlers(): ChatHandlers {
    const inherited = super.handlers();
    return {
      ...inherited,
      ...groupHandlers,
      groups_history: (...history) => this.render(...history),
      // This history belongs to the previous room, or repeats that of `groups_history`.
      history: undefined,
      group_settings: (...settings) => groupSettings().render(...settings),
      group_edit: (...group) => groupForm().edit(...group),
      connection_lost: (isIntended) => {
        this.isConfirmed = false;
        inherited.connection_lost?.(isIntended);
      },
      server_response: (...response) => {
        if (!this.isConfirmed) groups().render();
        inherited.server_response?.(...response);
      },
    };
  }

  /** Sends messages only while the player is in the group. Otherwise they would land in another room. */
  protected override async post(text: string, board: string): Promise<Posted> {
    return this.isConfirmed ? super.post(text, board) : { txn: false, msg: this.getText('chat.not_sent') };
  }

  override goBack(): void {
    groups().render();
  }

  getSettings(): void {
    if (this.group) sendGroupRequest('get_group_settings', this.group, true);
  }

  getEdit(): void {
    if (this.group) sendGroupRequest('get_group_edit', this.group);
  }
}
