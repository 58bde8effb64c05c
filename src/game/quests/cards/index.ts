import { goToLand } from '../../cards/destinations';
import type { CardDefinitions } from '../../cards/table';
import { safeMarkup } from '../../shell';
import type { RequiredItem } from '../answers';
import { type AssistCards, allyAssist } from './ally-assist';
import { type MissingItems, missingItems } from './missing-items';

declare module '../../cards/table' {
  interface InlineCards extends QuestCards {}
}

export interface QuestCards extends AssistCards {
  missing_quest_items: MissingItems;
  /** The first item whose upkeep the player can't afford. */
  low_income: { item?: RequiredItem };
  quest_items_purchased: { count: number; sum: number };
  /** Name and picture of the new location. */
  travel: { name: string; img: string };
  /** Reason why the location is locked. */
  locked_location: string;
}

export const questCards: CardDefinitions<QuestCards> = {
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
    vars: (msg) => ({ msg_html: safeMarkup(msg) }),
  },
};
