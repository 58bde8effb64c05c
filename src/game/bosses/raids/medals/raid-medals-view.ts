import { bossList } from '../../../application/navigation/screens';
import { showToast } from '../../../shell';
import { listOf } from '../../../views/server-values';
import { type ViewEvent, view } from '../../../views/zep-view';
import type { RaidMedals } from '../../answers';
import { RaidEventView } from '../raid-event-view';

/** Panel with medals for the player's ranks in past raids. */
@view<RaidMedalsView>({ events: { 'click #raid_lb_ach_collect': 'collectRaidLBAch' } })
export class RaidMedalsView extends RaidEventView {
  private medals!: RaidMedals;

  postInit({ medals }: { medals: RaidMedals }): void {
    this.medals = medals;
  }

  override render(): void {
    const vars = { rewards: listOf(this.medals.rewards) };
    const contents_html = this.markup('raid_medals_template', 'raid', vars);
    this.drawEvent({ title: this.getText('raid.collect_medals'), status: [], needsAttention: true, contents_html });
  }

  /** Collects the medals. The answer is the new list of raids, without this panel. */
  async collectRaidLBAch(tap: ViewEvent): Promise<void> {
    const thanks = this.getText('raid.medals_collected');
    if (await bossList().buyList(tap, 'payout_raid_lb_ach')) showToast('success', thanks);
  }
}
