import { BottomPanelView } from '../../shell/panels/bottom-panel-view';
import { view } from '../../views/zep-view';
import { mutePlayer } from './mute-player';

/** The panel with the actions for the author of a message. */
@view<ChatPanelView>({ events: { 'click #bb_mute_chat': 'mute' } })
export class ChatPanelView extends BottomPanelView {
  private fu_id = '';

  override render(fu_id: string, name: string): void {
    this.fu_id = fu_id;
    this.drawContent(this.markup('chat_panel_template', 'chat', { name }));
  }

  mute(): void {
    mutePlayer(this.fu_id);
    this.close();
  }
}
