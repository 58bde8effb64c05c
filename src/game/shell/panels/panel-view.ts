import { view, ZEPView } from '../../views/zep-view';
import type { BottomPanelView } from './bottom-panel-view';

export interface PanelOptions {
  container_style?: string;
}

const CONTAINER_STYLE = 'left-0 right-0 bg-panel-grey box-shadow-panel';
const SLIDE_DELAY_MS = 100;

/** The container at the bottom of the screen that holds one panel at a time. `openPanel` fills it. */
@view<PanelView>({ id: 'panel_view', events: { 'click #panel_loading .bb_close_panel': 'closePanel' } })
export class PanelView extends ZEPView {
  sub_view: BottomPanelView | null = null;

  /** Shows "Loading..." until the panel has its content. */
  override render(_hidden?: boolean, options: PanelOptions = {}): this {
    this.$el.html(this.markup('panel_template', 'panel', { container_style: CONTAINER_STYLE, ...options }));
    // The event handlers are lost when a screen removes the element.
    this.delegateEvents();
    const contents = this.$('#panel_contents');
    setTimeout(() => contents.removeClass('invisible translate-y-200'), SLIDE_DELAY_MS);
    return this;
  }

  /** Closes the previous panel. A panel that is opened again isn't closed, because that would drop its new options. */
  setSubView(panel: BottomPanelView): void {
    if (panel !== this.sub_view) this.releaseSubView();
    this.sub_view = panel;
  }

  closePanel(): void {
    this.releaseSubView();
    this.$el.empty();
  }

  private releaseSubView(): void {
    if (!this.sub_view) return;
    this.sub_view.parent_view = null;
    this.sub_view.remove();
    this.sub_view = null;
  }
}
