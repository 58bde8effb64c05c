import type { NoData } from '../../framework/events';

declare module '../../framework/names' {
  interface ViewKeys {
    mini_game_list_view: 'MinigameListView';
    minigame_feed_view: 'MiniGameFeedView';
    minigame_new_modal_view: 'MiniGameNewModalView';
    minigame_panel_view: 'MiniGamePanelView';
    minigame_play_view: 'MinigamePlayView';
    minigame_play_view_high_roller: 'MinigamePlayViewHighRoller';
    minigame_highroller_error_modal: 'MinigameHighRollerErrorModal';
  }
}
declare module '../../framework/events' {
  interface MinigameEvents {
    /** The player wants more keys. */
    render_shop: NoData;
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
