declare module '../../../framework/names' {
  interface ViewKeys {
    battle_arena: 'BattleArena';
    battle_arena_header: 'BattleArenaHeader';
    /** The misspelling is intended: other code uses this key. */
    battle_arean_lobby_view: 'BattleArenaLobbyView';
    battle_arena_footer: 'BattleArenaFooter';
    battle_arena_feed_view: 'BattleArenaFeedView';
    battle_arena_modal_view: 'BattleArenaModal';
    battle_arena_profile_view: 'BattleArenaProfile';
    battle_arena_target_list: 'BattleArenaTargetList';
    battle_arena_battle_response: 'BattleArenaBattleResponse';
    battle_arena_chooser_view: 'BattleArenaChooserView';
    battle_arena_stance_view: 'BattleArenaStanceView';
  }
}

export { BattleArena } from './battle-arena';
export { BattleArenaChooserView } from './chooser/battle-arena-chooser-view';
export { BattleArenaStanceView } from './chooser/battle-arena-stance-view';
export { BattleArenaFeedView } from './feed/battle-arena-feed-view';
export { BattleArenaFooter } from './footer/battle-arena-footer';
export { BattleArenaHeader } from './header/battle-arena-header';
export { BattleArenaTargetList } from './list/battle-arena-target-list';
export { BattleArenaLobbyView } from './lobby/battle-arena-lobby-view';
export { BattleArenaModal } from './modal/battle-arena-modal';
export { BattleArenaProfile } from './profile/battle-arena-profile';
export { BattleArenaBattleResponse } from './result/battle-arena-battle-response';
