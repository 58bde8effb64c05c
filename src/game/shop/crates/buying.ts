import { inlineCard, shop } from '../../application/navigation/screens';
import { ZEPLanguage } from '../../plugins';
import { namesOf, refuseOffer } from '../../shell';
import { type Count, isSet } from '../../views/reading';
import type { ViewEvent, ZEPView } from '../../views/zep-view';
import { crates } from '../screens';
import type { CrateResult } from './answers';

/** From the page, or from a card that offers the next one. */
export async function buyCrate(view: ZEPView, tap: ViewEvent, offer: Count, cost: Count): Promise<void> {
  const crate = await view.trade(tap, `buy_crate/${offer}`, {
    brings: ({ response, ...answer }) => isOpened(response ?? answer) && (response ?? answer),
    draw: (result) => inlineCard().render('crate_purchase_response', result),
    news: ({ payout }) => `${ZEPLanguage.fetch('crate.you_got')} ${namesOf(payout)}`,
    refused: (msg) => refuseOffer(cost, msg),
    renew: () => shop().recount(),
  });
  if (crate) crates().drawHistory(crate);
}

export const isOpened = ({ txn_result }: CrateResult): boolean => isSet(txn_result);
