import $ from 'jquery';
import { formatFull } from '../../application/formatting/number-formats';
import { inlineCard } from '../../application/navigation/screens';
import { drawRows } from '../../shell';
import { listOf, numberIn } from '../../views/server-values';
import { view, ZEPView } from '../../views/zep-view';
import { createWareModel } from '../items/ware';
import type { LoyaltyAnswer } from './answers';
import { rarityOf } from './tiers';

/** The shop's page for loyalty points, which players earn by spending favor points. */
@view<LoyaltyView>({ events: { 'click #loyalty_info_content': 'showInfo' } })
export class LoyaltyView extends ZEPView {
  override render(answer: LoyaltyAnswer): void {
    this.setElement($('#shop_content'));
    const groups = listOf(answer.loyalty_offers).sort((one, other) => numberIn(one.tier) - numberIn(other.tier));
    const vars = {
      points: formatFull(answer.lp_available),
      tiers: this.tierVars(answer),
      ...this.progressVars(answer),
      groups: groups.map(({ tier_name }, place) => ({ tier_name, place })),
    };
    this.$el.html(this.markup('loyalty_container_template', 'loyalty', vars));
    for (const [place, { tier_name, offers }] of groups.entries()) {
      const rows = listOf(offers).map((item) => ({ model: createWareModel({ is_loyalty: true, ...item, tier_name }) }));
      drawRows(this, `#loyalty_tier_${place}_content`, 'InventoryItemView', rows);
    }
  }

  refresh(): Promise<void> {
    return this.refreshFrom('load_loyalty/', this.render);
  }

  showInfo(): void {
    this.ask('get_loyalty_info/', (_, info) => inlineCard().render('loyalty_info_modal', info), {
      expects: 'tier_info_data',
    });
  }

  /** Returns all tiers with the player's progress towards each. */
  private tierVars({ loyalty_tiers, tier, next_tier_percent }: LoyaltyAnswer): object[] {
    const own = numberIn(tier);
    return listOf(loyalty_tiers).map((name, place) => ({
      name,
      colour: rarityOf(place),
      achieved: place <= own,
      percent: place <= own ? 100 : place === own + 1 ? numberIn(next_tier_percent) : 0,
    }));
  }

  private progressVars(answer: LoyaltyAnswer): { percent: number; progress: string } {
    const { loyalty_tiers, tier, tier_name, next_tier_name, next_tier_percent } = answer;
    const names = listOf(loyalty_tiers);
    const own = numberIn(tier);
    const percent = numberIn(next_tier_percent);
    if (own === names.length - 1) {
      return { percent: 100, progress: `${tier_name || names[own]} ${this.getText('loyalty.completed')}` };
    }
    const next = next_tier_name || names[own + 1];
    return { percent, progress: next ? `${this.getText('loyalty.towards')} ${next} (${percent}%)` : `${percent}%` };
  }
}
