import $ from 'jquery';
import type { NoData } from '../../framework/events';
import type { RoutedAnswer } from '../application/answers';
import { screen } from '../application/navigation/screens';
import { dueIn } from '../application/words/clock';
import { ZEPView } from '../plugins/zep-view';
import { countDown } from '../shell';
import { fills, ignores, opens, standIn, tells } from '../shell/stand-in';
import type { LootTab } from './shop-view';

declare module '../../framework/names' {
  interface Answers {
    'get_crate_list/': RoutedAnswer;
    'load_loyalty/': RoutedAnswer;
  }
  interface ViewKeys {
    battle_pass_view: 'BattlePassView';
    crates_view: 'CratesView';
    daily_rewards_view: 'DailyRewardsView';
    loot_view: 'LootView';
    loyalty_view: 'LoyaltyView';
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

export const BattlePassView = standIn('Battle pass', {
  showRewards: opens<[data?: object]>('battle_pass_rewards_view'),
  showChallenges: opens('battle_pass_challenges_view'),
});
export const DailyRewardsView = standIn('Daily rewards', {
  preRender: tells(),
  render: ignores<[rewards: object]>(),
  close: ignores(),
});

const dailyQuests = screen('daily_quest_view', 'DailyQuestView');

/** Seconds until the next daily quests come. */
interface QuestTimes {
  time_to_next_day: number;
  time_to_second_day?: number;
  time_to_third_day?: number;
}
export class LootView extends ZEPView {
  private tab: LootTab = 'daily_quest';

  /** On the tab that was open last, unless told. Daily quests have a view of their own. */
  override render(tab = this.tab): void {
    this.tab = tab;
    $('#shop_content').html(this.framework.html('stand_in_loot_template'));
    if (tab === 'daily_quest') dailyQuests().render();
    else fills('#loot_content_container')();
  }

  /** On the page's header, and on the free slots of the list if there are any. */
  initTimers(times: QuestTimes, withSlots = false): void {
    const { time_to_next_day, time_to_second_day = 0, time_to_third_day = 0 } = times;
    const days = [time_to_next_day, time_to_second_day, time_to_third_day];
    countDown(this, '#loot_header_daily_timer', dueIn(time_to_next_day));
    if (!withSlots) return;
    for (const [slot, time] of days.entries()) {
      if ($(`#dq_empty_quest_timer_${slot}`).length) countDown(this, `#dq_empty_quest_timer_${slot}`, dueIn(time));
    }
  }
}

const fillsPage = fills<[answer: RoutedAnswer]>('#shop_content');
export const CratesView = standIn('Crates', { render: fillsPage });
export const LoyaltyView = standIn('Loyalty', { render: fillsPage });
