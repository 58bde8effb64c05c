import { OrrinMobile, player } from '../../application';
import { shop } from '../../application/navigation/screens';
import type { LandModel } from '../../models';
import { acceptedResult } from '../../shell';
import { flagIn, numberIn } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import { priceOf, unavailableReason } from '../items/ware';
import { shopTransaction } from '../result';
import { land } from '../screens';
import { WareRowView } from '../ware-row-view';
import type { LandUnit, UpgradeCost } from './answers';

const QUANTITIES = [1, 5, 10];

/** Row of one kind of land, with buttons to buy and upgrade it. */
@view<LandItemView>({
  events: { 'click .land-action': 'buyLand', 'click .land-upgrade-cost, .land-upgrade-time': 'showUpgrade' },
})
export class LandItemView extends WareRowView<LandModel<LandUnit>> {
  override render(): void {
    const { model, quantity } = this;
    const { own, cost, inc = 0, max, up, up_max, ...unit } = model.attributes;
    const closed = unavailableReason(unit, false);
    const sells = !closed && !flagIn(max);
    const vars = {
      ...unit,
      closed,
      own: numberIn(own) > 0 && own,
      inc: OrrinMobile.commaSplitNumber(inc),
      quantities: !sells ? [] : player().isInFtue() ? QUANTITIES.slice(0, 1) : QUANTITIES,
      price: sells ? priceOf({ price: cost }, quantity) : undefined,
      can_improve: !closed && flagIn(up) && !flagIn(up_max),
    };
    this.$el.html(this.markup('land_item_template', ['shop', 'land'], vars));
    this.$('select').val(`${quantity}`);
  }

  async buyLand(tap: ViewEvent): Promise<void> {
    const bought = await this.transact(tap, `do_land_buy_new/${this.model.attributes.id}/${this.quantity}`, {
      ...shopTransaction(),
      // An answer with the land is a success, even if the server left out `txn`.
      expects: ({ response }) => (response?.unit ? response : acceptedResult(response)),
    });
    if (bought) land().showChanges(bought);
  }

  /** Shows the price of the next level, or the progress of a running upgrade. */
  showUpgrade(): void {
    const show = (_: unknown, cost: UpgradeCost) => {
      // The upgrade may have finished since the row was drawn.
      this.model.set({ time: numberIn(cost.remaining_upgrade_time) > 0 });
      shop().renderLandUpgradeModal(cost);
    };
    this.ask(`get_land_upgrade_cost/${this.model.attributes.id}`, show, { expects: 'next' });
  }
}
