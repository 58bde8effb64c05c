import { lottery } from '../../application/navigation/screens';
import type { Amount } from '../../shell';
import { flagIn, isEmpty, isSameId, listOf, numberIn } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import type { DrawTickets, MyTickets, Validation } from '../answers';
import { LotteryModalView } from '../lottery-modal-view';
import { drawVars, stonesOf } from '../stones';
import { prizesOf, prizeTable } from './prizes';

/** The card with the player's tickets, by draw. A second tab has the tickets that still need to be validated. */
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
        ...drawVars(draw),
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
    // Show the free ticket until the player selects a draw.
    if (!free_ticket) this.drawTicketsSelected();
    else this.updateGoalsBadge();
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
      // If the player has won nothing, the answer may only contain the validated tickets.
      expects: (answer) =>
        !flagIn(answer.invalid_lottery_version) && ('winner' in answer || 'validated_tickets' in answer),
      draw: (_, answer) => this.showValidation(answer),
      toast: (_, answer) => [this.titleOf(answer), ...prizesIn(answer).map(({ text }) => text)].join(' '),
      // The reloaded list shows whether the tickets have been validated.
      refresh: () =>
        this.refreshFrom('my_tickets_data', (tickets) => {
          this.render(tickets);
          this.showTab('unvalidated-tab');
        }),
    });
    // The player may have closed the card before the answer arrived.
    if (isDone) lottery().refresh();
  }

  private showValidation(answer: Validation): void {
    const isWinner = flagIn(answer.winner) === true;
    const prizes = prizesIn(answer);
    const draws = listOf(answer.validated_tickets).map(drawVars);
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

  /** Updates the number of open goals, because collecting the free ticket is one of them. */
  private updateGoalsBadge(): void {
    const goals = this.framework.fetchView('goals');
    if (goals) goals.updateBadge();
  }
}

const prizesIn = (answer: Validation): Amount[] => (flagIn(answer.winner) ? prizesOf(answer) : []);
