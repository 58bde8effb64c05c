import { OrrinMobile } from '../../application';
import { type Frame, gotIt } from '../../cards/frames';
import type { InlineCardView } from '../../cards/inline-card-view';
import type { Family } from '../../cards/table';
import { ZEPLanguage } from '../../plugins';
import { drawRows, itemTile } from '../../shell';
import type { OpenedChest, Treasure } from '../chests/answers';
import { type ChestCard, levelOf, prizeOf, sumUp } from '../chests/treasures';

declare module '../../cards/table' {
  interface InlineCards extends LootCards {}
}
export interface LootCards {
  open_loot_chest: ChestCard;
  loot_chest_history: OpenedChest;
}

export const lootCards: Family<LootCards> = {
  open_loot_chest: {
    template: 'generic_modal_template',
    vars(chest, host): Frame {
      const { level, is_upgradeable, upgraded, treasures, cost } = chest;
      const vars = { ...chest, ...levelOf(upgraded ? 2 : level, is_upgradeable) };
      const reveal = { title: ZEPLanguage.fetch('loot_chest.reveal_all'), class: 'ember', id: 'bb_reveal_all' };
      return {
        won: true,
        title: ZEPLanguage.fetch(cost === undefined ? 'loot_chest.opened' : 'loot_chest.upgraded_chest'),
        content_html: host.markup('open_loot_chest_template', 'loot_chest', vars),
        buttons: treasures ? [reveal, { ...gotIt(), class: `${gotIt().class} hide` }] : [gotIt()],
      };
    },
    drawn: (host, { treasures }) => treasures && layOut(host, treasures),
  },
  loot_chest_history: {
    template: 'generic_modal_template',
    vars: (chest, host): Frame => ({
      title: ZEPLanguage.fetch('loot_chest.loot_contents'),
      content_html: host.markup('loot_chest_contents_template', 'loot_chest', {
        name: chest.name,
        ...levelOf(chest.level, chest.is_upgradeable),
        contents: [chest.rewards]
          .flat()
          .map(({ img, name, quantity, atk, def }) =>
            itemTile({ src: img, name, qty: atk === undefined ? quantity : undefined, att: atk, def }),
          ),
      }),
      buttons: [gotIt()],
    }),
  },
};

/** Face down. Once all are turned, the player may go. */
function layOut(host: InlineCardView, treasures: Treasure[]): void {
  const turned = (left: number) => {
    if (left) return;
    host.$('#bb_reveal_all').addClass('hide').next().removeClass('hide');
  };
  const prizes = treasures.map(prizeOf);
  const [row] = drawRows(host, '#loot_chest_reveal_contents', 'PrizeRowView', [{ prizes, down: true, turned }]);
  host.$('#bb_reveal_all').on('click', () => {
    row?.turnAll();
    addUp(host, treasures);
  });
}

/** More cards than fit side by side, or several alike, give way to a list once they have been seen. */
function addUp(host: InlineCardView, treasures: Treasure[]): void {
  const sums = sumUp(treasures);
  if (sums.length === treasures.length && sums.length <= 3) return;
  const spread = host.$('.chest-spread');
  if (OrrinMobile.shouldDisableAnimations()) spread.empty();
  spread.append(host.framework.html('loot_chest_sums_template', { sums: sums.map(itemTile) }));
}
