import { header, home, inlineCard } from '../../application/navigation/screens';
import { dueIn } from '../../application/words/clock';
import { view } from '../../plugins/zep-view';
import { BottomPanelView, countDown } from '../../shell';
import type { RefillOffer } from './answers';

/** How much energy the player has, when the next point returns, and the way to more. */
@view<EnergyPanelView>({
  events: { 'click .bb_energy_panel_buy': 'refill', 'click #bb_energy_panel_do_jobs': 'doAdventures' },
})
export class EnergyPanelView extends BottomPanelView {
  override render(): void {
    this.framework.notify('launching_energy_panel', 'panel');
    this.ask('do_get_energy_cost/', this.draw, { dont_track: true });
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

  private draw({ en_curr = 0 }: RefillOffer): void {
    const user = this.framework.fetchObject('user');
    if (!user) return;
    const { en_max, en_cutoff, lvl } = user.attributes;
    const en = header().countOf('en');
    const isBeginner = Number(lvl) <= this.framework.config('ftue_free_refill_lvl');
    const can_buy = en <= Number(en_cutoff) || (isBeginner && en < Number(en_max));
    const isFilling = Number(en_curr) > 0;
    this.fill(this.markup('energy_panel_template', 'energy_panel', { en, en_max, en_cutoff, can_buy, isFilling }));
    const done = () => this.$('#en_panel_timer_container').remove();
    if (isFilling) countDown(this, '#en_panel_timer', dueIn(en_curr), { done });
  }
}
