import { OrrinMobile } from '../../application';
import { ZEPImageManager, ZEPLanguage } from '../../plugins';
import { showNotice } from '../../views/notices';
import type { PurchaseResponse } from './purchase-response';

/** Currencies by the name of their icon. */
const CURRENCIES = {
  cash: { title: 'shop.money_error', picture: 'cash_icon' },
  credit: { title: 'shop.offer_error_title', picture: 'coin' },
  loyalty: { title: 'shop.loyalty_error', picture: 'loyalty_icon' },
} as const;

/** Shows in the red notice how much more of a currency the player needs. */
export function showShortfall(small_icon: keyof typeof CURRENCIES, diff: number | string): void {
  const { title, picture } = CURRENCIES[small_icon];
  const icon = ZEPImageManager.getImagePath(picture);
  const missing = OrrinMobile.commaSplitNumber(diff);
  showNotice({ title: ZEPLanguage.fetch(title), diff: missing, small_icon, icon });
}

/** Shows the result of a purchase, an upgrade or a reward, or how much currency the player lacks for it. */
export function showResult(response: PurchaseResponse): void {
  const { framework } = OrrinMobile;
  const key = 'item_purchase_response_view';
  const panel = framework.getPersistentView(key, 'ItemPurchaseResponseView', { data: { response } });
  if (panel) panel.render();
}
