import $ from 'jquery';
import type { Answers, Markup, Path } from '../../../framework/names';
import { showRefusal } from '../../views/notices';
import type { Expected, FieldOf, Received } from '../../views/refusals';
import { view, ZEPView } from '../../views/zep-view';

export interface BottomPanelOptions {
  parent_view?: { closePanel(): void } | null;
}

/**
 * Base of the panels that slide up from the bottom:
 *
 *   @view<HoardPanelView>({ events: { 'click #hoard_panel_go_to_bank': 'openBank' } })
 *   export class HoardPanelView extends BottomPanelView {
 *     override render(): void {
 *       this.drawContent(this.markup('hoard_panel_template', 'hoard_panel'));
 *     }
 *   }
 *
 * `openPanel` opens it. Elements with the class `bb_close_panel` close it.
 */
@view<BottomPanelView>({ events: { 'click .bb_close_panel': 'close' } })
export class BottomPanelView extends ZEPView {
  parent_view: BottomPanelOptions['parent_view'] = null;

  postInit({ parent_view = null }: BottomPanelOptions): void {
    this.parent_view = parent_view;
  }

  /**
   * Loads the panel's content. If that fails, the panel closes and the player gets to know the reason.
   *
   *   this.loadContent('do_get_energy_cost/', this.draw);
   */
  protected async loadContent<P extends Path, K extends FieldOf<Answers[P]> = never, T = never>(
    path: P,
    draw: (content: Received<Answers[P], K, T>, answer: Answers[P]) => void,
    expects?: Expected<Answers[P], K, T>,
  ): Promise<void> {
    // This panel's own loading indicator. If it is gone, the player has closed the panel or opened another one.
    const [waiting] = $('#panel_loading');
    const refused = (msg?: string) => {
      if (!waiting || waiting.isConnected) this.closeRefused(msg);
    };
    await this.ask(path, draw, { dont_track: true, suppress_load_fn: true, expects, refused });
    if (waiting?.isConnected) this.close();
  }

  /** Closes the panel and shows why the server refused the request. */
  protected closeRefused(msg?: string): void {
    this.close();
    showRefusal(msg);
  }

  private get isOpen(): boolean {
    const host = this.framework.fetchView('panel');
    return host && host.sub_view === this;
  }

  /** Draws the panel's content, unless the panel was closed or replaced while its request was running. */
  drawContent(markup: Markup): void {
    if (!this.isOpen) return;
    const contents = $('#panel_contents').html(markup).children();
    if (contents.length) this.setElement(contents);
  }

  close(): void {
    if (this.parent_view) this.parent_view.closePanel();
    else this.$el.closest('#bb_bottom_panel_container').remove();
  }
}
