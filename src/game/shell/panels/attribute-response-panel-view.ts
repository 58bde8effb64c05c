import $ from 'jquery';
import { addLayer, OrrinMobile } from '../../application';
import { safeMarkup } from '../../plugins/safe-markup';
import { view, ZEPView } from '../../views/zep-view';
import type { BottomPanelOptions } from './bottom-panel-view';

export interface AttributeResponseOptions extends BottomPanelOptions {
  /** Element that the notice covers. The default is the whole game. */
  parent_container?: string | JQuery | HTMLElement | null;
}

export interface AttributeResponse {
  title?: string;
  desc?: string;
  /** Text of the button. */
  continue?: string;
  /** Hides what the player lacks: `diff` more of a currency, with its small icon and a picture. */
  no_more_details?: boolean;
  diff?: number | string;
  small_icon?: string;
  icon?: string;
}

const SLIDE_DELAY_MS = 100;

/** Returns z-index classes that put the notice above an open panel, card or result of a purchase. */
function layerClasses(): [shade: string, notice: string] {
  if ($('#bb_bottom_panel_container').length) return ['z-2031', 'z-2032'];
  if ($('#inline_card_container.z-2010').length) return ['z-2020', 'z-2030'];
  return $('#item_purchase_response_results, .shade.z-2000').length ? ['z-2001', 'z-2002'] : ['z-1900', 'z-2000'];
}

/** The red notice for refusals, and for purchases that the player can't afford. */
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
    // Shows the footer again, if the current screen has one.
    OrrinMobile.updateFooter();
  }

  private removeNotice(): void {
    this.$el.remove();
    this.shade.remove();
  }
}
