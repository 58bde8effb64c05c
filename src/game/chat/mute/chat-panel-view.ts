import { BottomPanelView } from '../../shell/panels/bottom-panel-view';
import { showToast } from '../../views/refusals';
import { view } from '../../views/zep-view';
import { chatEngine } from '../screens';

/** What can be done about whoever has written something. */
@view<ChatPanelView>({ events: { 'click #bb_mute_chat': 'mute' } })
export class ChatPanelView extends BottomPanelView {
  private fu_id = '';

  override render(fu_id: string, name: string): void {
    this.fu_id = fu_id;
    this.fill(this.markup('chat_panel_template', 'chat', { name }));
  }

  async mute(): Promise<void> {
    const heard = chatEngine().muteUser(this.fu_id);
    this.close();
    if (await heard) showToast('success', this.getText('chat.muted'));
    else showToast('failure', this.getText('chat.unreachable'));
  }
}
