import { view, ZEPView } from '../../../plugins/zep-view';
import type { RaidMedals } from '../answers';

/** Medals for places in past raids. Nothing is drawn yet. */
@view<RaidMedalsView>({ className: 'hide' })
export class RaidMedalsView extends ZEPView {
  postInit(_options: { medals: RaidMedals }): void {}
}
