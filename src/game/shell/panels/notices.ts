import { OrrinMobile } from '../../application';
import { ZEPImageManager, ZEPLanguage } from '../../plugins';
import { showNotice } from '../../views/notices';
import type { PurchaseResponse } from './purchase-response';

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
