import type { Section, TemplateId } from '../../../framework/names';
import { header } from '../../application/navigation/screens';
import { dueIn } from '../../application/words/clock';
import { BottomPanelView, countDown } from '../../shell';

/** What the player has of something, when the next point returns, and whether there is a way to more. */
export abstract class RefillPanelView extends BottomPanelView {
  protected abstract readonly stat: 'en' | 'st' | 'hp';
  protected abstract readonly template: TemplateId;
  protected abstract readonly texts: Section;
  protected abstract readonly icon: string;

  /** `seconds` are those to the next point, 0 when there is nothing to fill. */
  protected show(seconds: number | string = 0, vars: object = {}): void {
    const { stat, template, texts, icon } = this;
    const isFilling = Number(seconds) > 0;
    const timer = `${stat}_panel_timer`;
    this.fill(this.markup(template, ['refill_panel', texts], { ...vars, ...this.meter(), icon, timer, isFilling }));
    const done = () => this.$(`#${timer}_container`).remove();
    if (isFilling) countDown(this, `#${timer}`, dueIn(seconds), { done });
  }

  /** As the header counts it: the record is as old as the last answer. */
  protected meter() {
    const { stat, framework } = this;
    const user = framework.fetchObject('user') || undefined;
    const numberOf = (field: 'lvl' | `${typeof stat}_max` | `${typeof stat}_cutoff`) => Number(user?.get(field));
    const [count, max, cutoff] = [header().countOf(stat), numberOf(`${stat}_max`), numberOf(`${stat}_cutoff`)];
    const isBeginner = stat !== 'hp' && numberOf('lvl') <= framework.config('ftue_free_refill_lvl');
    return { count, max, cutoff, can_buy: count <= cutoff || (isBeginner && count < max) };
  }
}
