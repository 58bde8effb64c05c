import $ from 'jquery';
import { addLayer } from '../../application';
import { view, ZEPView } from '../../views/zep-view';

/** A "Cancel" button at the bottom, for a choice that another view has started. It calls `closePanel` of that view. */
@view<CancelPanelView>({ events: { 'click .bb_close_panel': 'close' } })
export class CancelPanelView extends ZEPView {
  private parent_view!: { closePanel(): void };

  postInit({ parent_view }: { parent_view: { closePanel(): void } }): void {
    this.parent_view = parent_view;
  }

  override render(): void {
    this.$el.remove();
    this.setElement($(this.markup('cancel_panel_template', 'invite')).prependTo('#game_container'));
    addLayer(this);
  }

  close(): void {
    this.$el.remove();
    this.parent_view.closePanel();
  }
}
