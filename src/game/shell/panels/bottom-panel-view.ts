import type { Markup } from '../../../framework/names';
import { view, ZEPView } from '../../views/zep-view';

export interface BottomPanelOptions {
  parent_view?: { closePanel(): void } | null;
}

/**
 * The base of everything that a bottom panel shows:
 *
 *   @view<HoardPanelView>({ events: { 'click #hoard_panel_go_to_bank': 'openBank' } })
 *   export class HoardPanelView extends BottomPanelView {
 *     override render(): void {
 *       this.fill(this.markup('hoard_panel_template', 'hoard_panel'));
 *     }
 *   }
 *
 * `openPanel` opens it. What has the class `bb_close_panel` closes it.
 */
@view<BottomPanelView>({ events: { 'click .bb_close_panel': 'close' } })
export class BottomPanelView extends ZEPView {
  parent_view: BottomPanelOptions['parent_view'] = null;

  postInit({ parent_view = null }: BottomPanelOptions): void {
    this.parent_view = parent_view;
  }

  /** Draws nothing when the server's answer comes so late that the panel was closed, or made way for another. */
  fill(markup: Markup): void {
    const host = this.framework.fetchView('panel');
    if (!host || host.sub_view !== this) return;
    const contents = host.$('#panel_contents').html(markup).children();
    if (contents.length) this.setElement(contents);
  }

  close(): void {
    if (this.parent_view) this.parent_view.closePanel();
    else this.$el.closest('#bb_bottom_panel_container').remove();
  }
}
