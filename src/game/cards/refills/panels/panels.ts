import { home, inlineCard } from '../../../application/navigation/screens';
import { BottomPanelView, heal } from '../../../shell';
import type { HealQuote } from '../../../shell/healing/answers';
import { flagIn, type Numeric, numberIn } from '../../../views/server-values';
import { type ViewEvent, view } from '../../../views/zep-view';
import type { RefillOffer } from '../answers';
import { drawMeter, meterOf } from './meters';

@view<EnergyPanelView>({
  events: { 'click .bb_energy_panel_buy': 'refill', 'click #bb_energy_panel_do_jobs': 'doAdventures' },
})
export class EnergyPanelView extends BottomPanelView {
  override render(): void {
    this.framework.notify('launching_energy_panel', 'panel');
    this.loadContent('do_get_energy_cost/', this.draw);
  }

  /** Opens the card with the price and the boosts. */
  refill(): void {
    inlineCard().render('no_energy');
    this.close();
  }

  doAdventures(): void {
    home().showQuests();
    this.close();
  }

  private draw({ en_curr }: RefillOffer): void {
    const refresh = () => void this.refreshFrom('do_get_energy_cost/', this.draw);
    drawMeter(this, 'energy', { ...meterOf('energy'), seconds: en_curr }, refresh);
  }
}

@view<StaminaPanelView>({
  events: {
    'click .bb_stamina_panel_buy': 'refill',
    'click .bb_stamina_panel_go_to_battle': 'fight',
    'click .bb_stamina_panel_go_to_bosses': 'fightBosses',
  },
})
export class StaminaPanelView extends BottomPanelView {
  override render(): void {
    this.framework.notify('launching_stamina_panel', 'panel');
    this.loadContent('do_get_stamina_cost/', this.draw);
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

  private draw({ st_curr }: RefillOffer): void {
    const refresh = () => void this.refreshFrom('do_get_stamina_cost/', this.draw);
    drawMeter(this, 'stamina', { ...meterOf('stamina'), seconds: st_curr }, refresh);
    // Lets the page lock the button for bosses.
    this.framework.notify('stamina_panel_launched', 'panel', { context: 'stamina_panel' });
  }
}

@view<HealthPanelView>({
  events: { 'click .bb_health_panel_heal': 'heal', 'click .bb_health_panel_power_heal': 'powerHeal' },
})
export class HealthPanelView extends BottomPanelView {
  override render(): void {
    this.framework.notify('launching_health_panel', 'panel');
    this.loadContent('do_get_heal_cost/', (_, quote) => this.draw(quote), 'formatted_cost');
  }

  heal(tap: ViewEvent): Promise<void> {
    return this.pay(tap);
  }

  powerHeal(tap: ViewEvent): Promise<void> {
    return this.pay(tap, 'power');
  }

  private draw(quote: HealQuote): void {
    const meter = meterOf('health');
    const { cost, raw_p_cost, hp_curr } = quote;
    const canPay = (price: Numeric) => meter.can_buy && numberIn(quote.raw_cash_flow) >= numberIn(price);
    const [can_heal, can_power_heal] = [canPay(cost), canPay(raw_p_cost)];
    const refresh = () => void this.refreshFrom('do_get_heal_cost/', this.draw);
    const note = meter.can_buy
      ? `${meter.note} ${this.affordabilityNote(quote, can_heal, can_power_heal)}`
      : meter.note;
    drawMeter(this, 'health', { ...quote, ...meter, note, can_heal, can_power_heal, seconds: hp_curr }, refresh);
  }

  private affordabilityNote(quote: HealQuote, can_heal: boolean, can_power_heal: boolean): string {
    if (!can_heal) return this.getText('heal_panel.cannot_heal').replace('%s', quote.formatted_cost);
    if (can_power_heal || !flagIn(quote.canPHeal)) return '';
    return this.getText('heal_panel.cannot_power_heal').replace('%s', quote.formatted_p_cost);
  }

  /** Heals the player, then closes the panel, since the result is drawn behind it. */
  private async pay(tap: ViewEvent, kind?: 'power'): Promise<void> {
    const isPresent = this.trackPresence();
    await heal(this, tap, kind);
    if (isPresent()) this.close();
  }
}
