declare module '../../framework/names' {
  interface ViewKeys {
    battle_sub_view: 'BattleSubView';
    faction_raid_leaderboard_view: 'FactionRaidLeaderboardView';
    raid_list_view: 'RaidListView';
    raid_progress_view: 'RaidProgressView';
    raid_sort_filter: 'RaidSortFilterView';
  }
}

export * from './battle';
export { BossModel } from './boss-model';
export { BattleSubView } from './list/battle-sub-view';
export { BossBattleListView } from './list/boss-battle-list-view';
export { RaidListView } from './list/raid-list-view';
export { RaidSortFilterView } from './list/raid-sort-filter-view';
export * from './overlays';
export * from './raids';
