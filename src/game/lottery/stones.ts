import { isEmpty, listOf, type Numeric } from '../views/server-values';
import type { DrawTickets, Stones } from './answers';

/** Always two digits: a server that writes numbers loses the zero. */
export const twoDigits = (number: Numeric): string => String(number).padStart(2, '0');

/** One that isn't drawn yet may come without its number. */
export const stonesOf = (stones: Stones | undefined): { number: string }[] =>
  listOf(stones)
    .filter(({ ticket_number }) => !isEmpty(ticket_number))
    .map(({ ticket_number }) => ({ number: twoDigits(ticket_number) }));

/** The stones that were drawn, if they were, and the tickets, whose right numbers shine. */
export function drawLook({ draw_id, winning_numbers, tickets }: DrawTickets): object {
  const winning = stonesOf(winning_numbers);
  return {
    draw_id,
    winning,
    is_drawn: winning.length > 0,
    tickets: listOf(tickets).map((ticket) => ({
      numbers: listOf(ticket.tickets).map(({ number, status }) => ({
        number: twoDigits(number),
        matched: status === 'matched',
      })),
    })),
  };
}
