import $ from 'jquery';
import { player } from '../../application';
import { inlineCard, shop } from '../../application/navigation/screens';
import type { InventoryModel } from '../../models';
import { drawRows, showFilter } from '../../shell';
import type { FilterItem } from '../../shell/filters/filter-view';
import { drawPendingRows } from '../../views/row-batches';
import { isSameId, listOf, type Numeric, numberIn } from '../../views/server-values';
import { view, ZEPView } from '../../views/zep-view';
import { shopTransaction } from '../result';
import type { InventoryAnswer, InventoryStats } from './answers';
import { createWareModel, updateWares, type Ware } from './ware';

const ITEM_LIST = '#offer_items';

/** The inventory: weapons and warriors that the player owns or can buy. */
@view<InventoryView>({ events: { 'click #bb_inventory_callout': 'showSquad' } })
export class InventoryView extends ZEPView {
  private stats?: InventoryStats;
  /** All items, including those that the filter hides. */
  private wares: InventoryModel<Ware>[] = [];

  override render({ inventory, stats }: InventoryAnswer): void {
    this.setElement($('#shop_content'));
    this.stats = stats;
    this.$el.html(this.markup('inventory_template', 'shop', this.calloutVars()));
    this.wares = listOf(inventory?.items).map(createWareModel);
    this.drawFilter();
    this.showKind('all');
  }

  updateStats(stats: InventoryStats): void {
    this.stats = stats;
    this.$('#bb_inventory_callout').html(this.markup('arm_clan_callout_template', 'shop', this.calloutVars()));
  }

  refresh(): Promise<void> {
    const take = (_: unknown, { inventory, stats }: InventoryAnswer) => {
      const items = listOf(inventory?.items);
      if (stats) this.updateStats(stats);
      updateWares(this.wares, items);
      // An item that can't be bought is no longer listed after the player has sold the last one.
      for (const ware of this.wares) if (!items.some(({ id }) => isSameId(id, ware.id))) ware.set({ own: 0 });
    };
    return this.refreshFrom('load_inventory_new/', take, 'inventory');
  }

  async upgrade(path: `do_inventory_${'' | 'quick_'}upgrade/${string}`, price: Numeric = 0): Promise<void> {
    if (await this.transact(undefined, path, shopTransaction(price))) shop().refresh();
  }

  showSquad(): void {
    inlineCard().render('armed_squad', { ...this.stats });
  }

  /** Highlights the first weapon for a beginner. Some lessons also open its card. */
  guideBeginner(): void {
    const user = player();
    if (!user.isInFtue()) return;
    drawPendingRows();
    const picture = this.$('.shop-type-weapon').first();
    if (!picture.length) return;
    const stage = user.getFTUEPostRenderObject() || undefined;
    user.ftue_router?.highlightNextStep(`#${picture.closest('.ware').attr('id')}`);
    if (stage?.should_perform_click) picture.trigger('click');
  }

  private calloutVars(): object {
    const { stats } = this;
    return { ...stats, is_full: stats && numberIn(stats.user_item_count) >= numberIn(stats.max_items) };
  }

  private drawFilter(): void {
    const kinds: FilterItem[] = [
      { key: 'all', name: this.getText('filter_inventory.all'), default: true },
      { key: 'weapon', name: this.getText('filter_inventory.weapon') },
      { key: this.getText('filter_inventory.armor_key'), name: this.getText('filter_inventory.armor') },
    ];
    showFilter({
      view_name: 'inventory',
      filter_div: 'inventory_filter_container',
      filter_item_list: kinds,
      callback: (kind) => this.showKind(String(kind)),
    });
  }

  private showKind(kind: string): void {
    const shown = this.wares.filter((ware) => kind === 'all' || ware.get('type') === kind);
    const rows = shown.map((model) => ({ model, kind: model.get('sale_type') }));
    drawRows(this, ITEM_LIST, 'InventoryItemView', rows, this.getText('shop.nothing'));
  }
}
