import { ZEPLanguage } from '../plugins/zep-language';
import { ZEPViewManager } from '../plugins/zep-view-manager';
import type { AttributeResponse, AttributeResponseOptions } from '../shell/panels/attribute-response-panel-view';

/** Shows the red notice with the reason why something can't be done, or a general one if there is none. */
export function showRefusal(reason?: string, options?: AttributeResponseOptions): void {
  showNotice({ desc: reason || ZEPLanguage.fetch('panel.refused'), no_more_details: true }, options);
}

export function showNotice(response: AttributeResponse, options: AttributeResponseOptions = {}): void {
  const { framework } = ZEPViewManager;
  const key = 'attribute_response_panel_view';
  const notice = framework.getPersistentView(key, 'AttributeResponsePanelView', options);
  if (notice) notice.render({ continue: ZEPLanguage.fetch('card.cont'), ...response });
}

/** CSS class that puts a toast above an open card. */
export const ABOVE_CARDS = 'z-2500';

/** Shows a short message at the top of the screen, which disappears after some seconds. */
export function showToast(kind: 'success' | 'failure' | 'send', message: string, layer?: typeof ABOVE_CARDS): void {
  const { framework } = ZEPViewManager;
  const toast = framework.getPersistentView('generic_response_view', 'GenericResponseView');
  if (toast) toast[`${kind}Response`](message, layer);
}
