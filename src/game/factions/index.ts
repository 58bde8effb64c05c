declare module '../../framework/names' {
  interface ViewKeys {
    faction_activity_view: 'FactionActivityView';
    faction_create_view: 'FactionCreateView';
    faction_list_view: 'FactionListView';
    faction_members_view: 'FactionMembersView';
    faction_profile_view: 'FactionProfileView';
    faction_settings_view: 'FactionSettingsView';
    faction_view: 'FactionView';
    season_panel_view: 'SeasonPanelView';
  }
}

export { FactionActivityView } from './activity/faction-activity-view';
export { FactionView } from './faction-view';
export { FactionCreateView } from './form/faction-create-view';
export { FactionListView } from './list/faction-list-view';
export { FactionRouter } from './list/faction-router';
export { FactionKickMemberPanelView } from './members/faction-kick-member-panel-view';
export { FactionMembersView } from './members/faction-members-view';
export { FactionProfileView } from './profile/faction-profile-view';
export { SeasonPanelView } from './season/season-panel-view';
export { FactionConfirmationPanelView } from './settings/faction-confirmation-panel-view';
export { FactionSettingsView } from './settings/faction-settings-view';
