import type { Markup } from '../../../framework/names';
import { view } from '../../views/zep-view';
import { BottomPanelView } from './bottom-panel-view';

/** A green panel that thanks the player. A tap closes it. */
@view<AcceptPanelView>({ events: { click: 'close' } })
export class AcceptPanelView extends BottomPanelView {
  override render(msg: Markup, height = 'height-175'): void {
    this.drawContent(this.markup('accept_panel_template', 'nps', { msg, height }));
  }
}
