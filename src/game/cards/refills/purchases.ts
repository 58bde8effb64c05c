import type { NoData } from '../../../framework/events';
import { OrrinMobile } from '../../application';
import { ZEPLanguage } from '../../plugins';
import { acceptedResult, showOfferRefusal, showRefusal } from '../../shell';
import { sendPurchase } from '../../views/purchases';
import { handleAnswer } from '../../views/transactions';
import type { ViewEvent } from '../../views/zep-view';
import type { InlineCardView } from '../inline-card-view';
import type { RefillKind } from './answers';

declare module '../../../framework/events' {
  interface AppUserEvents extends Record<`${RefillKind}_earned`, NoData> {
    /** Sent after a refill, so that screens that were out of energy can continue. */
    energy_purchased: NoData;
    stamina_purchased: NoData;
  }
}

/** Part of the server's message when the player doesn't need a refill. */
const TOO_HIGH_MESSAGE = 'is too high to accept';

/** Requests an offer and accepts it, unless the player has closed the card by then. */
export function buyRefill(host: InlineCardView, tap: ViewEvent, kind: RefillKind, isFree = false): void {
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
      // A cost of 0 keeps the notice from suggesting to buy favor points, which wouldn't help.
      showOfferRefusal(isFree || msg.includes(TOO_HIGH_MESSAGE) ? 0 : offer.cost, msg);
    };
    const expects = ({ offer_response }: NonNullable<typeof answer>) => acceptedResult(offer_response);
    if (handleAnswer(answer, true, { expects, refused, refresh: () => reloadWar(host) })) notifyRefilled(host, kind);
  });
}

export function useBoost(host: InlineCardView, tap: ViewEvent, kind: RefillKind): void {
  const { id, from } = tap.currentTarget.dataset;
  host.buy(tap, async () => {
    host.dismissCard();
    const refused = (msg = ZEPLanguage.fetch(`${kind}_panel.unable_to_boost`)) => showRefusal(msg);
    if (handleAnswer(await sendPurchase(`use_boost/${id}/${from}`), true, { refused, refresh: () => reloadWar(host) }))
      notifyRefilled(host, kind);
  });
}

/** Refreshes the header of an open arena, which doesn't read the stamina from the player's record. */
function reloadWar({ framework }: InlineCardView): void {
  framework.notify('wars_header_change', 'battle_arena', {});
}

function notifyRefilled({ framework }: InlineCardView, kind: RefillKind): void {
  framework.notify(`${kind}_earned`, 'app_user');
  framework.notify(`${kind}_purchased`, 'app_user');
}
