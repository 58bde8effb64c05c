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

export const LotteryView = standIn('Lottery', { launchInit: opensAnswer, showLottery: opens() });
export const MinigameListView = standIn('Challenges', { load: opensAnswer, render: opens() });
