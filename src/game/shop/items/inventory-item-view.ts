import $ from 'jquery';
import { player } from '../../application';
import { formatFull } from '../../application/formatting/number-formats';
import { inlineCard, shop } from '../../application/navigation/screens';
import type { InventoryModel } from '../../models';
import { showCountdown } from '../../shell';
import { isSameId, type Numeric } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import { shopTransaction } from '../result';
import { WareRowView } from '../ware-row-view';
import type { ItemInfo, TradeResult } from './answers';
import { dueOf, hasEnd, type OfferKind, offerCostOf, totalCostOf, type Ware, wareVars } from './ware';

interface ItemRow {
  model: InventoryModel<Ware>;
  kind?: OfferKind;
  isLarge?: boolean;
  /** Runs when the offer expires. */
  onExpired?(): void;
}

/** Row of an item that can be bought, sold and looked at. All lists of items in the shop use it. */
@view<InventoryItemView>({
  events: {
    'click .item-action': 'buyItem',
    'click .item-remove': 'removeItem',
    'click .item-info': 'showStrength',
  },
})
export class InventoryItemView extends WareRowView<InventoryModel<Ware>> {
  /** Id of the item. Answers may need it after the row and its model have been removed. */
  itemId: Numeric = '';
  private kind?: OfferKind;
  private isLarge = false;
  private onExpired?: () => void;

  override postInit({ model, kind, isLarge = false, onExpired }: ItemRow): void {
    super.postInit({ model });
    this.itemId = model.id ?? '';
    this.kind = kind;
    this.isLarge = isLarge;
    this.onExpired = onExpired;
    // The same item may appear in several lists: all of them show the new count.
    this.listenTo(shop(), 'item_changed', (id: Numeric, counts: Partial<Ware>) => {
      if (isSameId(id, model.get('id'))) model.set(counts);
    });
  }

  override render(): void {
    const { model, kind, quantity } = this;
    const { id, due } = model.attributes;
    // Beginners open the card of an offer first, instead of buying it from the list.
    const vars = { ...wareVars(model.attributes, kind, quantity), is_lesson: kind && player().isInFtue() };
    this.$el.html(this.markup(this.isLarge ? 'large_item_template' : 'inventory_item_template', 'shop', vars));
    this.$('select').val(`${quantity}`);
    const clock = this.$(`.bb_shop_timer_${id}`);
    if (due && clock.length) showCountdown(this, clock, due, { identifier: `shop_timer_${id}`, done: this.expire });
  }

  private expire(): void {
    this.render();
    this.onExpired?.();
  }

  buyItem(tap: ViewEvent): void {
    this.buyOrSell(tap, 'do_item_buy_new');
  }

  removeItem(tap: ViewEvent): void {
    this.buyOrSell(tap, 'do_item_remove');
  }

  showStrength(): void {
    const { id } = this.model.attributes;
    if (player().isOnFTUEStep('inventory_gift')) player().logFTUEStage('inventory_list');
    const show = (item: NonNullable<ItemInfo['item_stats']>, { player_stats: player }: ItemInfo) =>
      inlineCard().render('inventory_item_info', {
        item: {
          ...item,
          cost: offerCostOf(item.cost, this.kind),
          due: hasEnd(item, this.kind) ? dueOf(item) : undefined,
        },
        player,
        row: this,
      });
    this.ask(`get_inventory_item_info/${id}`, show, { expects: 'item_stats' });
  }

  /** Shows the new counts after a purchase or sale, in all lists that contain the item. */
  showChanges({ own, rem, user_lp_available }: TradeResult): void {
    shop().trigger('item_changed', this.itemId, {
      ...(own !== undefined && { own }),
      ...(rem !== undefined && { rem }),
    });
    if (user_lp_available === undefined) return;
    $('#shop_loyalty_available_text').text(formatFull(user_lp_available));
  }

  private async buyOrSell(tap: ViewEvent, action: 'do_item_buy_new' | 'do_item_remove'): Promise<void> {
    const { id, cost } = this.model.attributes;
    const result = await this.transact(
      tap,
      `${action}/${id}/${this.quantity}`,
      shopTransaction(totalCostOf(cost, this.quantity)),
    );
    if (result) this.showChanges(result);
  }
}
