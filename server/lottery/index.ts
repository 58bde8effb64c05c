import type {
  DrawTickets,
  LotteryRefusal,
  Stone,
  TicketPurchase,
  Validation,
  Winners,
} from '../../src/game/lottery/answers';
import { answers, extendAnswers, type PlayerRequest } from '../answers';
import { HOUR, MINUTE } from '../world/clock';
import { isLocked } from '../world/gates';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { drawOf, isDrawing, jackpotOf, lastDraw, nextDraw, pastDraws, pick, secondsToDraw, type Ticket } from './draws';
import {
  buy,
  type DrawEntry,
  entriesOf,
  hasFreeTicket,
  isWaiting,
  type Prizes,
  takeFreeTicket,
  validate,
} from './tickets';

/** Returns the seconds until the next draw, or 0 during a draw. */
const shownSecondsToDraw = (): number => (isDrawing() ? 0 : secondsToDraw());

const screens = answers({
  'load_lottery_data/': ({ player, world }) => {
    const { id, winning } = lastDraw(world);
    const held = entriesOf(player).filter((entry) => entry.draw === nextDraw() || isWaiting(entry));
    const ticket_count = held.reduce((sum, { tickets }) => sum + tickets.length, 0);
    return {
      ...lockOf(player),
      lottery_data: {
        current_jackpot: jackpotOf(world),
        my_tickets_alert_number: ticket_count > 0,
        ticket_count,
        lottery_free_ticket: hasFreeTicket(player),
        last_draw_id: id,
        last_draw_winning_numbers: stones(winning),
        current_draw_id: nextDraw(),
      },
      estimated_next_draw_in: shownSecondsToDraw(),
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
    const held = entriesOf(player);
    const records = (entries: DrawEntry[]) =>
      entries.map((entry) => ticketsOf(entry, drawOf(world, entry.draw)?.winning));
    const waiting = held.filter(isWaiting);
    return {
      lottery_draw_tickets: held.map(({ draw }) => ({ draw_id: draw })),
      ...(free && { free_ticket: { draw_id: nextDraw(), ticket_numbers: stones(free) } }),
      user_lottery_tickets: records(held),
      unvalidated_user_tickets: records(waiting),
      total_unvalidated_tickets: waiting.reduce((sum, { tickets }) => sum + tickets.length, 0),
      current_draw_id: nextDraw(),
      next_draw_in: `${Math.floor(secondsToDraw() / HOUR)}h ${Math.floor((secondsToDraw() % HOUR) / MINUTE)}m`,
    };
  },
  'validate_tickets/': ({ player, world, text }) => {
    const id = Number(text('draw_id'));
    const prizes = validate(player, world, id);
    return typeof prizes === 'string' ? refusal(prizes) : resultOf({ player, world }, id, prizes);
  },
  'load_lottery_draw_results/': ({ world }) => ({
    lottery_draw_tickets: [...pastDraws(world)].reverse().map((draw) => ({
      draw_id: draw.id,
      winning_number: Number(draw.winning.join('')),
      ...winnersOf(draw),
    })),
    draw_results_explained: 'The numbers are drawn by a man with his eyes shut. Or so he says.',
  }),
  load_lottery_prize_breakdown: () => ({}),
});

const onOtherScreens = extendAnswers({
  'load_home_new/': ({ world }) => ({
    lottery: { current_jackpot: jackpotOf(world), estimated_next_draw_in: shownSecondsToDraw() },
  }),
  'get_goals_data/': ({ player }) => (hasFreeTicket(player) ? { rewards: { lottery_free_ticket: true } } : {}),
});

export const lottery = [screens, onOtherScreens].flat();

function lockOf(player: Player): LotteryRefusal {
  if (isLocked(player, 'lottery')) {
    return { valid_level_requirement: false, lottery_error_msg: 'You need a higher level to play the lottery.' };
  }
  if (!isDrawing()) return {};
  return { lottery_closed: true, lottery_error_msg: 'The draw is on. Come back in a minute!' };
}

function sell({ player, world }: PlayerRequest, tickets: Ticket[]): TicketPurchase {
  const lock = lockOf(player);
  if (lock.lottery_error_msg) return { txn_result: false, ...lock };
  const reason = buy(player, world, tickets);
  if (!reason) {
    return { txn_result: true, purchased_tickets: tickets.map((ticket) => ({ ticket_numbers: stones(ticket) })) };
  }
  if (reason === 'limit') return { txn_result: false, status: 'purchased_exceed_limit' };
  if (reason !== 'unreadable') return { txn_result: false, points_needed: reason.missing };
  return { txn_result: false, lottery_error_msg: 'Choose five different numbers from 1 to 18.' };
}

function resultOf({ player, world }: Pick<PlayerRequest, 'player' | 'world'>, id: number, prizes: Prizes): Validation {
  const draw = drawOf(world, id);
  const entry = entriesOf(player).find((each) => each.draw === id);
  if (!draw || !entry) return {};
  const { points, freeTickets, jackpots } = prizes;
  const rewards: Validation['rewards'] = [];
  if (points) rewards.push({ type: 'offer_points', value: points });
  if (freeTickets) rewards.push({ type: 'free_ticket', value: freeTickets });
  return {
    winner: rewards.length > 0,
    winning_numbers: stones(draw.winning),
    rewards,
    reward_matches: jackpots ? { 5: jackpots } : {},
    prize_table_draw_matches: winnersOf(draw),
    validated_tickets: [ticketsOf(entry, draw.winning)],
  };
}

const stones = (ticket: Ticket): Stone[] => ticket.map((ticket_number) => ({ ticket_number }));

/** Returns the tickets of a draw. Matching numbers are only marked after the player has validated them. */
const ticketsOf = ({ draw, tickets, isValidated }: DrawEntry, winning: Ticket = []): DrawTickets => ({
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
