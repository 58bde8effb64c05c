import { BottomPanelView } from '../../shell/panels/bottom-panel-view';
import { type ViewEvent, view } from '../../views/zep-view';
import type { Group, GroupMember } from '../engine/protocol';
import { mutePlayer } from '../mute/mute-player';
import { chatEngine } from '../screens';
import { sendGroupRequest } from './entering';
import { MEMBER_ACTIONS, type MemberAction } from './roles';

/** The panel with the actions for a member of a group. */
@view<ChatUserEditSlideUp>({ events: { 'click [data-action]': 'act', 'click .bb_mute_member': 'mute' } })
export class ChatUserEditSlideUp extends BottomPanelView {
  private group: Group['_id'] = '';
  private member?: GroupMember;

  override render(group: Group['_id'], member: GroupMember, actions: MemberAction[]): void {
    this.group = group;
    this.member = member;
    const vars = {
      name: member.name,
      actions: actions.map((action) => ({ action, label: this.getText(`chat.${action}`) })),
      can_mute: !chatEngine().isMuted(member.u_id),
    };
    this.drawContent(this.markup('chat_member_panel_template', 'chat', vars));
  }

  /** Runs an action. Transferring the group needs a confirmation. */
  async act({ currentTarget }: ViewEvent): Promise<void> {
    const { group, member } = this;
    const action = currentTarget.dataset.action as MemberAction;
    if (!member) return;
    if (action === 'transfer' && !currentTarget.dataset.sure) {
      this.drawContent(this.markup('chat_transfer_template', 'chat', { name: member.name }));
      return;
    }
    this.close();
    for (const event of MEMBER_ACTIONS[action])
      if (!(await sendGroupRequest(event, `${member.u_id}`, group, true))) return;
  }

  mute(): void {
    if (this.member) mutePlayer(this.member.u_id);
    this.close();
  }
}
