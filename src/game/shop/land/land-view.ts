import $ from 'jquery';
import { OrrinMobile, player } from '../../application';
import { formatShort } from '../../application/formatting/number-formats';
import { shop } from '../../application/navigation/screens';
import { LandModel } from '../../models';
import { type Amount, amount, animateNumber, drawRows } from '../../shell';
import { isSameId, listOf, type Numeric, numberIn } from '../../views/server-values';
import { view, ZEPView } from '../../views/zep-view';
import { shopTransaction } from '../result';
import type { CashFlow, ImprovedUnit, LandAnswer, LandUnit, UpgradeAnswer } from './answers';

type Upgraded = NonNullable<UpgradeAnswer['response']>;

/** Content of the panel after an upgrade: the upgraded land, its previous level and the price. */
interface UpgradeSummary {
  unit: ImprovedUnit;
  from?: Numeric;
  price: Amount;
  success_color: 'yellow' | 'green';
}

/** The land that the player owns or can buy in the current location, and the income from all land. */
@view<LandView>({})
export class LandView extends ZEPView {
  private units: LandModel<LandUnit>[] = [];
  /** The hourly income that was shown last. The number counts up or down from there. */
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

  /** Highlights the first land for a beginner. */
  guideBeginner(): void {
    const [first] = this.units;
    if (first && player().isInFtue()) player().ftue_router?.highlightNextStep(`#land_list_entry_${first.get('id')}`);
  }

  /** Shows the changed land and income from an answer. */
  showChanges({ unit, cashflow }: { unit?: LandUnit; cashflow?: CashFlow }): void {
    const known = this.units.find((model) => isSameId(model.get('id'), unit?.id));
    if (unit) known?.clear({ silent: true }).set(unit);
    if (cashflow) this.showCashFlow(cashflow);
  }

  refresh(): Promise<void> {
    const take = ({ land, cashflow }: LandAnswer) => {
      for (const unit of listOf(land?.units)) this.showChanges({ unit, cashflow });
      // Rows that were drawn again have lost the highlight, while the rest of the page is still dimmed.
      this.guideBeginner();
    };
    return this.refreshFrom('load_land/', take);
  }

  /** Starts an upgrade for coins and land parts. The page shows the new level before the upgrade is finished. */
  upgrade(id: Numeric): Promise<void> {
    return this.sendUpgrade(
      `do_land_upgrade/${id}`,
      0,
      this.getText('land.youve_started'),
      (unit, { cost = unit.cost }) => ({
        unit: { ...unit, ...unit.next },
        from: unit.lvl,
        price: amount('coin', OrrinMobile.commaSplitNumber(cost)),
        success_color: 'yellow',
      }),
    );
  }

  /** Upgrades at once, for favor points. */
  upgradeNow(id: Numeric, price: Numeric): Promise<void> {
    return this.sendUpgrade(`do_land_quick_upgrade/${id}`, price, this.getText('land.youve_upgraded'), (unit) => ({
      // The upgrade is finished: there is no remaining time to show.
      unit: { ...unit, time: undefined },
      from: unit.prev?.lvl,
      price: amount('favor', unit.upgrade_cost ?? price),
      success_color: 'green',
    }));
  }

  private async sendUpgrade(
    path: `do_land_${'' | 'quick_'}upgrade/${string}`,
    price: Numeric,
    msg: string,
    describe: (unit: ImprovedUnit, result: Upgraded) => UpgradeSummary,
  ): Promise<void> {
    await this.transact(undefined, path, {
      ...shopTransaction(price),
      draw: (result: Upgraded) => {
        if (!result.unit) {
          shop().renderResponse({ msg, ...result });
          shop().refresh();
          return;
        }
        const { unit, success_color, ...order } = describe(result.unit, result);
        this.showChanges({ unit, cashflow: result.cashflow });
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
      total_income: shortIncome(total_income),
      upkeep: shortIncome(upkeep),
      is_loss: prefix?.includes('-'),
      income: this.income,
    };
    this.$('#shop_cash_flow_container').html(this.markup('shop_cash_flow_template', 'upkeep', vars));
    this.income = `${prefix ?? ''}${shortIncome(adjusted_income)}`;
    animateNumber(this.$('#shop_income'), this.income);
  }
}

/** Shortens an income. Values that aren't numbers, such as "1.2M", stay as the server wrote them. */
const shortIncome = (value: Numeric | undefined): Numeric => (numberIn(value) ? formatShort(value) : (value ?? 0));
