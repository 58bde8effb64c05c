import { opens, opensAnswer, standIn } from '../shell/stand-in';

declare module '../../framework/names' {
  interface ViewKeys {
    lottery_view: 'LotteryView';
    mini_game_list_view: 'MinigameListView';
  }
}

export const LotteryView = standIn('Lottery', { launchInit: opensAnswer, showLottery: opens() });
export const MinigameListView = standIn('Challenges', { load: opensAnswer, render: opens() });
