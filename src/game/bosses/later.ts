import Backbone from 'backbone';
import type { Framework } from '../../framework/index';
import type { RoutedAnswer } from '../application/answers';
import { view, ZEPView } from '../plugins/zep-view';
import { fills, ignores, standIn } from '../shell/stand-in';

declare module '../../framework/names' {
  interface ViewKeys {
    battle_sub_view: 'BattleSubView';
    boss_battle_details_view: 'BossBattleDetailsView';
  }
}

/** Nothing is drawn for a boss yet. */
export class BossModel extends Backbone.Model {
  init(_framework: Framework): void {}
  /** Once the clock of the boss is on the page. */
  initializeTimer(): void {}
}
@view<BossBattleListView>({ className: 'hide' })
export class BossBattleListView extends ZEPView<BossModel> {
  postInit(_options: { model: BossModel; raid_pass?: object }): void {}
}
export const BattleSubView = standIn('BOSSES', { render: fills<[answer: RoutedAnswer]>('#boss_collection') });
export const BossBattleDetailsView = standIn('BOSSES', {
  /** The code that brought the player into a raid. */
  postInit: ignores<[options: { model: BossModel; raid_invite?: string }]>(),
  render: fills('#boss_collection'),
  close: ignores(),
});
