import $ from 'jquery';
import { addLayer } from '../../../application';
import { chooseAmount } from '../../../shell';
import { type ViewEvent, view, ZEPView } from '../../../views/zep-view';
import type { AttackKind } from '../../record';
import type { Range } from '../amounts';

export interface Choice {
  title: string;
  options: { name: string; image: string; amounts: string; type?: AttackKind; chosen?: boolean; badge?: string }[];
  /** Before the amount. */
  asks: { icon: string; unit: string }[];
  note?: string;
  /** The id of the button that ends it. */
  select: string;
  range: Range;
  /** The amounts of the option that was tapped. */
  pick?(kind: AttackKind): Range;
  /** What the options show on their badges, in their order. */
  badges?(amount: number): (number | '')[];
  keep(amount: number): void;
}

/** Covers the battle until the player has chosen what its next attacks or heals take. */
@view<BossChooserView>({ events: { 'click .bb_boss_attack_select': 'pick', 'click .boss-chooser-select': 'close' } })
export class BossChooserView extends ZEPView {
  private choice!: Choice;
  private amount = (): number => 0;

  override render(choice: Choice): void {
    this.$el.remove();
    this.choice = choice;
    this.setElement($(this.markup('boss_chooser_template', 'boss_chooser', choice)).appendTo('#boss_battle_details'));
    this.offer(choice.range);
    addLayer(this);
  }

  /** All else stays as it is, so that the next tap counts at once. */
  pick({ currentTarget }: ViewEvent): void {
    const option = $(currentTarget).addClass('chosen');
    option.siblings().removeClass('chosen');
    const range = this.choice.pick?.(option.data('type'));
    if (range) this.offer(range);
  }

  /** There is nothing to call off: whatever way out the player takes, the amount that they saw counts. */
  close(): void {
    if (!this.el.isConnected) return;
    this.$el.remove();
    this.choice.keep(this.amount());
  }

  private offer(range: Range): void {
    const changed = (amount: number) => {
      for (const [index, badge] of (this.choice.badges?.(amount) ?? []).entries()) {
        this.$('.arm > .badge').eq(index).text(badge);
      }
    };
    const ids = { value: 'boss_stamina_select' };
    this.amount = chooseAmount(this.$('.boss-chooser-amount'), { ...range, step: range.min, ids, changed });
    changed(range.value);
  }
}
