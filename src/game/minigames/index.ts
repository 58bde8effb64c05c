import type { NoData } from '../../framework/events';

declare module '../../framework/names' {
  interface ViewKeys {
    mini_game_list_view: 'MinigameListView';
    minigame_feed_view: 'MiniGameFeedView';
    minigame_new_modal_view: 'MiniGameNewModalView';
    minigame_panel_view: 'MiniGamePanelView';
    minigame_play_view: 'MinigamePlayView';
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
export { MinigameItemView } from './list/minigame-item-view';
export { MinigameListView } from './list/minigame-list-view';
export { MiniGameFeedView } from './panels/minigame-feed-view';
export { MiniGameNewModalView } from './panels/minigame-new-modal-view';
export { MiniGamePanelView } from './panels/minigame-panel-view';
