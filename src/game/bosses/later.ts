import Backbone from 'backbone';
import type { Framework } from '../../framework/index';
import { view, ZEPView } from '../plugins/zep-view';

/** Nothing is drawn for a boss yet. */
export class BossModel extends Backbone.Model {
  init(_framework: Framework): void {}
}
@view<BossBattleListView>({ className: 'hide' })
export class BossBattleListView extends ZEPView<BossModel> {
  postInit(_options: { model: BossModel }): void {}
}
