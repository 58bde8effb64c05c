declare module '../../framework/names' {
  interface ViewKeys {
    battle_royale: 'BattleRoyale';
    battle_royale_lobby_view: 'BattleRoyaleLobbyView';
    battle_royale_event_info_view: 'BattleRoyaleEventInfoView';
  }
}

export { BattleRoyale } from './battle-royale';
export { BattleRoyaleEventInfoView } from './info/battle-royale-event-info-view';
export * from './later';
export { BattleRoyaleLobbyView } from './lobby/battle-royale-lobby-view';
