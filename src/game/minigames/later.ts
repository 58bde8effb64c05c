import { opens, opensAnswer, standIn } from '../shell/stand-in';

declare module '../../framework/names' {
  interface ViewKeys {
    lottery_view: 'LotteryView';
  }
}

export const LotteryView = standIn('Lottery', {
  launchInit: opensAnswer('lottery_view'),
  showLottery: opens('lottery_view'),
});
