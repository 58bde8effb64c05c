import { view, ZEPView } from '../plugins/zep-view';
import { covers, standIn, standInPanel } from '../shell/stand-in';
import type { RaidPassData } from './answers';
import type { BossBattleDetailsView } from './battle';
import type { BossModel } from './boss-model';
import type { BossBattleData } from './record';

declare module '../../framework/names' {
  interface ViewKeys {
    boss_battle_activity_view: 'BossBattleActivityView';
    boss_battle_leaderboard_view: 'BossBattleLeaderBoardView';
    boss_share_panel_view: 'BossSharePanelView';
  }
}

/** Nothing is drawn for a boss yet. */
@view<BossBattleListView>({ className: 'hide' })
export class BossBattleListView extends ZEPView<BossModel> {
  postInit(_options: { model: BossModel; raid_pass?: RaidPassData }): void {}
}
export const BossBattleActivityView = standIn('ACTIVITY', {
  render: covers<[model: BossModel, battle: BossBattleDetailsView, tab?: string]>('boss_battle_activity_view'),
});
export const BossBattleLeaderBoardView = standIn('LEADERS', {
  render: covers<[record: BossBattleData]>('boss_battle_leader_view'),
});

interface SharePanelOptions {
  boss_view: BossBattleDetailsView;
  model: BossModel;
  boss_id: BossBattleData['id'];
  boss_user_id: BossBattleData['u_id'];
  start_ts: BossBattleData['s_ts'];
  data: BossBattleData;
  hide_settings?: boolean;
}
export class BossSharePanelView extends standInPanel<[], SharePanelOptions>('SHARE') {
  render_raid(): void {
    this.render();
  }
}
