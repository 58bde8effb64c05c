import { view, ZEPView } from '../../../plugins/zep-view';
import type { Count } from '../../../shell';

/** What the player has done in raids. */
@view<RaidStatisticsView>({})
export class RaidStatisticsView extends ZEPView {
  private stats!: { cat_title: string; score: Count }[];

  postInit({ stats }: { stats: { cat_title: string; score: Count }[] }): void {
    this.stats = stats;
  }

  override render(): void {
    this.$el.html(this.markup('raid_statistics_template', 'raid', { stats: this.stats }));
  }
}
