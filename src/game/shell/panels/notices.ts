import { OrrinMobile } from '../../application';
import { ZEPImageManager, ZEPLanguage } from '../../plugins';
import type { AttributeResponse, AttributeResponseOptions } from './attribute-response-panel-view';
import type { PurchaseResponse } from './purchase-response';

/** A short answer at the top, gone after some seconds. `layer` lifts it over cards, too: "z-2500". */
export function showToast(kind: 'success' | 'failure' | 'send', message: string, layer?: string): void {
  const { framework } = OrrinMobile;
  const toast = framework.getPersistentView('generic_response_view', 'GenericResponseView');
  if (toast) toast[`${kind}Response`](message, layer);
}

/** Says in red why something can't be done, or at least that it can't where the server gives no reason. */
export function refuse(reason?: string, options?: AttributeResponseOptions): void {
  const desc = reason || ZEPLanguage.fetch('panel.refused');
  showNotice({ desc, no_more_details: true }, options);
}

/** What things are paid with, by the names of their icons. */
const CURRENCIES = {
  cash: { title: 'shop.money_error', picture: 'cash_icon' },
  credit: { title: 'shop.offer_error_title', picture: 'coin' },
  loyalty: { title: 'shop.loyalty_error', picture: 'loyalty_icon' },
} as const;

/** Says in red how much more of a currency the player needs. */
export function showShortfall(small_icon: keyof typeof CURRENCIES, diff: number | string): void {
  const { title, picture } = CURRENCIES[small_icon];
  const icon = ZEPImageManager.getImagePath(picture);
  const missing = OrrinMobile.commaSplitNumber(diff);
  showNotice({ title: ZEPLanguage.fetch(title), diff: missing, small_icon, icon });
}

/** Slides up with what came of a purchase, an upgrade or a reward: the shortfall, if that is what it was. */
export function showResult(response: PurchaseResponse): void {
  const { framework } = OrrinMobile;
  const key = 'item_purchase_response_view';
  const panel = framework.getPersistentView(key, 'ItemPurchaseResponseView', { data: { response } });
  if (panel) panel.render();
}

function showNotice(response: AttributeResponse, options: AttributeResponseOptions = {}): void {
  const { framework } = OrrinMobile;
  const key = 'attribute_response_panel_view';
  const notice = framework.getPersistentView(key, 'AttributeResponsePanelView', options);
  if (!notice) return;
  notice.render({ continue: ZEPLanguage.fetch('card.cont'), ...response });
  OrrinMobile.setSoftContext(key, framework.newCallback({ fn: notice.close, scope: notice, args: [] }));
}
