declare module '../../framework/names' {
  interface ViewKeys {
    battle_royale: 'BattleRoyale';
    battle_royale_event_info_view: 'BattleRoyaleEventInfoView';
    battle_royale_game_view: 'BattleRoyaleGameView';
    battle_royale_lobby_view: 'BattleRoyaleLobbyView';
  }
}

export { BattleRoyale } from './battle-royale';
export { BattleRoyaleEventInfoView } from './info/battle-royale-event-info-view';
export { BattleRoyaleLobbyView } from './lobby/battle-royale-lobby-view';
export { BattleRoyaleGameView } from './match/battle-royale-game-view';
