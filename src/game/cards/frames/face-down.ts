/*
 * Draws prizes that the player turns over and swaps the buttons once none is left face down. The
 * button and its handlers find each other by the id `bb_reveal_all`, so the button must be on the
 * card before the prizes are drawn.
 */
import { header } from '../../application/navigation/screens';
import { ZEPLanguage } from '../../plugins';
import { drawRows, type Prize } from '../../shell';
import type { InlineCardView } from '../inline-card-view';
import type { FrameButton } from './index';

export const revealAllButton = (title = ZEPLanguage.fetch('card.reveal_all')): FrameButton => ({
  title,
  class: 'ember reveal-all-loot-cards',
  id: 'bb_reveal_all',
});

/** Draws prizes face down into `selector`. Once all are turned over, the next button replaces "Reveal All". */
export function drawFaceDownPrizes(
  host: InlineCardView,
  selector: string,
  prizes: Prize[],
  onReveal?: () => void,
): void {
  // `left` counts the prizes still face down; nothing happens until it is 0.
  const onTurn = (left: number) => {
    if (left) return;
    host.$('#bb_reveal_all').addClass('hide').next().removeClass('hide');
    header().resumeUpdates();
  };
  const [row] = drawRows(host, selector, 'PrizeRowView', [{ prizes, isFaceDown: true, onTurn }]);
  // `onReveal` runs only for this button, not when the player turns the prizes one by one.
  host.$('#bb_reveal_all').on('click', () => {
    row?.turnAll();
    onReveal?.();
  });
}
