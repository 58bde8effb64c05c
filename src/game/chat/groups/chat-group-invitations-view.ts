import { listOf } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import type { GroupInvitation } from '../engine/protocol';
import { type ChatHandlers, ChatPage } from '../frame/chat-page';
import { chatEngine, groups } from '../screens';
import { enterGroup, groupHandlers, sendGroupRequest } from './entering';

/** Lists the invitations to groups. */
@view<ChatGroupInvitationsView>({
  events: { 'click .bb_accept_group': 'joinGroupInvite', 'click .bb_ignore_group': 'ignoreGroupInvite' },
})
export class ChatGroupInvitationsView extends ChatPage {
  /** The group whose invitation the player has accepted, until its conversation opens. */
  private accepted = '';
  /** The connection broke after the player accepted, so they may be a member already. */
  private isUncertain = false;

  override render(invitations: GroupInvitation[]): void {
    this.accepted = '';
    this.open({
      title: this.getText('chat.invites'),
      content_html: this.markup('chat_group_invitations_template', 'chat'),
    });
    this.draw(invitations);
  }

  protected override handlers(): ChatHandlers {
    return {
      ...super.handlers(),
      ...groupHandlers,
      notifications_list: (invitations) => {
        this.draw(listOf(invitations));
        if (this.isUncertain) this.enterAccepted(listOf(invitations));
      },
      connection_lost: () => {
        this.isUncertain = this.accepted !== '';
        if (this.isUncertain) this.connect();
      },
      reconnected: () => void chatEngine().emit('get_group_notifications'),
    };
  }

  override goBack(): void {
    groups().render();
  }

  joinGroupInvite(tap: ViewEvent): void {
    this.accepted = idOf(tap);
    this.isUncertain = false;
    enterGroup('group_accept_invite', this.accepted, null);
  }

  /** The server removes an invitation when the player becomes a member. */
  private enterAccepted(invitations: GroupInvitation[]): void {
    const isMember = !invitations.some(({ g_id }) => `${g_id}` === this.accepted);
    if (isMember) enterGroup('group_switch', this.accepted);
    this.accepted = '';
    this.isUncertain = false;
  }

  ignoreGroupInvite(tap: ViewEvent): void {
    sendGroupRequest('group_decline_invite', idOf(tap), null);
  }

  private draw(invitations: GroupInvitation[]): void {
    this.$('#chat_invitations').html(this.markup('chat_invitation_rows_template', 'chat', { invitations }));
  }
}

const idOf = ({ currentTarget }: ViewEvent): string => currentTarget.dataset.id ?? '';
