import { view, ZEPView } from '../../../plugins/zep-view';
import type { Count } from '../../../shell';

/** What the player has done in raids. Nothing is drawn yet. */
@view<RaidStatisticsView>({ className: 'hide' })
export class RaidStatisticsView extends ZEPView {
  postInit(_options: { stats: { cat_title: string; score: Count }[] }): void {}
}
