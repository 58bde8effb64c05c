import { view, ZEPView } from '../../views/zep-view';
import type { HiredOffer } from './answers';

@view<HiredAllianceItemView>({ tagName: 'li', className: 'hide' })
export class HiredAllianceItemView extends ZEPView {
  /** The shop shows what came of a purchase. */
  postInit(_options: { shop_view?: object }): void {}

  override render(_offer: HiredOffer): this {
    return this;
  }
}
