import type { BattleModel } from '../../models';
import { faceOf, showPlayer } from '../../shell';
import { flagIn, numberIn } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { CounterMetrics, CounterRemoval, CounterTrap } from './answers';

interface RowOptions {
  model: BattleModel<CounterTrap>;
  /** The list around this row. It shows the total numbers and removes empty rows. */
  parent_view: { showMetrics(metrics: CounterMetrics): void; dropCounter(row: ZEPView): void; refreshCounters(): void };
}

/** Row with the counter attacks and traps for one rival. */
@view<CounterTrapListItemView>({
  tagName: 'li',
  events: { 'click .view-profile-action': 'viewProfile', 'click .remove-counter-action': 'removeCounterTrap' },
})
export class CounterTrapListItemView extends ZEPView<BattleModel<CounterTrap>> {
  private list!: RowOptions['parent_view'];

  postInit({ model, parent_view }: RowOptions): void {
    this.model = model;
    this.list = parent_view;
    this.listenTo(model, 'change', () => this.render());
  }

  override render(): void {
    const { user, counter_obj, ...record } = this.model.attributes;
    const [counter_show, trap_show] = [flagIn(record.counter_show), flagIn(record.trap_show)];
    const counters = counter_show ? numberIn(counter_obj?.attack_trap_set) : 0;
    const vars = { ...user, ...faceOf(user), counters, traps: Number(trap_show ?? 0), counter_show, trap_show };
    this.$el.html(this.markup('counter_traps_list_item_template', 'counters', vars));
  }

  viewProfile(): void {
    showPlayer(this.model.attributes.user.u_id);
  }

  removeCounterTrap(tap: ViewEvent): void {
    const kind = tap.currentTarget.id.startsWith('remove_trap') ? 'trap' : 'counterattack';
    const refresh = () => this.list.refreshCounters();
    this.transact(tap, `remove_counter_trap/${this.model.attributes.user.u_id}/${kind}`, {
      // The answer may lack the new numbers.
      draw: (answer) => void ('counter_show' in answer || 'trap_show' in answer ? this.update(answer) : refresh()),
      refresh,
    });
  }

  private update({ counter_show, counter_obj, trap_show, returned_target_data, metrics }: CounterRemoval): void {
    if (metrics) this.list.showMetrics(metrics);
    this.model.set({ counter_show, counter_obj, trap_show, user: returned_target_data ?? undefined });
    if (!this.$('.remove-counter-action').length) this.list.dropCounter(this);
  }
}
