import { shop } from '../../application/navigation/screens';
import { accepted, plain, refuseSale } from '../../shell';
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
    const tell = (result: object) => this.shop_view?.renderResponse({ ...result, icon: 'hired' });
    this.trade(tap, target, {
      brings: ({ offer_response }) => accepted(offer_response),
      draw: ({ msg, ...result }) => tell({ ...result, purchase_type: 'offer', msg: plain(msg) }),
      refused: refusedHiring((msg) => {
        refuseSale(cost, msg && plain(msg), (reason) => tell({ txn: false, msg: reason }));
      }),
      renew: () => shop().recount(),
    });
  }
}
