import { shop } from '../../application/navigation/screens';
import { type Frame, gotIt } from '../../cards/frames';
import type { InlineCardView } from '../../cards/inline-card-view';
import { goToLand } from '../../cards/roads';
import type { Family } from '../../cards/table';
import { ZEPLanguage } from '../../plugins';
import type { RequiredItem } from '../answers';
import { type AssistCards, allyAssist } from './ally-assist';
import { type MissingItems, missingItems } from './missing-items';

declare module '../../cards/table' {
  interface InlineCards extends QuestCards {}
}

export interface QuestCards extends AssistCards {
  missing_quest_items: MissingItems;
  /** The first of the items that the player can't keep up. */
  low_income: { item?: RequiredItem };
  quest_items_purchased: { count: number; sum: number };
  /** The location that the player has come to. */
  travel: { name: string; img: string };
  /** Why the location is closed. */
  locked_location: string;
  daily_quest_complete: CompletedQuest;
}

interface CompletedQuest {
  quest_name?: string;
  quest_subname?: string;
  /** "5/5" and "fights". */
  quest_progress_string_count?: string;
  quest_progress_string?: string;
  quest_progress_percent?: number;
  reward_name?: string;
  reward_image?: string;
  reward_quantity?: number;
  reward_level?: number;
  loot_chest_quantity?: number;
}

export const questCards: Family<QuestCards> = {
  ...allyAssist,
  missing_quest_items: missingItems,
  low_income: {
    template: 'low_income_template',
    texts: 'inline_card',
    taps: { '.bb_buy_rule_button': goToLand },
  },
  quest_items_purchased: { template: 'inline_card_items_purchased_template', texts: 'inline_card' },
  travel: { template: 'inline_card_zone_travel_template', texts: 'inline_card' },
  locked_location: {
    template: 'inline_card_locked_location_template',
    texts: 'inline_card',
    vars: (msg) => ({ msg }),
  },
  daily_quest_complete: {
    template: 'generic_modal_template',
    layer: 'z-2001',
    vars: (quest, host): Frame => ({
      title: ZEPLanguage.fetch('daily_quest.quest_completed'),
      content_html: host.markup('daily_quest_complete_template', 'daily_quest', { ...quest }),
      buttons: [
        {
          title: `${ZEPLanguage.fetch('daily_quest.view_loot_chests')} (${quest.loot_chest_quantity ?? 0})`,
          class: 'frost dq-complete-view-loot-button',
        },
        gotIt(),
      ],
    }),
    taps: { '.dq-complete-view-loot-button': viewLootChests, '.dq-complete-quest-bottom-content': viewDailyQuests },
  },
};

function viewLootChests(card: InlineCardView): void {
  card.dismissCard();
  shop().showLootChests();
}

function viewDailyQuests(card: InlineCardView): void {
  card.dismissCard();
  shop().showDailyQuests();
}
