import { type Frame, gotItButton } from '../../cards/frames';
import type { CardDefinitions } from '../../cards/table';
import { ZEPLanguage } from '../../plugins';
import { itemTile } from '../../shell';
import { listOf } from '../../views/server-values';
import type { OpenedChest, Treasure } from '../chests/answers';
import { type ChestCard, levelVars, strengthOf } from '../chests/treasures';
import type { DailyRewards } from '../daily-rewards/answers';
import { collectedChestCard, dailyRewardsCard, mysteryItemCard } from './daily-rewards';
import { layOutTreasures, revealButtons, showTotals } from './spread';

declare module '../../cards/table' {
  interface InlineCards extends LootCards {}
}
export interface LootCards {
  daily_rewards: DailyRewards;
  daily_reward_chest: { name: string; src: string };
  daily_reward_items: Treasure[];
  open_loot_chest: ChestCard;
  loot_chest_history: OpenedChest;
}

export const lootCards: CardDefinitions<LootCards> = {
  daily_rewards: dailyRewardsCard,
  daily_reward_chest: collectedChestCard,
  daily_reward_items: mysteryItemCard,
  open_loot_chest: {
    template: 'generic_modal_template',
    vars(chest, host): Frame {
      const { level, is_upgradeable, upgraded, treasures, cost } = chest;
      const vars = { ...chest, ...levelVars(upgraded ? 2 : level, is_upgradeable) };
      return {
        won: true,
        title: ZEPLanguage.fetch(cost === undefined ? 'loot_chest.opened' : 'loot_chest.upgraded_chest'),
        content_html: host.markup('open_loot_chest_template', 'loot_chest', vars),
        buttons: treasures ? revealButtons(gotItButton('bb_close_loot_chest')) : [gotItButton('bb_close_loot_chest')],
      };
    },
    drawn: (host, { treasures }) => treasures && layOutTreasures(host, treasures, () => showTotals(host, treasures)),
  },
  loot_chest_history: {
    template: 'generic_modal_template',
    vars: (chest, host): Frame => ({
      title: ZEPLanguage.fetch('loot_chest.loot_contents'),
      content_html: host.markup('loot_chest_contents_template', 'loot_chest', {
        name: chest.name,
        ...levelVars(chest.level, chest.is_upgradeable),
        contents: listOf(chest.rewards).map(({ img, name, quantity, atk, def }) =>
          itemTile({ src: img, name, ...(strengthOf(atk, def) ?? { qty: quantity }) }),
        ),
      }),
      buttons: [gotItButton('bb_close_loot_chest')],
    }),
  },
};
