import $ from 'jquery';
import { addLayer } from '../../../application';
import { view, ZEPView } from '../../../views/zep-view';

export interface Layout {
  name: string;
  count: string;
  tools: { image: string; badge?: unknown; colour: string }[];
  buttons: string[];
  choose(): void;
}

/** Shows a preview of the other button layout of a raid. */
@view<BossLayoutView>({
  events: {
    'click #bb_boss_attack_layout_switch_cancel': 'close',
    'click #bb_boss_attack_layout_switch_select': 'select',
  },
})
export class BossLayoutView extends ZEPView {
  private choose = (): void => {};

  override render({ choose, ...layout }: Layout): void {
    this.$el.remove();
    this.choose = choose;
    this.setElement(
      $(this.markup('boss_layout_template', ['raid_buttons', 'boss_chooser'], layout)).appendTo('#boss_battle_details'),
    );
    addLayer(this);
  }

  select(): void {
    this.close();
    this.choose();
  }

  close(): void {
    this.$el.remove();
  }
}
