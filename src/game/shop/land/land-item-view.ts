import { OrrinMobile, player } from '../../application';
import { shop } from '../../application/navigation/screens';
import type { LandModel } from '../../models';
import { acceptedResult } from '../../shell';
import { flagIn, numberIn } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import { closedBy, priceOf } from '../items/ware';
import { sale } from '../result';
import { land } from '../screens';
import { WareRowView } from '../ware-row-view';
import type { LandUnit, UpgradeCost } from './answers';

const NUMBERS = [1, 5, 10];

/** Land of one kind, to buy and to improve. */
@view<LandItemView>({
  events: { 'click .land-action': 'buyLand', 'click .land-upgrade-cost, .land-upgrade-time': 'showUpgrade' },
})
export class LandItemView extends WareRowView<LandModel<LandUnit>> {
  override render(): void {
    const { model, number } = this;
    const { own, cost, inc = 0, max, up, up_max, ...unit } = model.attributes;
    const closed = closedBy(unit, false);
    const sells = !closed && !flagIn(max);
    const vars = {
      ...unit,
      closed,
      own: numberIn(own) > 0 && own,
      inc: OrrinMobile.commaSplitNumber(inc),
      numbers: !sells ? [] : player().isInFtue() ? NUMBERS.slice(0, 1) : NUMBERS,
      price: sells ? priceOf({ price: cost }, number) : undefined,
      can_improve: !closed && flagIn(up) && !flagIn(up_max),
    };
    this.$el.html(this.markup('land_item_template', ['shop', 'land'], vars));
    this.$('select').val(`${number}`);
  }

  async buyLand(tap: ViewEvent): Promise<void> {
    const bought = await this.transact(tap, `do_land_buy_new/${this.model.attributes.id}/${this.number}`, {
      ...sale(),
      // The land itself is a yes.
      expects: ({ response }) => (response?.unit ? response : acceptedResult(response)),
    });
    if (bought) land().update(bought);
  }

  /** What the next level takes, or how far it is. */
  showUpgrade(): void {
    const show = (_: unknown, cost: UpgradeCost) => {
      // It may be done since the row was drawn.
      this.model.set({ time: numberIn(cost.remaining_upgrade_time) > 0 });
      shop().renderLandUpgradeModal(cost);
    };
    this.ask(`get_land_upgrade_cost/${this.model.attributes.id}`, show, { expects: 'next' });
  }
}
