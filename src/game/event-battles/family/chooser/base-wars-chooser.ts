import type { Markup } from '../../../../framework/names';
import { chooseAmount } from '../../../shell';
import { view } from '../../../views/zep-view';
import { WarLayer } from '../war-part';

export interface ChooserTexts {
  title: string;
  /** Name of the attack. */
  name?: string;
  /** One line for each currency, such as "Cost 1 to 3 War Tokens". */
  costs: string[];
  question: string;
  done: string;
  /** Extra content below the amount. */
  more_html?: Markup;
}

/** Lets the player choose how much stamina attacks spend. Changes apply at once, so there is no way to cancel. */
@view<BaseWarsChooser>({ events: { 'click #bb_wars_attack_select_cancel': 'close' } })
export abstract class BaseWarsChooser extends WarLayer {
  protected abstract texts(): ChooserTexts;

  override render(): void {
    const { parent, key } = this;
    const { min, max } = this.framework.config(`${key}.stamina`);
    this.showLayer(
      this.warMarkup('wars_attack_chooser_template', { ...this.texts(), src: this.getImage('power_attack') }),
    );
    chooseAmount(this.$('.war-spend'), {
      value: parent.stamina,
      min,
      max,
      ids: { value: 'wars_stamina_select' },
      classes: { less: 'bb_wars_reduce_stamina', more: 'bb_wars_increase_stamina' },
      onChange: (stamina) => parent.setStamina(stamina),
    });
  }
}
