import $ from 'jquery';
import { addLayer } from '../../../application';
import { chooseAmount } from '../../../shell';
import { type ViewEvent, view, ZEPView } from '../../../views/zep-view';
import type { AttackKind } from '../../record';
import type { AmountRange } from '../amounts';

export interface Choice {
  title: string;
  options: { name: string; image: string; amounts: string; type?: AttackKind; chosen?: boolean; badge?: string }[];
  /** Icon and name of what the amount is paid in. */
  units: { icon: string; unit: string }[];
  note?: string;
  /** Element id of the button that closes the chooser. */
  select: string;
  range: AmountRange;
  /** Called when an option is tapped. Returns its range. */
  pick?(kind: AttackKind): AmountRange;
  /** Returns the numbers on the badges of the options, in their order. */
  badges?(amount: number): (number | '')[];
  save(amount: number): void;
}

/** Lets the player choose the stamina or energy of the next attacks and heals. */
@view<BossChooserView>({ events: { 'click .bb_boss_attack_select': 'pick', 'click .boss-chooser-select': 'close' } })
export class BossChooserView extends ZEPView {
  private choice!: Choice;
  private amount = (): number => 0;

  override render(choice: Choice): void {
    this.$el.remove();
    this.choice = choice;
    this.setElement($(this.markup('boss_chooser_template', 'boss_chooser', choice)).appendTo('#boss_battle_details'));
    this.showAmount(choice.range);
    addLayer(this);
  }

  /** Marks the tapped option. Nothing else is redrawn, so that the next tap works at once. */
  pick({ currentTarget }: ViewEvent): void {
    const option = $(currentTarget).addClass('chosen');
    option.siblings().removeClass('chosen');
    const range = this.choice.pick?.(option.data('type'));
    if (range) this.showAmount(range);
  }

  /** Saves the amount on every way out, since the chooser has no cancel button. */
  close(): void {
    if (!this.el.isConnected) return;
    this.$el.remove();
    this.choice.save(this.amount());
  }

  private showAmount(range: AmountRange): void {
    const changed = (amount: number) => {
      for (const [index, badge] of (this.choice.badges?.(amount) ?? []).entries()) {
        this.$('.arm > .badge').eq(index).text(badge);
      }
    };
    const ids = { value: 'boss_stamina_select' };
    this.amount = chooseAmount(this.$('.boss-chooser-amount'), { ...range, step: range.min, ids, onChange: changed });
    changed(range.value);
  }
}
