import $ from 'jquery';
import { platform } from '../../../platform';
import { player } from '../../application';
import { pathSegment } from '../../application/navigation/router-requests';
import { showCard } from '../../application/navigation/show-card';
import { faceOf, openPanel } from '../../shell';
import { showToast } from '../../views/notices';
import { IN_BACKGROUND } from '../../views/requests';
import { flagIn, listOf } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import type { Group, GroupMember } from '../engine/protocol';
import type { ReceiverEvents } from '../engine/receivers';
import { type ChatHandlers, ChatPage } from '../frame/chat-page';
import { chatEngine } from '../screens';
import { enterGroup, groupHandlers, sendGroupRequest } from './entering';
import { allowedActions, type Role, roleOf } from './roles';

type Member = Pick<GroupMember, 'u_id' | 'name'>;

/** The settings of a group: its members, blocked players and invitations. */
@view<ChatGroupSettingsView>({
  events: {
    'click .more-info-button': 'editMember',
    'click .bb_unblock': 'unblockMember',
    'click .bb_invite_by_name': 'inviteByName',
    'click .bb_invite_by_id': 'inviteById',
    'click .bb_copy_group_url': 'copyUrl',
    'click .bb_renew_group_code': 'renewCode',
    'click .bb_back_to_group': 'goBack',
  },
})
export class ChatGroupSettingsView extends ChatPage {
  private group: Group['_id'] = '';
  private members: GroupMember[] = [];
  private ownRole: Role = 'member';
  /** The last invited name or id. It returns to the field if the invitation fails. */
  private invited = '';

  /** Draws the settings. The server sends them again after each change. */
  override render(...[members, group, _four, blocked]: ReceiverEvents['group_settings']): void {
    const me = `${player().get('u_id')}`;
    this.members = listOf(members);
    const own = this.members.find(({ u_id }) => `${u_id}` === me);
    this.ownRole = own ? roleOf(own) : 'member';
    if (!this.el.isConnected || group !== this.group) {
      this.group = group;
      const can_copy = this.framework.currentTarget() !== 'web';
      const content_html = this.markup('chat_group_settings_template', 'chat', { can_copy });
      this.open({ title: this.getText('chat.settings'), content_html });
      this.showCode();
    }
    const rows = this.members.map((member) => {
      const role = roleOf(member);
      const label = role === 'member' ? '' : this.getText(`chat.${role}`);
      return { ...member, ...faceOf(member), role: label, has_actions: allowedActions(this.ownRole, role).length > 0 };
    });
    const blockedPlayers = parseBlocked(blocked);
    this.$('#chat_group_count').text(rows.length);
    this.$('#chat_group_members').html(this.markup('chat_group_members_template', 'chat', { rows }));
    this.$('#chat_group_blocked_count').text(blockedPlayers.length);
    this.$('#chat_group_blocked').html(this.markup('chat_group_blocked_template', 'chat', { blocked: blockedPlayers }));
  }

  protected override handlers(): ChatHandlers {
    return {
      ...super.handlers(),
      ...groupHandlers,
      group_settings: (...settings) => this.render(...settings),
      group_settings_user_response_mobile: (isDone, text) => showToast(flagIn(isDone) ? 'success' : 'failure', text),
      group_invite_response: (text) => {
        const isInvited = text === 'Invite sent.';
        showToast(isInvited ? 'success' : 'failure', text);
        if (!isInvited && !this.field.val()) this.field.val(this.invited);
      },
      reconnected: () => void chatEngine().emit('get_group_settings', [this.group, true]),
    };
  }

  override goBack(): void {
    enterGroup('group_switch', this.group);
  }

  // --- members

  editMember({ currentTarget }: ViewEvent): void {
    const member = this.members.find(({ u_id }) => `${u_id}` === currentTarget.dataset.uid);
    if (!member) return;
    const actions = allowedActions(this.ownRole, roleOf(member));
    openPanel('chat_settings_user_edit', 'ChatUserEditSlideUp', (panel) => panel.render(this.group, member, actions));
  }

  async unblockMember({ currentTarget }: ViewEvent): Promise<void> {
    const isSent = await sendGroupRequest('unblock_user_from_gc', currentTarget.dataset.uid ?? '', this.group, true);
    if (isSent) $(currentTarget).closest('li').remove();
  }

  // --- inviting players

  inviteByName(): void {
    this.invite('name');
  }

  inviteById(): void {
    this.invite('id');
  }

  private async invite(by: 'name' | 'id'): Promise<void> {
    this.invited = `${this.field.val()}`.trim();
    if (!this.invited) return;
    if (await sendGroupRequest('group_invite', this.invited, this.group, by)) this.field.val('');
  }

  private get field(): JQuery {
    return this.$('#chat_invited_player');
  }

  private showCode(): void {
    this.ask(
      `do_get_gc_invite_code/${pathSegment(`${this.group}`)}`,
      ({ invite_code }) => this.$('#chat_group_code').val(invite_code ?? ''),
      { ...IN_BACKGROUND, repeats: true, place: 'code', refused: () => {} },
    );
  }

  renewCode(tap: ViewEvent): void {
    this.transact(tap, `do_update_gc_invite_code/${pathSegment(`${this.group}`)}`, {
      suppress_load_fn: true,
      expects: 'new_code',
      draw: (code) => this.$('#chat_group_code').val(code),
      refresh: () => this.showCode(),
    });
  }

  /** Copies a link that also works outside the game. */
  copyUrl(): void {
    const path = `do_get_gc_invite_url/${pathSegment(`${this.group}`)}` as const;
    this.ask(path, (url) => this.copy(url), { expects: 'gc_url', suppress_load_fn: true });
  }

  private async copy(url: string): Promise<void> {
    try {
      if (!platform.clipboard) throw new Error('this device has no clipboard');
      await platform.clipboard.copy(url);
      showCard('group_chat_url_copy');
    } catch {
      showToast('failure', this.getText('external_view.not_copied'));
    }
  }
}

/** The server sends the blocked players as JSON. */
function parseBlocked(blocked: string): Member[] {
  try {
    return listOf(JSON.parse(blocked));
  } catch {
    return [];
  }
}
