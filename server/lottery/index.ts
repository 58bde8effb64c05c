import type { Barred, DrawTickets, Stone, TicketPurchase, Validation, Winners } from '../../src/game/lottery/answers';
import { answers, extendAnswers, type PlayerRequest } from '../answers';
import { HOUR, MINUTE } from '../world/clock';
import { isLocked } from '../world/gates';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { drawOf, isDrawing, jackpotOf, lastDraw, nextDraw, pastDraws, pick, type Ticket, untilDraw } from './draws';
import { buy, hasFreeTicket, isWaiting, type Slip, slipsOf, takeFreeTicket, validate, type Won } from './tickets';

/** None while the stones are drawn. */
const timeToDraw = (): number => (isDrawing() ? 0 : untilDraw());

const screens = answers({
  'load_lottery_data/': ({ player, world }) => {
    const { id, winning } = lastDraw(world);
    const held = slipsOf(player).filter((slip) => slip.draw === nextDraw() || isWaiting(slip));
    const ticket_count = held.reduce((sum, { tickets }) => sum + tickets.length, 0);
    return {
      ...barred(player),
      lottery_data: {
        current_jackpot: jackpotOf(world),
        my_tickets_alert_number: ticket_count > 0,
        ticket_count,
        lottery_free_ticket: hasFreeTicket(player),
        last_draw_id: id,
        last_draw_winning_numbers: stones(winning),
        current_draw_id: nextDraw(),
      },
      estimated_next_draw_in: timeToDraw(),
    };
  },
  buy_quick_picks: (request) => {
    const count = Number(request.text('numberOfTickets'));
    return sell(
      request,
      Number.isInteger(count) && count > 0 && count <= 10 ? Array.from({ length: count }, pick) : [],
    );
  },
  'buy_manual_pick/': (request) => {
    const { ticket_numbers: picks } = request.data;
    return sell(request, Array.isArray(picks) ? picks.map((numbers) => String(numbers).split(' ')) : []);
  },
  my_tickets_data: ({ player, world }) => {
    const free = takeFreeTicket(player, world);
    const held = slipsOf(player);
    const records = (slips: Slip[]) => slips.map((slip) => ticketsOf(slip, drawOf(world, slip.draw)?.winning));
    const waiting = held.filter(isWaiting);
    return {
      lottery_draw_tickets: held.map(({ draw }) => ({ draw_id: draw })),
      ...(free && { free_ticket: { draw_id: nextDraw(), ticket_numbers: stones(free) } }),
      user_lottery_tickets: records(held),
      unvalidated_user_tickets: records(waiting),
      total_unvalidated_tickets: waiting.reduce((sum, { tickets }) => sum + tickets.length, 0),
      current_draw_id: nextDraw(),
      next_draw_in: `${Math.floor(untilDraw() / HOUR)}h ${Math.floor((untilDraw() % HOUR) / MINUTE)}m`,
    };
  },
  'validate_tickets/': ({ player, world, text }) => {
    const id = Number(text('draw_id'));
    const won = validate(player, world, id);
    return typeof won === 'string' ? refusal(won) : resultOf({ player, world }, id, won);
  },
  'load_lottery_draw_results/': ({ world }) => ({
    lottery_draw_tickets: [...pastDraws(world)].reverse().map((draw) => ({
      draw_id: draw.id,
      winning_number: Number(draw.winning.join('')),
      ...winnersOf(draw),
    })),
    draw_results_explained: 'Drawn from the bucket by a man with his eyes shut. He says.',
  }),
  load_lottery_prize_breakdown: () => ({}),
});

const elsewhere = extendAnswers({
  'load_home_new/': ({ world }) => ({
    lottery: { current_jackpot: jackpotOf(world), estimated_next_draw_in: timeToDraw() },
  }),
  'get_goals_data/': ({ player }) => (hasFreeTicket(player) ? { rewards: { lottery_free_ticket: true } } : {}),
});

export const lottery = [screens, elsewhere].flat();

function barred(player: Player): Barred {
  if (isLocked(player, 'lottery')) {
    return { valid_level_requirement: false, lottery_error_msg: 'The man with the bucket wants to see some ID.' };
  }
  if (!isDrawing()) return {};
  return { lottery_closed: true, lottery_error_msg: 'The stones are being drawn. Come back in a minute.' };
}

function sell({ player, world }: PlayerRequest, tickets: Ticket[]): TicketPurchase {
  const bars = barred(player);
  if (bars.lottery_error_msg) return { txn_result: false, ...bars };
  const reason = buy(player, world, tickets);
  if (!reason) {
    return { txn_result: true, purchased_tickets: tickets.map((ticket) => ({ ticket_numbers: stones(ticket) })) };
  }
  if (reason === 'limit') return { txn_result: false, status: 'purchased_exceed_limit' };
  if (reason !== 'unreadable') return { txn_result: false, points_needed: reason.missing };
  return { txn_result: false, lottery_error_msg: 'A ticket wants five different numbers from 1 to 18.' };
}

function resultOf({ player, world }: Pick<PlayerRequest, 'player' | 'world'>, id: number, won: Won): Validation {
  const draw = drawOf(world, id);
  const slip = slipsOf(player).find((each) => each.draw === id);
  if (!draw || !slip) return {};
  const { points, freeTickets, jackpots } = won;
  const rewards: Validation['rewards'] = [];
  if (points) rewards.push({ type: 'offer_points', value: points });
  if (freeTickets) rewards.push({ type: 'free_ticket', value: freeTickets });
  return {
    winner: rewards.length > 0,
    winning_numbers: stones(draw.winning),
    rewards,
    reward_matches: jackpots ? { 5: jackpots } : {},
    prize_table_draw_matches: winnersOf(draw),
    validated_tickets: [ticketsOf(slip, draw.winning)],
  };
}

const stones = (ticket: Ticket): Stone[] => ticket.map((ticket_number) => ({ ticket_number }));

/** What is right shows only once the tickets are validated. */
const ticketsOf = ({ draw, tickets, isValidated }: Slip, winning: Ticket = []): DrawTickets => ({
  draw_id: draw,
  winning_numbers: stones(winning),
  tickets: tickets.map((ticket) => ({
    tickets: ticket.map((number) => ({ number, status: isValidated && winning.includes(number) ? 'matched' : '' })),
  })),
});

const winnersOf = ({ jackpot, winners }: { jackpot: number; winners: number[] }): Winners => ({
  draw_size: jackpot,
  match_1: winners[1],
  match_2: winners[2],
  match_3: winners[3],
  match_4: winners[4],
  match_5: winners[5],
});
