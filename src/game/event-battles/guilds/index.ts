declare module '../../../framework/names' {
  interface ViewKeys {
    /** The war view has two keys, since other code uses both. */
    faction_wars: 'FactionWars';
    faction_wars_view: 'FactionWars';
    faction_wars_header: 'FactionWarsHeader';
    faction_wars_lobby_view: 'FactionWarsLobbyView';
    faction_wars_footer: 'FactionWarsFooter';
    faction_wars_feed_view: 'FactionWarsFeedView';
    faction_wars_modal_view: 'FactionWarsModal';
    faction_wars_profile_view: 'FactionWarsProfile';
    faction_wars_target_list: 'FactionWarsTargetList';
    faction_wars_battle_response: 'FactionWarsBattleResponse';
    faction_wars_chooser_view: 'FactionWarsChooserView';
    faction_wars_health_panel_view: 'FactionWarsHealthPanelView';
  }
}

export { FactionWarsChooserView } from './chooser/faction-wars-chooser-view';
export { FactionWars } from './faction-wars';
export { FactionWarsFeedView } from './feed/faction-wars-feed-view';
export { FactionWarsFooter } from './footer/faction-wars-footer';
export { FactionWarsHeader } from './header/faction-wars-header';
export { FactionWarsHealthPanelView } from './heal/faction-wars-health-panel-view';
export { FactionWarsTargetList } from './list/faction-wars-target-list';
export { FactionWarsLobbyView } from './lobby/faction-wars-lobby-view';
export { FactionWarsModal } from './modal/faction-wars-modal';
export { FactionWarsProfile } from './profile/faction-wars-profile';
export { FactionWarsBattleResponse } from './result/faction-wars-battle-response';
