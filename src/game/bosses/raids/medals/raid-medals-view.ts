import { listOf } from '../../../application/list-of';
import { type ViewEvent, view, ZEPView } from '../../../plugins/zep-view';
import { bossList } from '../../screens';
import type { RaidMedals } from '../answers';

/** Medals for places in past raids. */
@view<RaidMedalsView>({ events: { 'click #raid_lb_ach_collect': 'collectRaidLBAch' } })
export class RaidMedalsView extends ZEPView {
  private medals!: RaidMedals;

  postInit({ medals }: { medals: RaidMedals }): void {
    this.medals = medals;
  }

  override render(): void {
    const vars = { rewards: listOf(this.medals.rewards) };
    this.$el.html(this.markup('raid_medals_template', 'raid', vars));
  }

  /** The answer is the list anew, without them. */
  collectRaidLBAch(tap: ViewEvent): void {
    bossList().buyList(tap, 'payout_raid_lb_ach');
  }
}
