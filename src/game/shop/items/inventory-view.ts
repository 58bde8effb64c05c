import $ from 'jquery';
import { player } from '../../application';
import { inlineCard, shop } from '../../application/navigation/screens';
import type { InventoryModel } from '../../models';
import { drawRows, showFilter } from '../../shell';
import type { FilterItem } from '../../shell/filters/filter-view';
import { drawPendingRows } from '../../views/row-batches';
import { listOf, type Numeric, numberIn } from '../../views/server-values';
import { view, ZEPView } from '../../views/zep-view';
import { sale } from '../result';
import type { InventoryAnswer, InventoryStats } from './answers';
import { updateWares, type Ware, wareModel } from './ware';

const LIST = '#offer_items';

/** What the player owns and can buy for the clan's fights. */
@view<InventoryView>({ events: { 'click #bb_inventory_callout': 'showSquad' } })
export class InventoryView extends ZEPView {
  private stats?: InventoryStats;
  /** They outlive the rows that show them. */
  private wares: InventoryModel<Ware>[] = [];

  override render({ inventory, stats }: InventoryAnswer): void {
    this.setElement($('#shop_content'));
    this.stats = stats;
    this.$el.html(this.markup('inventory_template', 'shop', this.counts()));
    this.wares = listOf(inventory?.items).map(wareModel);
    this.drawFilter();
    this.showKind('all');
  }

  updateStats(stats: InventoryStats): void {
    this.stats = stats;
    this.$('#bb_inventory_callout').html(this.markup('arm_clan_callout_template', 'shop', this.counts()));
  }

  recount(): Promise<void> {
    const take = ({ inventory, stats }: InventoryAnswer) => {
      if (stats) this.updateStats(stats);
      updateWares(this.wares, inventory?.items);
    };
    return this.refreshFrom('load_inventory_new/', take);
  }

  async improve(path: `do_inventory_${'' | 'quick_'}upgrade/${string}`, price: Numeric = 0): Promise<void> {
    if (await this.transact(undefined, path, sale(price))) shop().recount();
  }

  showSquad(): void {
    inlineCard().render('armed_squad', { ...this.stats });
  }

  /** Shows a beginner the first weapon, and taps it where the stage says so. */
  teach(): void {
    const user = player();
    if (!user.isInFtue()) return;
    drawPendingRows();
    const picture = this.$('.shop-type-weapon').first();
    if (!picture.length) return;
    const stage = user.getFTUEPostRenderObject() || undefined;
    user.ftue_router?.lightNextStep(`#${picture.closest('.ware').attr('id')}`);
    if (stage?.should_perform_click) picture.trigger('click');
  }

  private counts(): object {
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
    drawRows(this, LIST, 'InventoryItemView', rows, this.getText('shop.nothing'));
  }
}
