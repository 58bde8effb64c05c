declare module '../../../framework/names' {
  interface ViewKeys {
    boss_battle_activity_view: 'BossBattleActivityView';
    boss_battle_leaderboard_view: 'BossBattleLeaderBoardView';
    boss_battle_share_settings_view: 'BossBattleShareSettingsView';
    boss_share_panel_view: 'BossSharePanelView';
  }
}

export { BossBattleActivityView } from './activity/boss-battle-activity-view';
export { BossBattleLeaderBoardView } from './leaders/boss-battle-leader-board-view';
export { BossBattleShareSettingsView } from './sharing/boss-battle-share-settings-view';
export { BossSharePanelView } from './sharing/boss-share-panel-view';
