import $ from 'jquery';
import type { NoData } from '../../framework/events';
import type { RoutedAnswer } from '../application/answers';
import { inlineCard, screen } from '../application/navigation/screens';
import type { PiggyBank } from '../models/player-record';
import { ZEPView } from '../plugins/zep-view';
import { countDown } from '../shell';
import {
  ignores,
  type Operation,
  opens,
  opensAnswer,
  type StandIn,
  standIn,
  standInPanel,
  tells,
} from '../shell/stand-in';

declare module '../../framework/names' {
  interface ViewKeys {
    battle_pass_view: 'BattlePassView';
    daily_rewards_view: 'DailyRewardsView';
    hoard_panel_view: 'HoardPanelView';
    item_purchase_response_view: 'ItemPurchaseResponseView';
    loot_view: 'LootView';
    shop_sub_view: 'ShopSubView';
    shop_view: 'ShopView';
  }
}
declare module '../../framework/events' {
  interface DailyRewardsEvents {
    daily_reward_collected: NoData;
  }
  interface EventChannels {
    daily_rewards: DailyRewardsEvents;
  }
}

export const HoardPanelView = standInPanel('Gold and Favor Points');
export const BattlePassView = standIn('Battle pass', {
  showRewards: opens<[data?: object]>('battle_pass_rewards_view'),
  showChallenges: opens('battle_pass_challenges_view'),
});
export const DailyRewardsView = standIn('Daily rewards', {
  preRender: tells(),
  render: ignores<[rewards: object]>(),
  close: ignores(),
});

/** What was bought or won, or why it wasn't. More fields say how that looks. */
interface PurchaseResponse {
  txn?: boolean | 'false';
  msg?: string;
  [field: string]: unknown;
}
export class ItemPurchaseResponseView extends ZEPView {
  private response: PurchaseResponse = {};

  postInit({ data }: { data: { response: PurchaseResponse } }): void {
    this.response = data.response;
  }

  override render(): void {
    const close_callback = this.framework.newCallback({ fn: this.close, scope: this, args: [] });
    inlineCard().render('modal', { msg: this.response.msg ?? '', close_callback });
  }

  close(): void {
    const user = this.framework.fetchObject('user') || undefined;
    if (user?.isInFtue()) this.framework.notify('updateFTUEStage', 'app');
  }
}

/** Seconds until the next daily quests come. */
interface QuestTimes {
  time_to_next_day: number;
  time_to_second_day?: number;
  time_to_third_day?: number;
}
export class LootView extends ZEPView {
  /** On the page's header, and on the free slots of the list if there are any. */
  initTimers(times: QuestTimes, withSlots = false): void {
    const { time_to_next_day, time_to_second_day = 0, time_to_third_day = 0 } = times;
    countDown(this, '#loot_header_daily_timer', time_to_next_day);
    if (!withSlots) return;
    for (const [slot, time] of [time_to_next_day, time_to_second_day, time_to_third_day].entries()) {
      if ($(`#dq_empty_quest_timer_${slot}`).length) countDown(this, `#dq_empty_quest_timer_${slot}`, time);
    }
  }
}

const dailyQuests = screen('daily_quest_view', 'DailyQuestView');
/** They have a view of their own, which needs this much of the shop. */
const opensDailyQuests: Operation<[]> = function (this: StandIn) {
  this.show('shop_daily_quests_view', { title: 'GODS' });
  $('#game_content').html(this.framework.html('stand_in_loot_template'));
  dailyQuests().render();
};
export const ShopSubView = standIn('Shop', {
  showPiggyBank: opens('shop_view'),
  updatePiggyBankProgressBar: ignores<[bank: PiggyBank]>(),
});
export const ShopView = standIn('Shop', {
  loadInventory: opensAnswer('inventory_view', { title: 'Inventory' }),
  loadLand: opensAnswer('land_view', { title: 'Empire' }),
  loadOffers: opens<[nothing: null, answer: RoutedAnswer]>('shop_view'),
  showInventory: opens('inventory_view', { title: 'Inventory' }),
  showLand: opens('land_view', { title: 'Empire' }),
  showCrateShop: opens<[data?: object]>('shop_crate_view'),
  showLimitedTimeOffers: opens('shop_view'),
  showLimitedQtyOffers: opens('shop_view'),
  showLoot: opens('shop_loot_view'),
  showLootChests: opens('shop_loot_chest_view'),
  showLoyalty: opens('shop_loyalty_view'),
  showDailyQuests: opensDailyQuests,
});
