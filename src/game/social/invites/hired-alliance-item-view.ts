import { shop } from '../../application/navigation/screens';
import { acceptedResult, showSaleRefusal, withPlainSpaces } from '../../shell';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { HiredOffer, HiringAnswer } from './answers';
import { refusedHiring } from './hiring';

interface Shop {
  renderResponse(result: HiringAnswer['offer_response'] & { icon: string; purchase_type?: 'offer' }): void;
}

/** An offer of chieftains in the shop. The shop shows the result of the purchase. */
@view<HiredAllianceItemView>({ tagName: 'li', events: { 'click .offer-general-action': 'acceptOffer' } })
export class HiredAllianceItemView extends ZEPView {
  private shop_view?: Shop;
  private offer!: HiredOffer;

  postInit({ shop_view }: { shop_view?: Shop }): void {
    this.shop_view = shop_view;
  }

  override render(offer: HiredOffer): this {
    this.offer = offer;
    this.$el.html(this.markup('hired_alliance_item_template', 'global', offer));
    return this;
  }

  acceptOffer(tap: ViewEvent): void {
    const { target, cost } = this.offer;
    const showResult = (result: object) => this.shop_view?.renderResponse({ ...result, icon: 'hired' });
    this.transact(tap, target, {
      expects: ({ offer_response }) => acceptedResult(offer_response),
      draw: ({ msg, ...result }) => showResult({ ...result, purchase_type: 'offer', msg: withPlainSpaces(msg) }),
      refused: refusedHiring((msg) => {
        showSaleRefusal(cost, msg && withPlainSpaces(msg), (reason) => showResult({ txn: false, msg: reason }));
      }),
      refresh: () => shop().refresh(),
    });
  }
}
