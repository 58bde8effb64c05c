import type { VarsOf } from '../../../framework/names';
import { shop } from '../../application/navigation/screens';
import { type Frame, gotItButton } from '../../cards/frames';
import type { InlineCardView } from '../../cards/inline-card-view';
import type { CardDefinitions } from '../../cards/table';
import { ZEPLanguage } from '../../plugins';
import type { Reward } from '../answers';

declare module '../../cards/table' {
  interface InlineCards extends DailyQuestCards {}
}

export interface DailyQuestCards {
  daily_quest_complete: CompletedQuest;
  /** The reward of an unfinished quest. */
  daily_quest_available_reward: Reward;
  daily_quest_help: object;
}

interface CompletedQuest {
  quest_name?: string;
  quest_subname?: string;
  /** Progress such as "5/5", and its unit, such as "fights". */
  quest_progress_string_count?: string;
  quest_progress_string?: string;
  quest_progress_percent?: number;
  reward_name?: string;
  reward_image?: string;
  reward_quantity?: number;
  reward_level?: number;
  loot_chest_quantity?: number;
}

export const dailyQuestCards: CardDefinitions<DailyQuestCards> = {
  daily_quest_complete: {
    template: 'generic_modal_template',
    stays: true,
    layer: 'z-2001',
    vars: (quest, host): Frame => ({
      title: ZEPLanguage.fetch('daily_quest.quest_completed'),
      content_html: host.markup('daily_quest_complete_template', 'daily_quest', { ...quest }),
      buttons: [
        {
          title: `${ZEPLanguage.fetch('daily_quest.view_loot_chests')} (${quest.loot_chest_quantity ?? 0})`,
          class: 'frost dq-complete-view-loot-button',
        },
        gotItButton(),
      ],
    }),
    taps: { '.dq-complete-view-loot-button': viewLootChests, '.dq-complete-quest-bottom-content': viewDailyQuests },
  },
  daily_quest_available_reward: {
    template: 'generic_modal_template',
    vars: (reward, host): Frame => ({
      title: ZEPLanguage.fetch('daily_quest.quest_reward'),
      content_html: host.markup('daily_quest_avail_reward_template', 'daily_quest', {
        ...reward,
        stars: [1, 2].map((star) => ({ earned: star <= Number(reward.level) })),
      }),
      buttons: [gotItButton()],
    }),
  },
  daily_quest_help: {
    template: 'generic_modal_template',
    vars: (_, host): Frame => ({
      title: ZEPLanguage.fetch('daily_quest.help_title'),
      content_html: host.markup('daily_quest_help_template', 'daily_quest', payoutHint()),
      buttons: [gotItButton()],
    }),
  },
};

/** Splits the sentence at the place of its icon. */
function payoutHint(): VarsOf<'daily_quest_help_template'> {
  const [before, after] = ZEPLanguage.fetch('daily_quest.daily_quest_help_text_5').split('|INFO_BUTTON|');
  return { before, after };
}

function viewLootChests(card: InlineCardView): void {
  card.dismissCard();
  shop().showLootChests();
}

function viewDailyQuests(card: InlineCardView): void {
  card.dismissCard();
  shop().showDailyQuests();
}
