import type { Envelope } from '../application/answers';
import type { Numeric } from '../views/server-values';

/** The fields that say why the player can't take part in the lottery. */
export interface LotteryRefusal {
  lottery_closed?: unknown;
  /** False if the player's level is too low. */
  valid_level_requirement?: unknown;
  /** True if the client is too old for the lottery. */
  invalid_lottery_version?: unknown;
  lottery_error_msg?: string;
}

/** A number of a draw or of a bought ticket, displayed as a stone. */
export interface Stone {
  ticket_number: Numeric;
}
export type Stones = Stone[] | null;

export interface LotteryAnswer extends Envelope, LotteryRefusal {
  /** May be missing while the lottery is closed. */
  lottery_data?: {
    current_jackpot?: Numeric;
    /** Truthy if the button for tickets should show their number. */
    my_tickets_alert_number?: unknown;
    ticket_count?: Numeric;
    /** True if today's free ticket can be collected. */
    lottery_free_ticket?: unknown;
    last_draw_id?: Numeric;
    last_draw_winning_numbers?: Stones;
    current_draw_id?: Numeric;
  } | null;
  /** Seconds until the next draw. */
  estimated_next_draw_in?: Numeric;
}

export interface TicketPurchase extends Envelope, LotteryRefusal {
  txn_result?: unknown;
  purchased_tickets?: { ticket_numbers: Stones }[] | null;
  status?: string;
  /** Favor points that the player lacks. */
  points_needed?: Numeric;
}

export interface Ticket {
  tickets: { number: Numeric; status?: string }[];
}

/** The player's tickets for one draw. */
export interface DrawTickets {
  draw_id: Numeric;
  winning_numbers?: Stones;
  tickets: Ticket[] | null;
}

export interface MyTickets extends Envelope {
  /** The draws that the player can select. */
  lottery_draw_tickets?: { draw_id: Numeric }[] | null;
  /** Set if opening the tickets has just collected the free one. */
  free_ticket?: { draw_id: Numeric; ticket_numbers: Stones } | null;
  user_lottery_tickets?: DrawTickets[] | null;
  unvalidated_user_tickets?: DrawTickets[] | null;
  total_unvalidated_tickets?: Numeric;
  current_draw_id?: Numeric;
  /** Time until the next draw, formatted for display. */
  next_draw_in?: string;
}

/** Number of winning tickets in a draw, by the number of matches. */
export interface Winners {
  /** Jackpot of the draw, in favor points. */
  draw_size?: Numeric;
  match_1?: Numeric;
  match_2?: Numeric;
  match_3?: Numeric;
  match_4?: Numeric;
  match_5?: Numeric;
}

export type PrizeKind = 'offer_points' | 'xp' | 'free_ticket' | 'cash';

export interface Validation extends Envelope, LotteryRefusal {
  winner?: unknown;
  winning_numbers?: Stones;
  rewards?: { type: PrizeKind; value: Numeric }[] | null;
  /** The player's rewards, by the number of matches. */
  reward_matches?: Record<string, unknown> | null;
  prize_table_draw_matches?: Winners | null;
  validated_tickets?: DrawTickets[] | null;
}

export interface PastDraw extends Winners {
  draw_id: Numeric;
  /** The winning numbers as ten digits in a row. If it comes as a number, a leading zero is missing. */
  winning_number?: Numeric;
}

export interface DrawResults extends Envelope {
  lottery_draw_tickets?: PastDraw[] | null;
  draw_results_explained?: string;
}

declare module '../../framework/names' {
  interface Answers {
    'load_lottery_data/': LotteryAnswer;
    buy_quick_picks: TicketPurchase;
    'buy_manual_pick/': TicketPurchase;
    my_tickets_data: MyTickets;
    'validate_tickets/': Validation;
    'load_lottery_draw_results/': DrawResults;
    load_lottery_prize_breakdown: Envelope;
  }
}
