import { view, ZEPView } from '../../../views/zep-view';
import type { RaidStatistic } from '../../answers';

/** Panel with the player's raid statistics. */
@view<RaidStatisticsView>({})
export class RaidStatisticsView extends ZEPView {
  private stats!: RaidStatistic[];

  postInit({ stats }: { stats: RaidStatistic[] }): void {
    this.stats = stats;
  }

  override render(): void {
    this.$el.html(this.markup('raid_statistics_template', 'raid', { stats: this.stats }));
  }
}
