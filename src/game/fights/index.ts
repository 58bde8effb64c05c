declare module '../../framework/names' {
  interface ViewKeys {
    battle_response_view: 'BattleResponseView';
    battle_view: 'BattleView';
    fight_list_view: 'FightListView';
  }
}
declare module '../../framework/events' {
  interface AppEvents {
    /** `items_armed` is the number of filled slots. */
    arming_changed: { items_armed: number };
  }
}

export { BattleView } from './battle-view';
export { HitlistView } from './bounties/hitlist-view';
export { FightDropView } from './drops/fight-drop-view';
export { BattleHealView } from './healing/battle-heal-view';
export { FightListView } from './opponents/fight-list-view';
export { BattleResponseView } from './result/battle-response-view';
export { BatchDeleteView } from './rivals/batch-delete-view';
export { BlacklistItemView } from './rivals/blacklist-item-view';
export { BlacklistPanelView } from './rivals/blacklist-panel-view';
export { CounterTrapListItemView } from './rivals/counter-trap-list-item-view';
export { ProfileDefensePanelView } from './rivals/profile-defense-panel-view';
export { RivalsListView } from './rivals/rivals-list-view';
export { BattleListItemView } from './row/battle-list-item-view';
export { StaminaChooserView } from './stamina/stamina-chooser-view';
