import { screen } from '../application/navigation/screens';
import { ZEPLanguage } from '../plugins';
import { showRefusal, showShortfall, showToast } from '../shell';
import { listOf, numberIn } from '../views/server-values';
import type { TicketPurchase } from './answers';
import { stonesOf } from './stones';

const modal = screen('lottery_modal_view', 'LotteryModalView');

/** Returns the price in favor points. */
export const priceOf = (tickets: number): number => 2 * tickets;

export function showPurchasedTickets({ purchased_tickets }: TicketPurchase): void {
  const page = modal();
  const tickets = listOf(purchased_tickets).map(({ ticket_numbers }) => ({ numbers: stonesOf(ticket_numbers) }));
  const content = page.markup('ticket_success_modal_template', 'lottery', { tickets });
  page.open(page.getText('lottery.congratulations'), content, 'moss');
}

const isOverLimit = ({ status }: TicketPurchase): boolean => status === 'purchased_exceed_limit';

export const exceedsLimit = (answer: TicketPurchase): boolean =>
  isOverLimit(answer) || numberIn(answer.points_needed) > 0;

export function showTicketRefusal(msg: string | undefined, answer: TicketPurchase): void {
  const { points_needed } = answer;
  if (isOverLimit(answer)) showToast('failure', ZEPLanguage.fetch('lottery.purchased_exceed_limit'));
  else if (numberIn(points_needed) > 0) showShortfall('credit', numberIn(points_needed));
  else showRefusal(msg);
}
