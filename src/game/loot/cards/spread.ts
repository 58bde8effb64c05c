import { OrrinMobile } from '../../application';
import { drawFaceDownPrizes, type FrameButton, revealAllButton } from '../../cards/frames';
import type { InlineCardView } from '../../cards/inline-card-view';
import { itemTile } from '../../shell';
import type { Treasure } from '../chests/answers';
import { prizeOf, totalsOf } from '../chests/treasures';

/** Buttons of a card with hidden treasures. `next` appears after all of them have been revealed. */
export const revealButtons = (next: FrameButton, title?: string): FrameButton[] => [
  revealAllButton(title),
  { ...next, class: `${next.class} hide` },
];

/** Draws the treasures face down, for the player to reveal. */
export const layOutTreasures = (host: InlineCardView, treasures: Treasure[], revealed?: () => void): void =>
  drawFaceDownPrizes(host, '#loot_chest_reveal_contents', treasures.map(prizeOf), revealed);

/** Replaces the revealed treasures by a list with totals if there are more than three, or several of the same kind. */
export function showTotals(host: InlineCardView, treasures: Treasure[]): void {
  const totals = totalsOf(treasures);
  if (totals.length === treasures.length && totals.length <= 3) return;
  const spread = host.$('.chest-spread');
  if (OrrinMobile.shouldDisableAnimations()) spread.empty();
  spread.append(
    host.framework.html('loot_chest_sums_template', {
      totals: totals.map((total) => ({ ...itemTile(total), rarity: total.rarity })),
    }),
  );
}
