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

/** Seconds until the next daily quests. */
interface QuestTimes {
  time_to_next_day: Numeric;
  time_to_second_day?: Numeric;
  time_to_third_day?: Numeric;
}

/** The shop's page for loot chests, and for the daily quests that earn them. */
@view<LootView>({
  events: { 'click .show-loot-chests': 'renderLootChest', 'click .show-daily-goals': 'renderDailyGoals' },
})
export class LootView extends ZEPView {
  /** Opens the tab of the last visit if none is given. */
  override render(tab?: Tab): void {
    $('#shop_content').html(this.markup('loot_view_template', 'loot_chest'));
    this.setElement($('#loot_container'));
    const last = this.framework.getString('last_loot_type') === 'daily_quest' ? 'daily_quest' : 'loot_chest';
    this.openTab(tab ?? last);
  }

  renderLootChest(): void {
    this.openTab('loot_chest');
  }

  renderDailyGoals(): void {
    this.openTab('daily_quest');
  }

  /** Starts the countdown to the next day in the page's header. `withSlots` also starts those on the empty quest slots. */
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

  /** Shows the number of unopened chests here and on the goals screen. */
  showChestCount(count: number): void {
    this.$('#loot_view_header_count').text(count).toggleClass('hide', !count);
    if (count) this.framework.notify('set_loot_chest_count', 'goals', count);
    else this.framework.notify('no_loot_chests', 'goals');
  }

  private openTab(tab: Tab): void {
    this.framework.writeString('last_loot_type', tab);
    this.$('.show-loot-chests').toggleClass('chosen', tab === 'loot_chest');
    this.$('.show-daily-goals').toggleClass('chosen', tab === 'daily_quest');
    // Use a new element, so that a late answer for the other tab can't be drawn here.
    this.$('#loot_content_container').replaceWith('<div id="loot_content_container"></div>');
    TABS[tab]().render();
  }
}
