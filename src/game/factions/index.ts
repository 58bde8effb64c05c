declare module '../../framework/names' {
  interface ViewKeys {
    faction_list_view: 'FactionListView';
    faction_profile_view: 'FactionProfileView';
    faction_view: 'FactionView';
  }
}

export { FactionView } from './faction-view';
export * from './later';
export { FactionListView } from './list/faction-list-view';
export { FactionRouter } from './list/faction-router';
export { FactionProfileView } from './profile/faction-profile-view';
