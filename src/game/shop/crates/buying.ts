import { inlineCard, shop } from '../../application/navigation/screens';
import { ZEPLanguage } from '../../plugins';
import { type Count, namesOf, numberIn, refuseOffer, showToast } from '../../shell';
import { refusalIn } from '../../views/refusals';
import type { ViewEvent, ZEPView } from '../../views/zep-view';
import { crates } from '../screens';
import type { CrateResult } from './answers';

/** From the page, or from a card that offers the next one. */
export async function buyCrate(view: ZEPView, tap: ViewEvent, offer: Count, cost: Count): Promise<void> {
  const isPresent = view.presence();
  const answer = await view.buy(tap, `buy_crate/${offer}`);
  if (answer === null) shop().recount();
  if (!answer) return;
  const { crate_history, ...result } = answer.response ?? answer;
  crates().drawHistory({ crate_history });
  if (!isOpened(result)) tellRefusal({ ...result, cost });
  else if (isPresent()) inlineCard().render('crate_purchase_response', result);
  else showToast('success', `${ZEPLanguage.fetch('crate.you_got')} ${namesOf(result.payout)}`);
}

export const isOpened = ({ txn_result }: CrateResult): boolean =>
  Boolean(txn_result) && !refusalIn({ txn: txn_result });

export function tellRefusal({ msg, cost }: CrateResult): void {
  refuseOffer(numberIn(cost), msg);
}
