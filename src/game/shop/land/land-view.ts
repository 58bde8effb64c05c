import $ from 'jquery';
import { OrrinMobile, player } from '../../application';
import { formatShort } from '../../application/formatting/number-formats';
import { shop } from '../../application/navigation/screens';
import { LandModel } from '../../models';
import { type Amount, amount, animateNumber, drawRows } from '../../shell';
import { isSameId, listOf, type Numeric, numberIn } from '../../views/server-values';
import { view, ZEPView } from '../../views/zep-view';
import { sale } from '../result';
import type { CashFlow, ImprovedUnit, LandAnswer, LandUnit, UpgradeAnswer } from './answers';

type Upgraded = NonNullable<UpgradeAnswer['response']>;

/** What the player is told: the unit as it shows from now on, the level that it had, and what was paid. */
interface Improvement {
  unit: ImprovedUnit;
  from?: Numeric;
  price: Amount;
  success_color: 'yellow' | 'green';
}

/** The land that the player has and can buy at one place, and what all of it brings. */
@view<LandView>({})
export class LandView extends ZEPView {
  /** They outlive the rows that show them. */
  private units: LandModel<LandUnit>[] = [];
  /** An hour, as the player has seen it last. */
  private income = '0';

  override render({ land, loc_data, cashflow }: LandAnswer): void {
    this.setElement($('#shop_content'));
    this.$el.html(this.framework.html('land_template'));
    if (cashflow) this.showCashFlow(cashflow);
    const options = { target_el: '#travel_content_container', source: 'land' } as const;
    const strip = this.framework.getPersistentView('travel_view', 'TravelView', options);
    if (strip) strip.load(loc_data, { show_progress: false });
    this.units = listOf(land?.units).map((unit) => new LandModel(unit));
    const rows = this.units.map((model) => ({ model }));
    drawRows(this, '#offer_items', 'LandItemView', rows, this.getText('land.nothing'));
  }

  /** Shows a beginner what to buy. */
  teach(): void {
    const [first] = this.units;
    if (first && player().isInFtue()) player().ftue_router?.lightNextStep(`#land_list_entry_${first.get('id')}`);
  }

  /** What an answer says of the player's land shows at once. */
  update({ unit, cashflow }: { unit?: LandUnit; cashflow?: CashFlow }): void {
    const known = this.units.find((model) => isSameId(model.get('id'), unit?.id));
    if (unit) known?.clear({ silent: true }).set(unit);
    if (cashflow) this.showCashFlow(cashflow);
  }

  recount(): Promise<void> {
    const take = ({ land, cashflow }: LandAnswer) => {
      for (const unit of listOf(land?.units)) this.update({ unit, cashflow });
      // A row that is drawn anew has lost its light, and all else is dark.
      this.teach();
    };
    return this.refreshFrom('load_land/', take);
  }

  /** Takes coins, land parts and time. It shows at once as it will be. */
  improve(id: Numeric): Promise<void> {
    return this.order(`do_land_upgrade/${id}`, 0, this.getText('land.youve_started'), (unit, { cost = unit.cost }) => ({
      unit: { ...unit, ...unit.next },
      from: unit.lvl,
      price: amount('coin', OrrinMobile.commaSplitNumber(cost)),
      success_color: 'yellow',
    }));
  }

  /** For favor points. */
  improveNow(id: Numeric, price: Numeric): Promise<void> {
    return this.order(`do_land_quick_upgrade/${id}`, price, this.getText('land.youve_upgraded'), (unit) => ({
      // The building is finished: no build time remains to be shown.
      unit: { ...unit, time: undefined },
      from: unit.prev?.lvl,
      price: amount('favor', unit.upgrade_cost ?? price),
      success_color: 'green',
    }));
  }

  private async order(
    path: `do_land_${'' | 'quick_'}upgrade/${string}`,
    price: Numeric,
    msg: string,
    describe: (unit: ImprovedUnit, result: Upgraded) => Improvement,
  ): Promise<void> {
    await this.transact(undefined, path, {
      ...sale(price),
      draw: (result: Upgraded) => {
        if (!result.unit) {
          shop().renderResponse({ msg, ...result });
          shop().recount();
          return;
        }
        const { unit, success_color, ...order } = describe(result.unit, result);
        this.update({ unit, cashflow: result.cashflow });
        const vars = { ...unit, ...order, inc: OrrinMobile.commaSplitNumber(unit.inc ?? 0) };
        shop().renderResponse(result, undefined, {
          msg,
          success_color,
          html_content: this.markup('land_upgrade_response_content', 'land', vars),
          footer: this.markup('land_upgrade_response_footer', 'land', vars),
        });
      },
      toast: () => msg,
    });
  }

  private showCashFlow({ total_income, upkeep, adjusted_income, prefix }: CashFlow): void {
    const vars = {
      total_income: short(total_income),
      upkeep: short(upkeep),
      is_loss: prefix?.includes('-'),
      income: this.income,
    };
    this.$('#shop_cash_flow_container').html(this.markup('shop_cash_flow_template', 'upkeep', vars));
    this.income = `${prefix ?? ''}${short(adjusted_income)}`;
    animateNumber(this.$('#shop_income'), this.income);
  }
}

/** The server may have shortened it already, or left out what is 0. */
const short = (value: Numeric | undefined): Numeric => (numberIn(value) ? formatShort(value) : (value ?? 0));
