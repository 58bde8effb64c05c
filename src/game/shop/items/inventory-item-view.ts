import $ from 'jquery';
import { player } from '../../application';
import { formatFull } from '../../application/formatting/number-formats';
import { inlineCard, shop } from '../../application/navigation/screens';
import type { InventoryModel } from '../../models';
import { showCountdown } from '../../shell';
import { isSameId, type Numeric } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import { sale } from '../result';
import { WareRowView } from '../ware-row-view';
import type { ItemInfo, TradeResult } from './answers';
import { costIn, dueOf, hasEnd, type Kind, sumOf, type Ware, wareVars } from './ware';

interface ItemRow {
  model: InventoryModel<Ware>;
  kind?: Kind;
  isLarge?: boolean;
  /** Runs when the time of its offer is up. */
  ended?(): void;
}

/** An item that can be bought, sold and looked at, in whatever list of the shop. */
@view<InventoryItemView>({
  events: {
    'click .item-action': 'buyItem',
    'click .item-remove': 'removeItem',
    'click .item-info': 'showStrength',
  },
})
export class InventoryItemView extends WareRowView<InventoryModel<Ware>> {
  /** What it sells. The model is gone with the row, and an answer may come later. */
  item: Numeric = '';
  private kind?: Kind;
  private isLarge = false;
  private ended?: () => void;

  override postInit({ model, kind, isLarge = false, ended }: ItemRow): void {
    super.postInit({ model });
    this.item = model.id ?? '';
    this.kind = kind;
    this.isLarge = isLarge;
    this.ended = ended;
    // The same thing may be on offer more than once.
    this.listenTo(shop(), 'counted', (id: Numeric, counts: Partial<Ware>) => {
      if (isSameId(id, model.get('id'))) model.set(counts);
    });
  }

  override render(): void {
    const { model, kind, number } = this;
    const { id, due } = model.attributes;
    // A beginner shall see what an offer is worth first.
    const vars = { ...wareVars(model.attributes, kind, number), is_lesson: kind && player().isInFtue() };
    this.$el.html(this.markup(this.isLarge ? 'large_item_template' : 'inventory_item_template', 'shop', vars));
    this.$('select').val(`${number}`);
    const clock = this.$(`.bb_shop_timer_${id}`);
    if (due && clock.length) showCountdown(this, clock, due, { identifier: `shop_timer_${id}`, done: this.end });
  }

  private end(): void {
    this.render();
    this.ended?.();
  }

  buyItem(tap: ViewEvent): void {
    this.exchange(tap, 'do_item_buy_new');
  }

  removeItem(tap: ViewEvent): void {
    this.exchange(tap, 'do_item_remove');
  }

  showStrength(): void {
    const { id } = this.model.attributes;
    if (player().isOnFTUEStep('inventory_gift')) player().logFTUEStage('inventory_list');
    const show = (item: NonNullable<ItemInfo['item_stats']>, { player_stats: player }: ItemInfo) =>
      inlineCard().render('inventory_item_info', {
        item: { ...item, cost: costIn(item.cost, this.kind), due: hasEnd(item, this.kind) ? dueOf(item) : undefined },
        player,
        row: this,
      });
    this.ask(`get_inventory_item_info/${id}`, show, { expects: 'item_stats' });
  }

  /** What the row shows of a result. */
  take({ own, rem, user_lp_available }: TradeResult): void {
    shop().trigger('counted', this.item, { ...(own !== undefined && { own }), ...(rem !== undefined && { rem }) });
    if (user_lp_available === undefined) return;
    $('#shop_loyalty_available_text').text(formatFull(user_lp_available));
  }

  private async exchange(tap: ViewEvent, action: 'do_item_buy_new' | 'do_item_remove'): Promise<void> {
    const { id, cost } = this.model.attributes;
    const result = await this.transact(tap, `${action}/${id}/${this.number}`, sale(sumOf(cost, this.number)));
    if (result) this.take(result);
  }
}
