import $ from 'jquery';
import { OrrinMobile, player } from '../../application';
import { inlineCard, shop } from '../../application/navigation/screens';
import type { InventoryModel } from '../../models';
import { countDown, numberIn, refuse } from '../../shell';
import type { Tapped } from '../../views/buying';
import { refusalIn } from '../../views/refusals';
import { type ViewEvent, view } from '../../views/zep-view';
import { isInDoubt, resultIn } from '../result';
import { inventory } from '../screens';
import { WareRowView } from '../ware-row-view';
import type { TradeAnswer } from './answers';
import { dueOf, type Kind, sumOf, type Ware, wareVars } from './ware';

type Exchange = 'do_item_buy_new' | 'do_item_remove';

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
  private kind?: Kind;
  private isLarge = false;
  private ended?: () => void;

  override postInit({ model, kind, isLarge = false, ended }: ItemRow): void {
    super.postInit({ model });
    this.kind = kind;
    this.isLarge = isLarge;
    this.ended = ended;
  }

  override render(): void {
    const { model, kind, number } = this;
    const { id, due } = model.attributes;
    // A beginner shall see what an offer is worth first.
    const vars = { ...wareVars(model.attributes, kind, number), is_lesson: kind && player().isInFtue() };
    this.$el.html(this.markup(this.isLarge ? 'large_item_template' : 'inventory_item_template', 'shop', vars));
    this.$('select').val(`${number}`);
    const clock = this.$(`.bb_shop_timer_${id}`);
    if (due && clock.length) countDown(this, clock, due, { identifier: `shop_timer_${id}`, done: this.end });
  }

  private end(): void {
    this.render();
    this.ended?.();
  }

  buyItem(tap: ViewEvent): void {
    this.tradeOnPage(tap, 'do_item_buy_new');
  }

  removeItem(tap: ViewEvent): void {
    this.tradeOnPage(tap, 'do_item_remove');
  }

  showStrength(): void {
    const { id } = this.model.attributes;
    if (player().isOnFTUEStep('inventory_gift')) player().logFTUEStage('inventory_list');
    this.ask(`get_inventory_item_info/${id}`, (info) => {
      const { item_stats: item, player_stats: player } = info;
      if (!item) refuse(refusalIn(info)?.msg);
      else inlineCard().render('inventory_item_info', { item: { ...item, due: dueOf(item) }, player, row: this });
    });
  }

  /** Buys or sells the chosen number. The page then shows what the player has; what came of it is told by the caller. */
  async exchange(button: Tapped, action: Exchange): Promise<TradeAnswer['response']> {
    const { model, number } = this;
    const answer = await this.buy(button, `${action}/${model.attributes.id}/${number}`);
    const recount = isInDoubt(answer) && shop().recount();
    if (!answer) {
      await recount;
      return undefined;
    }
    const { stats } = answer;
    const response = resultIn(answer);
    const { own, rem, user_lp_available } = response;
    if (!refusalIn(response)) model.set({ ...(own !== undefined && { own }), ...(rem !== undefined && { rem }) });
    if (stats) inventory().updateStats(stats);
    if (user_lp_available !== undefined) {
      $('#shop_loyalty_available_text').text(OrrinMobile.commaSplitNumber(numberIn(user_lp_available)));
    }
    return response;
  }

  private async tradeOnPage(tap: ViewEvent, action: Exchange): Promise<void> {
    const tell = shop().teller();
    const price = sumOf(this.model.attributes.cost, this.number);
    const response = await this.exchange(tap, action);
    if (response) tell(response, price);
  }
}
