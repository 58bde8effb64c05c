import type { NoData } from '../../../framework/events';
import { OrrinMobile } from '../../application';
import { ZEPLanguage } from '../../plugins';
import type { ViewEvent } from '../../plugins/zep-view';
import { qSpend, refuse, showShortfall, showToast } from '../../shell';
import type { InlineCardView } from '../inline-card-view';
import type { PurchaseAnswer } from './answers';

declare module '../../../framework/events' {
  interface AppUserEvents {
    energy_earned: NoData;
    /** Whoever waits for energy goes on. */
    energy_purchased: NoData;
  }
}

/** What a refill costs, in favor points. */
const PRICE = 10;
/** The server's words for a player who needs no refill. */
const ENOUGH_ENERGY = 'is too high to accept';

/** Asks for an offer and takes it. */
export function preBuyEnergy(host: InlineCardView, tap: ViewEvent): void {
  const { framework } = host;
  const isFree = tap.currentTarget.dataset.free_refill === 'true';
  host.buy(tap, async () => {
    const offer = await qSpend(framework, 'do_get_energy_cost/', { dont_track: true });
    if (!offer) return;
    OrrinMobile.setAnalyticsScreen('inline_card_buy_energy_auto');
    host.dismissCard();
    const answer = await qSpend(framework, `do_offer_accept/${offer.oid}/1${isFree ? '/1' : ''}`);
    if (answer) energyPurchased(host, answer, isFree ? 0 : PRICE);
  });
}

function energyPurchased(host: InlineCardView, { offer_response }: PurchaseAnswer, price: number): void {
  const { framework, model } = host;
  if (offer_response?.txn) {
    framework.notify('energy_earned', 'app_user');
    framework.notify('energy_purchased', 'app_user');
    return;
  }
  OrrinMobile.setAnalyticsScreen('inline_card_buy_energy_insufficient_fp');
  const msg = offer_response?.msg || ZEPLanguage.fetch('out_of_attribute.refused');
  const title = ZEPLanguage.fetch('shop.offer_error_title');
  const diff = price - Number(model.get('offer_num'));
  // Nobody should buy favor points for energy that is there.
  const isShort = diff > 0 && !msg.includes(ENOUGH_ENERGY);
  if (isShort) showShortfall(framework, { title, diff, small_icon: 'credit', icon: host.getImage('coin') });
  else refuse(framework, msg);
}

export function useBoost(host: InlineCardView, tap: ViewEvent): void {
  const { framework } = host;
  const { id, from } = tap.currentTarget.dataset;
  host.buy(tap, async () => {
    host.dismissCard();
    const options = { ignore_lock: true, can_queue: true };
    const used = await framework.qAjaxRequest(`use_boost/${id}/${from}`, options).catch(() => false);
    if (!used) showToast(framework, 'failure', ZEPLanguage.fetch('out_of_attribute.boost_failed'));
  });
}
