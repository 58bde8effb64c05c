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
  const onTurn = (left: number) => {
    if (left) return;
    host.$('#bb_reveal_all').addClass('hide').next().removeClass('hide');
    header().resumeUpdates();
  };
  const [row] = drawRows(host, part, 'PrizeRowView', [{ prizes, isFaceDown: true, onTurn }]);
  host.$('#bb_reveal_all').on('click', () => {
    row?.turnAll();
    revealed?.();
  });
}
