import { lottery } from '../../application/navigation/screens';
import type { Amount } from '../../shell';
import { flagIn, isEmpty, isSameId, listOf, numberIn } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import type { DrawTickets, MyTickets, Validation } from '../answers';
import { LotteryModalView } from '../lottery-modal-view';
import { drawLook, stonesOf } from '../stones';
import { prizesOf, prizeTable } from './prizes';

/** The player's tickets by draw, and those that may have won something. */
@view<MyTicketsView>({
  events: {
    'click .tickets-unvalidated-tabs': 'toggleTicketsTab',
    'change #draw-tickets-select': 'drawTicketsSelected',
    'click .validate_ticket': 'validateTicket',
  },
})
export class MyTicketsView extends LotteryModalView {
  override render(answer: MyTickets): void {
    const { current_draw_id, next_draw_in } = answer;
    const free_ticket = isEmpty(answer.free_ticket) ? undefined : answer.free_ticket;
    const looks = (draws: DrawTickets[] | null | undefined) =>
      listOf(draws).map((draw) => ({
        ...drawLook(draw),
        next_draw_in: isSameId(draw.draw_id, current_draw_id) && next_draw_in,
      }));
    const mine = looks(answer.user_lottery_tickets);
    const unvalidated = looks(answer.unvalidated_user_tickets);
    const choices = listOf(answer.lottery_draw_tickets);
    const vars = {
      choices,
      has_choices: choices.length > 0,
      free: free_ticket && { ...free_ticket, numbers: stonesOf(free_ticket.ticket_numbers) },
      mine,
      has_none: !mine.length,
      unvalidated,
      is_validated: !unvalidated.length,
      total_unvalidated: numberIn(answer.total_unvalidated_tickets),
    };
    this.open(this.getText('lottery.lottery_tab'), this.markup('lottery_template', 'lottery', vars));
    // The free ticket is on show until another draw is chosen.
    if (!free_ticket) this.drawTicketsSelected();
    else this.countGoals();
  }

  toggleTicketsTab({ currentTarget }: ViewEvent): void {
    this.showTab(currentTarget.id);
  }

  private showTab(tab: string): void {
    for (const each of this.$('.tickets-unvalidated-tabs').get()) each.classList.toggle('chosen', each.id === tab);
    const isTickets = tab === 'tickets-tab';
    this.$('#lottery_tickets').toggleClass('hide', !isTickets);
    this.$('#lottery_unvalidated').toggleClass('hide', isTickets);
  }

  drawTicketsSelected(): void {
    const draw = this.$('#draw-tickets-select').val();
    for (const section of this.$('#lottery_tickets > section').get()) {
      section.classList.toggle('hide', section.dataset.draw !== draw);
    }
  }

  async validateTicket(tap: ViewEvent): Promise<void> {
    const { draw } = tap.currentTarget.dataset;
    const isDone = await this.transact(tap, 'validate_tickets/', {
      data: { draw_id: draw },
      // Whoever has won nothing may only get their tickets back.
      expects: (answer) =>
        !flagIn(answer.invalid_lottery_version) && ('winner' in answer || 'validated_tickets' in answer),
      draw: (_, answer) => this.showValidation(answer),
      toast: (_, answer) => [this.titleOf(answer), ...wonIn(answer).map(({ text }) => text)].join(' '),
      // Whether it was done, the list says.
      refresh: () =>
        this.refreshFrom('my_tickets_data', (tickets) => {
          this.render(tickets);
          this.showTab('unvalidated-tab');
        }),
    });
    // The tickets may have been closed before.
    if (isDone) lottery().refresh();
  }

  private showValidation(answer: Validation): void {
    const isWinner = flagIn(answer.winner) === true;
    const prizes = wonIn(answer);
    const draws = listOf(answer.validated_tickets).map(drawLook);
    const vars = {
      numbers: stonesOf(answer.winning_numbers),
      is_winner: isWinner,
      has_won: prizes.length > 0,
      prizes,
      has_jackpot: isWinner && Boolean(answer.reward_matches?.[5]),
      table: prizeTable(answer.prize_table_draw_matches),
      draws,
      has_none: !draws.length,
    };
    const content = this.markup('lottery_validate_results_modal_template', 'lottery', vars);
    this.open(this.titleOf(answer), content, isWinner ? 'moss' : 'amber');
  }

  private titleOf({ winner }: Validation): string {
    return this.getText(flagIn(winner) ? 'lottery.lottery_winner' : 'lottery.lottery_looser');
  }

  /** Today's free ticket was one of them. */
  private countGoals(): void {
    const goals = this.framework.fetchView('goals');
    if (goals) goals.updateBadge();
  }
}

const wonIn = (answer: Validation): Amount[] => (flagIn(answer.winner) ? prizesOf(answer) : []);
