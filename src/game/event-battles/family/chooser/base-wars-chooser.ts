import type { Markup } from '../../../../framework/names';
import { chooseAmount } from '../../../shell';
import { view } from '../../../views/zep-view';
import { WarLayer } from '../war-part';

/** What it says of an attack, and what that takes. */
export interface ChooserWords {
  title: string;
  /** Of the attack. */
  name?: string;
  /** "1 to 3 War Tokens", one for each thing that is paid. */
  costs: string[];
  question: string;
  done: string;
  /** Below the amount. */
  more_html?: Markup;
}

/** How much the next attacks spend. Each step counts at once, so there is nothing to call off. */
@view<BaseWarsChooser>({ events: { 'click #bb_wars_attack_select_cancel': 'close' } })
export abstract class BaseWarsChooser extends WarLayer {
  protected abstract words(): ChooserWords;

  override render(): void {
    const { parent, key } = this;
    const { min, max } = this.framework.config(`${key}.stamina`);
    this.lay(this.draw('wars_attack_chooser_template', { ...this.words(), src: this.getImage('power_attack') }));
    chooseAmount(this.$('.war-spend'), {
      value: parent.stamina,
      min,
      max,
      ids: { value: 'wars_stamina_select' },
      classes: { less: 'bb_wars_reduce_stamina', more: 'bb_wars_increase_stamina' },
      changed: (stamina) => parent.setSpend(stamina),
    });
  }
}
