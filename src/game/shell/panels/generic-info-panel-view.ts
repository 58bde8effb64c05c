import { view } from '../../views/zep-view';
import { BottomPanelView } from './bottom-panel-view';

/** A panel that explains something, with a title, a text and a button to close it. */
@view<GenericInfoPanelView>({ events: { 'click #bb_close_info_panel': 'close' } })
export class GenericInfoPanelView extends BottomPanelView {
  override render(title: string, text: string): void {
    this.drawContent(this.markup('generic_info_panel_template', 'card', { title, text }));
  }
}
