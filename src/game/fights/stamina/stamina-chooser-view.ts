import { header } from '../../application/navigation/screens';
import { BottomPanelView, chooseAmount } from '../../shell';
import { view } from '../../views/zep-view';

declare module '../../../framework/names' {
  interface ViewKeys {
    stamina_chooser_view: 'StaminaChooserView';
  }
}

@view<StaminaChooserView>({ events: { 'click #bb_boss_attack_type_cancel': 'choose' } })
export class StaminaChooserView extends BottomPanelView {
  private amount = (): number => 1;
  private onChoose = (_stamina: number): void => {};

  override render(value: number, onChoose: (stamina: number) => void): void {
    this.onChoose = onChoose;
    this.drawContent(this.markup('pvp_battle_attack_choice_template', 'fight_response'));
    const { min, max } = this.framework.config('pvp_stamina.normal');
    this.amount = chooseAmount(this.$('#boss_stamina'), {
      value,
      min,
      max: Math.max(min, Math.min(max, header().currentValueOf('st'))),
      ids: { less: 'bb_pvp_reduce_stamina', value: 'boss_stamina_select', more: 'bb_pvp_increase_stamina' },
    });
  }

  choose(): void {
    this.close();
    this.onChoose(this.amount());
  }
}
