import $ from 'jquery';
import type { VarsOf } from '../../framework/names';
import { inlineCard, loot } from '../application/navigation/screens';
import { loadInto } from '../shell';
import { isEmpty, listOf, numberIn } from '../views/server-values';
import { type ViewEvent, view, ZEPView } from '../views/zep-view';
import type { DailyQuest, DailyQuestList, PastQuest } from './answers';
import { openGoal } from './goals';

/** The list of daily quests, on the loot page of the shop. */
@view<DailyQuestView>({
  events: {
    'click .dq-help-button-wrapper': 'showHelp',
    'click .dq-quest-item-img-wrapper': 'showReward',
    'click .dq-quest-item-action-btn': 'play',
    'click .dq-quest-item-reroll-btn': 'askForReroll',
    'click .dq-quest-item-reroll-cancel-btn': 'cancelReroll',
    'click .dq-quest-item-reroll-confirm-btn': 'reroll',
  },
})
export class DailyQuestView extends ZEPView {
  private quests: DailyQuest[] = [];
  private can_reroll = false;

  override render(): void {
    loadInto(loot(), '#loot_content_container', 'view_daily_quest_list/', (list) => this.draw(list), {
      expects: listIn,
    });
  }

  /** Reloads the list. Nothing changes if that fails. */
  refresh(): void {
    this.refreshFrom('view_daily_quest_list/', this.draw, listIn);
  }

  showHelp(): void {
    inlineCard().render('daily_quest_help', {});
  }

  showReward(tap: ViewEvent): void {
    const [reward] = listOf(this.questOf(tap)?.rewards);
    if (reward) inlineCard().render('daily_quest_available_reward', reward);
  }

  play(tap: ViewEvent): void {
    const quest = this.questOf(tap);
    if (quest) openGoal(Number(listOf(quest.types)[0]), quest.help_type);
  }

  askForReroll(tap: ViewEvent): void {
    entryOf(tap).html(this.markup('daily_quest_item_reroll_template', 'daily_quest'));
  }

  cancelReroll(tap: ViewEvent): void {
    const quest = this.questOf(tap);
    if (quest) entryOf(tap).html(this.markup('daily_quest_item_template', 'daily_quest', this.questVars(quest)));
  }

  reroll(tap: ViewEvent): void {
    this.transact(tap, `reroll_daily_quest/${this.questOf(tap)?.id}`, {
      expects: listIn,
      draw: this.draw,
      refresh: () => this.refresh(),
    });
  }

  private draw(answer: DailyQuestList): void {
    const { daily_quests, quest_history, quest_maximum, rerolls } = answer;
    this.quests = listOf(daily_quests);
    this.can_reroll = Number(rerolls) > 0;
    this.setElement($('#loot_content_container'));
    const vars = {
      quest_maximum,
      rerolls: numberIn(rerolls),
      quest_count: this.quests.length,
      quests: this.quests.map((quest) => this.questVars(quest)),
      free_slots: Array.from({ length: Number(quest_maximum) - this.quests.length }, (_, slot) => ({ slot })),
      past: listOf(quest_history).map(pastQuestVars),
    };
    this.$el.html(this.markup('daily_quest_list_template', 'daily_quest', vars));
    loot().initTimers(answer, true);
    this.updateChestCount(numberIn(answer.chest_count));
  }

  private updateChestCount(count: number): void {
    $('#loot_view_header_count').text(count).toggleClass('hide', !count);
    if (count) this.framework.notify('set_loot_chest_count', 'goals', count);
  }

  private questOf(tap: ViewEvent): DailyQuest | undefined {
    return this.quests.find(({ id }) => entryOf(tap).is(`#dq_quest_${id}`));
  }

  private questVars({ rewards, progress, ...quest }: DailyQuest): VarsOf<'daily_quest_item_template'> {
    const percent = progress?.percent;
    return {
      ...quest,
      progress: !isEmpty(progress) && { ...progress, percent: numberIn(percent), has_percent: !isEmpty(percent) },
      can_reroll: this.can_reroll,
      reward: listOf(rewards)[0],
    };
  }
}

/** Returns the answer if it contains a list of quests, even an empty one. */
const listIn = (answer: DailyQuestList | object) => 'daily_quests' in answer && answer;

const entryOf = ({ currentTarget }: ViewEvent): JQuery => $(currentTarget).closest('li');

const pastQuestVars = ({ rewards, ...quest }: PastQuest): object => ({ ...quest, reward: listOf(rewards)[0] });
