import type { NoData } from '../../../framework/events';
import { OrrinMobile } from '../../application';
import { ZEPLanguage } from '../../plugins';
import { acceptedResult, showOfferRefusal, showRefusal } from '../../shell';
import { sendPurchase } from '../../views/purchases';
import { handleAnswer } from '../../views/transactions';
import type { ViewEvent } from '../../views/zep-view';
import type { InlineCardView } from '../inline-card-view';
import type { Refilled } from './answers';

declare module '../../../framework/events' {
  interface AppUserEvents extends Record<`${Refilled}_earned`, NoData> {
    /** Whoever waits for energy goes on. */
    energy_purchased: NoData;
    stamina_purchased: NoData;
  }
}

/** The server's words for a player who needs no refill. */
const ENOUGH = 'is too high to accept';

/** Asks for an offer and takes it, unless the player closes the card before. */
export function buyRefill(host: InlineCardView, tap: ViewEvent, kind: Refilled, isFree = false): void {
  const isPresent = host.trackPresence();
  host.buy(tap, async () => {
    const quote = await sendPurchase(`do_get_${kind}_cost/`, { dont_track: true });
    const offer = handleAnswer(quote, isPresent(), {
      expects: ({ oid, cost }) => oid && { oid, cost },
      refresh: 'nothing',
    });
    if (!offer || !isPresent()) return;
    OrrinMobile.setAnalyticsScreen(`inline_card_buy_${kind}_auto`);
    host.dismissCard();
    const answer = await sendPurchase(`do_offer_accept/${offer.oid}/1${isFree ? '/1' : ''}`);
    const refused = (msg = ZEPLanguage.fetch(`out_of_attribute.${kind}_refused`)) => {
      OrrinMobile.setAnalyticsScreen(`inline_card_buy_${kind}_insufficient_fp`);
      // Nobody should buy favor points for what is there.
      showOfferRefusal(isFree || msg.includes(ENOUGH) ? 0 : offer.cost, msg);
    };
    const expects = ({ offer_response }: NonNullable<typeof answer>) => acceptedResult(offer_response);
    if (handleAnswer(answer, true, { expects, refused, refresh: () => reloadWar(host) })) tellOf(host, kind);
  });
}

export function useBoost(host: InlineCardView, tap: ViewEvent, kind: Refilled): void {
  const { id, from } = tap.currentTarget.dataset;
  host.buy(tap, async () => {
    host.dismissCard();
    const refused = (msg = ZEPLanguage.fetch(`${kind}_panel.unable_to_boost`)) => showRefusal(msg);
    if (handleAnswer(await sendPurchase(`use_boost/${id}/${from}`), true, { refused, refresh: () => reloadWar(host) }))
      tellOf(host, kind);
  });
}

/** The header of an open arena shows the stamina of its own last response, not that of the player's record. */
function reloadWar({ framework }: InlineCardView): void {
  framework.notify('wars_header_change', 'battle_arena', {});
}

function tellOf({ framework }: InlineCardView, kind: Refilled): void {
  framework.notify(`${kind}_earned`, 'app_user');
  framework.notify(`${kind}_purchased`, 'app_user');
}
