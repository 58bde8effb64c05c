import { OrrinMobile } from '../../application';
import { header } from '../../application/navigation/screens';
import type { FrameButton } from '../../cards/frames';
import type { InlineCardView } from '../../cards/inline-card-view';
import { ZEPLanguage } from '../../plugins';
import { drawRows, itemTile } from '../../shell';
import type { Treasure } from '../chests/answers';
import { prizeOf, sumUp } from '../chests/treasures';

/** Once all cards are turned, the way on takes the place of "Reveal All". */
export const revealThen = (next: FrameButton, title = ZEPLanguage.fetch('loot_chest.reveal_all')): FrameButton[] => [
  { title, class: 'ember', id: 'bb_reveal_all' },
  { ...next, class: `${next.class} hide` },
];

/** Lays what was won into the card's `chest-spread`, face down. */
export function layOut(host: InlineCardView, treasures: Treasure[], revealed?: () => void): void {
  const turned = (left: number) => {
    if (left) return;
    host.$('#bb_reveal_all').addClass('hide').next().removeClass('hide');
    header().release();
  };
  const prizes = treasures.map(prizeOf);
  const [row] = drawRows(host, '#loot_chest_reveal_contents', 'PrizeRowView', [{ prizes, down: true, turned }]);
  host.$('#bb_reveal_all').on('click', () => {
    row?.turnAll();
    revealed?.();
  });
}

/** More cards than fit side by side, or several alike, give way to a list once they have been seen. */
export function addUp(host: InlineCardView, treasures: Treasure[]): void {
  const sums = sumUp(treasures);
  if (sums.length === treasures.length && sums.length <= 3) return;
  const spread = host.$('.chest-spread');
  if (OrrinMobile.shouldDisableAnimations()) spread.empty();
  spread.append(
    host.framework.html('loot_chest_sums_template', {
      sums: sums.map((sum) => ({ ...itemTile(sum), rarity: sum.rarity })),
    }),
  );
}
