import $ from 'jquery';
import { secondsFromNow } from '../application/formatting/clock';
import { screen } from '../application/navigation/screens';
import { showCountdown } from '../shell';
import type { Numeric } from '../views/server-values';
import { view, ZEPView } from '../views/zep-view';

const TABS = {
  loot_chest: screen('loot_chest_view', 'LootChestView'),
  daily_quest: screen('daily_quest_view', 'DailyQuestView'),
};
type Tab = keyof typeof TABS;

/** Seconds until the next daily quests come. */
interface QuestTimes {
  time_to_next_day: Numeric;
  time_to_second_day?: Numeric;
  time_to_third_day?: Numeric;
}

/** The shop's page for what is to be had without paying: loot chests, and the daily quests that bring them. */
@view<LootView>({
  events: { 'click .show-loot-chests': 'renderLootChest', 'click .show-daily-goals': 'renderDailyGoals' },
})
export class LootView extends ZEPView {
  /** On the tab that was open last, unless told. */
  override render(tab?: Tab): void {
    $('#shop_content').html(this.markup('loot_view_template', 'loot_chest'));
    this.setElement($('#loot_container'));
    const last = this.framework.getString('last_loot_type') === 'daily_quest' ? 'daily_quest' : 'loot_chest';
    this.open(tab ?? last);
  }

  renderLootChest(): void {
    this.open('loot_chest');
  }

  renderDailyGoals(): void {
    this.open('daily_quest');
  }

  /** On the page's header, and on the free slots of the daily quests if they are there. A new day brings new ones. */
  initTimers(times: QuestTimes, withSlots = false): void {
    const { time_to_next_day, time_to_second_day = 0, time_to_third_day = 0 } = times;
    const refresh = () => TABS[withSlots ? 'daily_quest' : 'loot_chest']().refresh();
    showCountdown(this, '#loot_header_daily_timer', secondsFromNow(time_to_next_day), { refresh });
    if (!withSlots) return;
    for (const [slot, time] of [time_to_next_day, time_to_second_day, time_to_third_day].entries()) {
      if ($(`#dq_empty_quest_timer_${slot}`).length)
        showCountdown(this, `#dq_empty_quest_timer_${slot}`, secondsFromNow(time));
    }
  }

  /** The chests that wait. The goals screen hears of them, too. */
  countChests(count: number): void {
    this.$('#loot_view_header_count').text(count).toggleClass('hide', !count);
    if (count) this.framework.notify('set_loot_chest_count', 'goals', count);
    else this.framework.notify('no_loot_chests', 'goals');
  }

  private open(tab: Tab): void {
    this.framework.writeString('last_loot_type', tab);
    this.$('.show-loot-chests').toggleClass('chosen', tab === 'loot_chest');
    this.$('.show-daily-goals').toggleClass('chosen', tab === 'daily_quest');
    // A new one: an answer that the other tab still waits for must not land on this one.
    this.$('#loot_content_container').replaceWith('<div id="loot_content_container"></div>');
    TABS[tab]().render();
  }
}
