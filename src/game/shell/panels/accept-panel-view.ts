import { view } from '../../plugins/zep-view';
import { BottomPanelView } from './bottom-panel-view';

/** Thanks the player in green. The message is markup of the game's own. */
@view<AcceptPanelView>({ events: { click: 'close' } })
export class AcceptPanelView extends BottomPanelView {
  override render(msg: string, height = 'height-175'): void {
    this.fill(this.markup('accept_panel_template', 'nps', { msg, height }));
  }
}
