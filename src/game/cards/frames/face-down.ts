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

/** Lays prizes into a part of the card. Once all are turned, the way on takes the place of "Reveal All". */
export function drawFaceDownPrizes(host: InlineCardView, part: string, prizes: Prize[], revealed?: () => void): void {
  const turned = (left: number) => {
    if (left) return;
    host.$('#bb_reveal_all').addClass('hide').next().removeClass('hide');
    header().release();
  };
  const [row] = drawRows(host, part, 'PrizeRowView', [{ prizes, down: true, turned }]);
  host.$('#bb_reveal_all').on('click', () => {
    row?.turnAll();
    revealed?.();
  });
}
