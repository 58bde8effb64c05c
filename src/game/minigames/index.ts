import type { NoData } from '../../framework/events';

declare module '../../framework/names' {
  interface ViewKeys {
    mini_game_list_view: 'MinigameListView';
    minigame_feed_view: 'MiniGameFeedView';
    minigame_new_modal_view: 'MiniGameNewModalView';
    minigame_panel_view: 'MiniGamePanelView';
    minigame_modal_view_shooter: 'MinigameModalView';
    minigame_play_view: 'MinigamePlayView';
    minigame_play_view_high_roller: 'MinigamePlayViewHighRoller';
    minigame_highroller_error_modal: 'MinigameHighRollerErrorModal';
    minigame_play_view_shooter: 'MinigamePlayViewShooter';
    minigame_reset_panel_view: 'MinigameResetPanelView';
  }
}
declare module '../../framework/events' {
  interface MinigameEvents {
    /** Opens the store of the current game. */
    render_shop: NoData;
  }
  interface AppUserEvents {
    /** The player has more keys, so a card that says "Out of Keys!" can close. */
    keys_purchased: NoData;
  }
  interface EventChannels {
    minigame: MinigameEvents;
  }
}

export { MinigamePlayView } from './calendar/minigame-play-view';
export { MinigameHighRollerErrorModal } from './high-roller/minigame-high-roller-error-modal';
export { MinigamePlayViewHighRoller } from './high-roller/minigame-play-view-high-roller';
export { MinigameItemView } from './list/minigame-item-view';
export { MinigameListView } from './list/minigame-list-view';
export { MiniGameFeedView } from './panels/minigame-feed-view';
export { MiniGameNewModalView } from './panels/minigame-new-modal-view';
export { MiniGamePanelView } from './panels/minigame-panel-view';
export { MinigameResetPanelView } from './panels/minigame-reset-panel-view';
export { MinigameModalView } from './shooter/minigame-modal-view';
export { MinigamePlayViewShooter } from './shooter/minigame-play-view-shooter';
export { MinigameStoreItemView } from './shooter/minigame-store-item-view';
