import { view, ZEPView } from '../plugins/zep-view';
import { fills, ignores, standIn } from '../shell/stand-in';
import type { RaidPassData } from './answers';
import type { BossModel } from './boss-model';

declare module '../../framework/names' {
  interface ViewKeys {
    boss_battle_details_view: 'BossBattleDetailsView';
  }
}

/** Nothing is drawn for a boss yet. */
@view<BossBattleListView>({ className: 'hide' })
export class BossBattleListView extends ZEPView<BossModel> {
  postInit(_options: { model: BossModel; raid_pass?: RaidPassData }): void {}
}
export const BossBattleDetailsView = standIn('BOSSES', {
  /** The code that brought the player into a raid. */
  postInit: ignores<[options: { model: BossModel; raid_invite?: string }]>(),
  render: fills('#boss_collection'),
  close: ignores(),
});
