import { OrrinMobile } from '../../application';
import { type FrameButton, layFaceDown, revealAll } from '../../cards/frames';
import type { InlineCardView } from '../../cards/inline-card-view';
import { itemTile } from '../../shell';
import type { Treasure } from '../chests/answers';
import { prizeOf, sumUp } from '../chests/treasures';

/** The way on comes once all cards are turned. */
export const revealThen = (next: FrameButton, title?: string): FrameButton[] => [
  revealAll(title),
  { ...next, class: `${next.class} hide` },
];

/** Lays what was won into the card's `chest-spread`, face down. */
export const layOut = (host: InlineCardView, treasures: Treasure[], revealed?: () => void): void =>
  layFaceDown(host, '#loot_chest_reveal_contents', treasures.map(prizeOf), revealed);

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
