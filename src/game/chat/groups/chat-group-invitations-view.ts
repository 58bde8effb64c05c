import { listOf } from '../../views/reading';
import { type ViewEvent, view } from '../../views/zep-view';
import type { GroupInvitation } from '../engine/protocol';
import { ChatPage, type Hearing } from '../frame/chat-page';
import { chatEngine, groups } from '../screens';
import { enterGroup, hearsOfGroups, tellGroup } from './entering';

/** Who wants the player in a group. */
@view<ChatGroupInvitationsView>({
  events: { 'click .bb_accept_group': 'joinGroupInvite', 'click .bb_ignore_group': 'ignoreGroupInvite' },
})
export class ChatGroupInvitationsView extends ChatPage {
  /** One was accepted, and nothing has come of it yet. */
  private isAwaited = false;

  override render(invitations: GroupInvitation[]): void {
    this.open({
      title: this.getText('chat.invites'),
      content_html: this.markup('chat_group_invitations_template', 'chat'),
    });
    this.draw(invitations);
  }

  protected override hearing(): Hearing {
    return {
      ...super.hearing(),
      ...hearsOfGroups,
      notifications_list: (invitations) => this.draw(listOf(invitations)),
      // The player may be in: then the invitation is gone.
      line_lost: () => {
        if (this.isAwaited) chatEngine().emit('get_group_notifications');
        this.isAwaited = false;
      },
    };
  }

  override goBack(): void {
    groups().render();
  }

  joinGroupInvite(tap: ViewEvent): void {
    this.isAwaited = true;
    enterGroup('group_accept_invite', idOf(tap), null);
  }

  ignoreGroupInvite(tap: ViewEvent): void {
    tellGroup('group_decline_invite', idOf(tap), null);
  }

  private draw(invitations: GroupInvitation[]): void {
    this.$('#chat_invitations').html(this.markup('chat_invitation_rows_template', 'chat', { invitations }));
  }
}

const idOf = ({ currentTarget }: ViewEvent): string => currentTarget.dataset.id ?? '';
