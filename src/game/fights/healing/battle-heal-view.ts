import $ from 'jquery';
import type { User } from '../../models';
import { heal } from '../../shell';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';

/** Shows the player's health and a heal button in the element `#fight_heal` of any screen. */
@view<BattleHealView>({ events: { 'click .battle-heal-action': 'healUser' } })
export class BattleHealView extends ZEPView<User> {
  postInit({ model }: { model: User }): void {
    this.model = model;
    this.listenTo(model, 'change', () => this.render());
  }

  override render(): void {
    const { hp, hp_max, hp_code } = this.model.attributes;
    this.setElement($('#fight_heal'));
    this.$el.html(this.markup('battle_heal_template', 'heal', { hp, hp_max, hp_code }));
  }

  healUser(tap: ViewEvent): void {
    heal(this, tap);
  }
}
