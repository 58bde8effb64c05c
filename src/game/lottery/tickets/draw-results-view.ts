import { listOf } from '../../views/server-values';
import { view } from '../../views/zep-view';
import type { DrawResults, PastDraw } from '../answers';
import { LotteryModalView } from '../lottery-modal-view';
import { prizeTable } from './prizes';

/** The card with the results of past draws. */
@view<DrawResultsView>({ events: { 'change #draw-results-select': 'drawSelected' } })
export class DrawResultsView extends LotteryModalView {
  private draws: PastDraw[] = [];

  override render({ lottery_draw_tickets, draw_results_explained }: DrawResults): void {
    this.draws = listOf(lottery_draw_tickets);
    const vars = {
      choices: this.draws.map(({ draw_id }, index) => ({ draw_id, index })),
      has_none: !this.draws.length,
      draw_results_explained,
    };
    this.open(this.getText('lottery.draw_results'), this.markup('draw_results_modal_template', 'lottery', vars));
    this.drawSelected();
  }

  drawSelected(): void {
    const draw = this.draws[Number(this.$('#draw-results-select').val())];
    if (!draw) return;
    const numbers = numbersIn(draw.winning_number, this.framework.config('lottery_settings'));
    for (const [place, stone] of this.$('.stones > b').get().entries()) stone.textContent = numbers[place] ?? '00';
    const table = this.markup('winning_prize_breakdown_template', 'lottery', { table: prizeTable(draw) });
    this.$('#lottery_prizes').html(table);
  }
}

/** Splits the winning numbers into pairs of digits, after restoring a lost leading zero. */
function numbersIn(
  winning: PastDraw['winning_number'],
  { zero_pad_ticket_number_length }: { zero_pad_ticket_number_length: number },
): string[] {
  const digits = String(winning ?? '');
  const whole = digits.length === zero_pad_ticket_number_length ? `0${digits}` : digits;
  return whole.match(/\d\d/g) ?? [];
}
