import { inlineCard, shop } from '../../application/navigation/screens';
import { ZEPLanguage } from '../../plugins';
import { namesOf, showOfferRefusal } from '../../shell';
import { isTruthy, type Numeric } from '../../views/server-values';
import type { ViewEvent, ZEPView } from '../../views/zep-view';
import { crates } from '../screens';
import type { CrateResult } from './answers';

/** Buys a crate and shows its contents. */
export async function buyCrate(view: ZEPView, tap: ViewEvent, offer: Numeric, cost: Numeric): Promise<void> {
  const crate = await view.transact(tap, `buy_crate/${offer}`, {
    expects: ({ response, ...answer }) => isOpened(response ?? answer) && (response ?? answer),
    draw: (result) => inlineCard().render('crate_purchase_response', result),
    toast: ({ payout }) => `${ZEPLanguage.fetch('crate.you_got')} ${namesOf(payout)}`,
    refused: (msg) => showOfferRefusal(cost, msg),
    refresh: () => shop().refresh(),
  });
  if (crate) crates().drawHistory(crate);
}

export const isOpened = ({ txn_result }: CrateResult): boolean => isTruthy(txn_result);
