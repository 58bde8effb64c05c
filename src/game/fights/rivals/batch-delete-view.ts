import { BottomPanelView, chooseAmount } from '../../shell';
import { view } from '../../views/zep-view';

declare module '../../../framework/names' {
  interface ViewKeys {
    batch_delete_view: 'BatchDeleteView';
  }
}

const DAYS = [7, 14, 21, 30, 60];

interface BatchDeleteCallbacks {
  changed(days: number): void;
  confirmed(): void;
}

/** Panel for deleting old counter attacks. The player chooses the minimum age. */
@view<BatchDeleteView>({ events: { 'click #bb_batch_delete_ambush_confirm': 'confirm' } })
export class BatchDeleteView extends BottomPanelView {
  private confirmed = (): void => {};

  override render(days: number, { changed, confirmed }: BatchDeleteCallbacks): void {
    this.confirmed = confirmed;
    this.drawContent(this.markup('batch_delete_counters_choice_template', ['counters', 'defense_panel', 'panel']));
    const daysAt = (index: number) => DAYS[index] ?? 0;
    chooseAmount(this.$('#batch_delete_age'), {
      value: Math.max(0, DAYS.indexOf(days)),
      min: 0,
      max: DAYS.length - 1,
      text: (index) => `${daysAt(index)} ${this.getText('counters.days')}`,
      onChange: (index) => changed(daysAt(index)),
      ids: { less: 'bb_trap_decrease_days', value: 'batch_delete_trap_select', more: 'bb_trap_increase_days' },
    });
  }

  confirm(): void {
    this.close();
    this.confirmed();
  }
}
