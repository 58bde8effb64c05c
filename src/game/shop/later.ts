import type { RoutedAnswer } from '../application/answers';
import type { PiggyBank } from '../models/player-record';
import { ignores, opens, standIn, standInPanel } from '../shell/stand-in';

declare module '../../framework/names' {
  interface ViewKeys {
    battle_pass_view: 'BattlePassView';
    daily_rewards_view: 'DailyRewardsView';
    hoard_panel_view: 'HoardPanelView';
    shop_sub_view: 'ShopSubView';
    shop_view: 'ShopView';
  }
}

export const HoardPanelView = standInPanel('Gold and Favor Points');
export const BattlePassView = standIn('Battle pass', {
  showRewards: opens<[data?: object]>(),
  showChallenges: opens(),
});
export const DailyRewardsView = standIn('Daily rewards', { render: ignores<[rewards: object]>() });
export const ShopSubView = standIn('Shop', {
  showPiggyBank: opens(),
  updatePiggyBankProgressBar: ignores<[bank: PiggyBank]>(),
});
export const ShopView = standIn('Shop', {
  loadInventory: opens<[answer: RoutedAnswer]>('Inventory'),
  loadLand: opens<[answer: RoutedAnswer]>('Empire'),
  loadOffers: opens<[nothing: null, answer: RoutedAnswer]>(),
  showInventory: opens('Inventory'),
  showLand: opens('Empire'),
  showCrateShop: opens<[data?: object]>(),
  showLimitedTimeOffers: opens(),
  showLimitedQtyOffers: opens(),
  showLoot: opens(),
  showLootChests: opens(),
  showLoyalty: opens(),
  showDailyQuests: opens(),
});
