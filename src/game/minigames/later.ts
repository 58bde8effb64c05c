import type { NoData } from '../../framework/events';
import { opens, opensAnswer, standIn } from '../shell/stand-in';

declare module '../../framework/names' {
  interface ViewKeys {
    lottery_view: 'LotteryView';
    mini_game_list_view: 'MinigameListView';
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

export const LotteryView = standIn('Lottery', {
  launchInit: opensAnswer('lottery_view'),
  showLottery: opens('lottery_view'),
});
export const MinigameListView = standIn('Challenges', {
  load: opensAnswer('mini_game_view'),
  render: opens('mini_game_view'),
});
