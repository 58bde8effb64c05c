import { home, inlineCard } from '../../application/navigation/screens';
import { type ViewEvent, view } from '../../plugins/zep-view';
import { heal } from '../../shell';
import type { HealQuote } from '../../shell/healing/answers';
import type { RefillOffer } from './answers';
import { RefillPanelView } from './refill-panel-view';

@view<EnergyPanelView>({
  events: { 'click .bb_energy_panel_buy': 'refill', 'click #bb_energy_panel_do_jobs': 'doAdventures' },
})
export class EnergyPanelView extends RefillPanelView {
  protected readonly stat = 'en';
  protected readonly template = 'energy_panel_template';
  protected readonly texts = 'energy_panel';
  protected readonly icon = 'icon-energy text-frost';

  override render(): void {
    this.framework.notify('launching_energy_panel', 'panel');
    this.ask('do_get_energy_cost/', ({ en_curr }) => this.show(en_curr), { dont_track: true });
  }

  /** The card knows the price, and of boosts. */
  refill(): void {
    inlineCard().render('no_energy');
    this.close();
  }

  doAdventures(): void {
    home().showQuests();
    this.close();
  }
}

@view<StaminaPanelView>({
  events: {
    'click .bb_stamina_panel_buy': 'refill',
    'click .bb_stamina_panel_go_to_battle': 'fight',
    'click .bb_stamina_panel_go_to_bosses': 'fightBosses',
  },
})
export class StaminaPanelView extends RefillPanelView {
  protected readonly stat = 'st';
  protected readonly template = 'stamina_panel_template';
  protected readonly texts = 'stamina_panel';
  protected readonly icon = 'icon-stamina text-moss';

  override render(): void {
    const { framework } = this;
    framework.notify('launching_stamina_panel', 'panel');
    const draw = ({ st_curr }: RefillOffer) => {
      this.show(st_curr);
      // Bosses may be locked.
      framework.notify('stamina_panel_launched', 'panel', { context: 'stamina_panel' });
    };
    this.ask('do_get_stamina_cost/', draw, { dont_track: true });
  }

  refill(): void {
    inlineCard().render('no_stamina');
    this.close();
  }

  fight(): void {
    home().showBattle();
    this.close();
  }

  fightBosses(): void {
    home().showBosses();
    this.close();
  }
}

/** Heals for coins. */
@view<HealthPanelView>({
  events: { 'click .bb_health_panel_heal': 'heal', 'click .bb_health_panel_power_heal': 'powerHeal' },
})
export class HealthPanelView extends RefillPanelView {
  protected readonly stat = 'hp';
  protected readonly template = 'health_panel_template';
  protected readonly texts = 'heal_panel';
  protected readonly icon = 'icon-health text-blood';

  override render(): void {
    this.framework.notify('launching_health_panel', 'panel');
    this.ask('do_get_heal_cost/', this.draw, { dont_track: true });
  }

  heal(tap: ViewEvent): Promise<void> {
    return this.pay(tap);
  }

  powerHeal(tap: ViewEvent): Promise<void> {
    return this.pay(tap, 'power');
  }

  private draw(quote: HealQuote): void {
    const { can_buy } = this.meter();
    const { cost, raw_p_cost, formatted_cost, formatted_p_cost, canPHeal } = quote;
    const canPay = (price: number) => Number(quote.raw_cash_flow) >= Number(price);
    const short = !canPay(cost)
      ? this.getText('heal_panel.cannot_heal').replace('%s', formatted_cost)
      : canPHeal && !canPay(raw_p_cost) && this.getText('heal_panel.cannot_power_heal').replace('%s', formatted_p_cost);
    const can_heal = can_buy && canPay(cost);
    const can_power_heal = can_buy && canPay(raw_p_cost);
    this.show(quote.hp_curr, { ...quote, can_heal, can_power_heal, shortage: can_buy && short });
  }

  /** Whatever came of it has been said, below the panel. */
  private async pay(tap: ViewEvent, kind?: 'power'): Promise<void> {
    const isPresent = this.presence();
    await heal(this, tap, kind);
    if (isPresent()) this.close();
  }
}
