import $ from 'jquery';
import { addLayer, OrrinMobile } from '../../application';
import { safeMarkup } from '../../plugins/formatted';
import { view, ZEPView } from '../../views/zep-view';
import type { BottomPanelOptions } from './bottom-panel-view';

export interface AttributeResponseOptions extends BottomPanelOptions {
  /** Where the notice is drawn, if not over the whole game. */
  parent_container?: string | JQuery | HTMLElement | null;
}

export interface AttributeResponse {
  title?: string;
  desc?: string;
  /** What the button says. */
  continue?: string;
  /** Leaves out what the player is short of: `diff` more of `small_icon`, with the picture `icon`. */
  no_more_details?: boolean;
  diff?: number | string;
  small_icon?: string;
  icon?: string;
}

const SLIDE_DELAY_MS = 100;

/** What it tells of may lie higher than screens do: a panel, a purchase's result, a window or card over the whole page. */
function layerClasses(): [shade: string, notice: string] {
  if ($('#bb_bottom_panel_container').length) return ['z-2031', 'z-2032'];
  if ($('#inline_card_container.z-2010').length) return ['z-2020', 'z-2030'];
  return $('#item_purchase_response_results, .shade.z-2000').length ? ['z-2001', 'z-2002'] : ['z-1900', 'z-2000'];
}

/** The red notice: something was refused, or the player has too little of something. */
@view<AttributeResponsePanelView>({ events: { click: 'close' } })
export class AttributeResponsePanelView extends ZEPView {
  parent_view: AttributeResponseOptions['parent_view'] = null;
  parent_container: AttributeResponseOptions['parent_container'] = null;
  private shade = $();

  postInit({ parent_view = null, parent_container = null }: AttributeResponseOptions): void {
    this.parent_view = parent_view;
    this.parent_container = parent_container;
  }

  override render(response: AttributeResponse = {}): void {
    this.removeNotice();
    const [below, above] = layerClasses();
    const vars = { ...response, desc_html: safeMarkup(response.desc) };
    const notice = $(this.framework.html('attribute_response_panel_template', vars)).addClass(above);
    this.shade = $(this.framework.html('alert_shade_template')).addClass(below);
    this.setElement(notice);
    $((this.parent_container ?? '#game_container') as string).prepend(notice, this.shade);
    addLayer(this);
    setTimeout(() => notice.removeClass('translate-y-200').addClass('translate-y-0'), SLIDE_DELAY_MS);
  }

  close(): void {
    this.parent_container = null;
    this.parent_view?.closePanel();
    this.removeNotice();
    // Comes back where the player's screen has one.
    OrrinMobile.updateFooter();
  }

  private removeNotice(): void {
    this.$el.remove();
    this.shade.remove();
  }
}
