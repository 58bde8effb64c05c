import { isEmpty, listOf, type Numeric } from '../views/server-values';
import type { DrawTickets, Stones } from './answers';

/** Restores the leading zero, which is lost if the server sends a number. */
export const twoDigits = (number: Numeric): string => String(number).padStart(2, '0');

/** Returns the numbers for display. Those that haven't been drawn yet may be empty and are left out. */
export const stonesOf = (stones: Stones | undefined): { number: string }[] =>
  listOf(stones)
    .filter(({ ticket_number }) => !isEmpty(ticket_number))
    .map(({ ticket_number }) => ({ number: twoDigits(ticket_number) }));

/** Returns the variables of a draw: the winning numbers if it has taken place, and the tickets with their matches. */
export function drawVars({ draw_id, winning_numbers, tickets }: DrawTickets): object {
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
