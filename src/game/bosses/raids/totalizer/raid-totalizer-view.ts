import { view, ZEPView } from '../../../plugins/zep-view';
import type { RaidEventReward, RaidTotalizer } from '../answers';

/** What everybody has killed together, and what it pays. Nothing is drawn yet. */
@view<RaidTotalizerView>({ className: 'hide' })
export class RaidTotalizerView extends ZEPView {
  postInit(_options: { totalizer?: RaidTotalizer; event_reward?: RaidEventReward }): void {}
}
