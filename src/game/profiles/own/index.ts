declare module '../../../framework/names' {
  interface ViewKeys {
    profile_view: 'ProfileView';
    profile_account_sub_view: 'ProfileAccountSubView';
    profile_contracts_view: 'ProfileContractsView';
    profile_stats_sub_view: 'ProfileStatsSubView';
    profile_vanity_sub_view: 'ProfileVanitySubView';
    profile_window_view: 'ProfileWindowView';
    toggle_contract_panel_view: 'ToggleContractPanel';
    vanity_info_panel_view: 'VanityInfoPanelView';
  }
}

export { ProfileAccountSubView } from './account/profile-account-sub-view';
export { ProfileWindowView } from './account/profile-window-view';
export { ProfileContractsView } from './contracts/profile-contracts-view';
export { ToggleContractPanel } from './contracts/toggle-contract-panel';
export { ProfileView } from './profile-view';
export { ProfileStatsSubView } from './stats/profile-stats-sub-view';
export { ProfileVanitySubView } from './vanity/profile-vanity-sub-view';
export { VanityInfoPanelView } from './vanity/vanity-info-panel-view';
