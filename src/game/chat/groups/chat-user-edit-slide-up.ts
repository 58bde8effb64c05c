import { BottomPanelView } from '../../shell/panels/bottom-panel-view';
import { type ViewEvent, view } from '../../views/zep-view';
import type { Group, GroupMember } from '../engine/protocol';
import { mutePlayer } from '../mute/mute-player';
import { chatEngine } from '../screens';
import { tellGroup } from './entering';
import { DEEDS, type Deed } from './roles';

/** What can be done to a member of a group. */
@view<ChatUserEditSlideUp>({ events: { 'click [data-deed]': 'act', 'click .bb_mute_member': 'mute' } })
export class ChatUserEditSlideUp extends BottomPanelView {
  private group: Group['_id'] = '';
  private member?: GroupMember;

  override render(group: Group['_id'], member: GroupMember, deeds: Deed[]): void {
    this.group = group;
    this.member = member;
    const vars = {
      name: member.name,
      deeds: deeds.map((deed) => ({ deed, label: this.getText(`chat.${deed}`) })),
      can_mute: !chatEngine().isMuted(member.u_id),
    };
    this.drawContent(this.markup('chat_member_panel_template', 'chat', vars));
  }

  /** Only after a second tap the group is another's. */
  async act({ currentTarget }: ViewEvent): Promise<void> {
    const { group, member } = this;
    const deed = currentTarget.dataset.deed as Deed;
    if (!member) return;
    if (deed === 'transfer' && !currentTarget.dataset.sure) {
      this.drawContent(this.markup('chat_transfer_template', 'chat', { name: member.name }));
      return;
    }
    this.close();
    for (const event of DEEDS[deed]) if (!(await tellGroup(event, `${member.u_id}`, group, true))) return;
  }

  mute(): void {
    if (this.member) mutePlayer(this.member.u_id);
    this.close();
  }
}
