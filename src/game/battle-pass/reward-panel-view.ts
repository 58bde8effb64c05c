import { BottomPanelView } from '../shell';
import { view } from '../views/zep-view';

/** Panel with a reward's description. */
@view<BattlepassPanelView>({ events: { 'click #bp_reward_info_continue_button': 'close' } })
export class BattlepassPanelView extends BottomPanelView {
  override render(reward: { title: string; info: string }): void {
    this.drawContent(this.markup('battlepass_reward_info_panel_template', 'battle_pass', reward));
  }
}
