import { view, ZEPView } from '../../../plugins/zep-view';
import type { RaidBountyData } from '../answers';

/** What the player can earn beside a raid's own reward. Nothing is drawn yet. */
@view<RaidBountiesView>({ className: 'hide' })
export class RaidBountiesView extends ZEPView {
  postInit(_options: { bounties: RaidBountyData }): void {}
}
