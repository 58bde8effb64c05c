import type { Envelope } from '../application/answers';
import type { Numeric } from '../views/server-values';

/** Why the lottery lets nobody in. */
export interface Barred {
  lottery_closed?: unknown;
  /** False below the lottery's level. */
  valid_level_requirement?: unknown;
  /** The client is too old. */
  invalid_lottery_version?: unknown;
  lottery_error_msg?: string;
}

/** The stones of a draw, or the numbers of a bought ticket. */
export interface Stone {
  ticket_number: Numeric;
}
export type Stones = Stone[] | null;

export interface LotteryAnswer extends Envelope, Barred {
  /** A closed lottery may come without. */
  lottery_data?: {
    current_jackpot?: Numeric;
    /** Whether the number of tickets stands on their button. */
    my_tickets_alert_number?: unknown;
    ticket_count?: Numeric;
    /** Today's free ticket waits among the others. */
    lottery_free_ticket?: unknown;
    last_draw_id?: Numeric;
    last_draw_winning_numbers?: Stones;
    current_draw_id?: Numeric;
  } | null;
  /** Seconds. */
  estimated_next_draw_in?: Numeric;
}

export interface TicketPurchase extends Envelope, Barred {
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
  /** The draws to choose from. */
  lottery_draw_tickets?: { draw_id: Numeric }[] | null;
  /** Only when it has just been collected. */
  free_ticket?: { draw_id: Numeric; ticket_numbers: Stones } | null;
  user_lottery_tickets?: DrawTickets[] | null;
  unvalidated_user_tickets?: DrawTickets[] | null;
  total_unvalidated_tickets?: Numeric;
  current_draw_id?: Numeric;
  /** In words. */
  next_draw_in?: string;
}

/** How many have won what in a draw. */
export interface Winners {
  /** The jackpot. */
  draw_size?: Numeric;
  match_1?: Numeric;
  match_2?: Numeric;
  match_3?: Numeric;
  match_4?: Numeric;
  match_5?: Numeric;
}

export type PrizeKind = 'offer_points' | 'xp' | 'free_ticket' | 'cash';

export interface Validation extends Envelope, Barred {
  winner?: unknown;
  winning_numbers?: Stones;
  rewards?: { type: PrizeKind; value: Numeric }[] | null;
  /** By how many numbers were right. */
  reward_matches?: Record<string, unknown> | null;
  prize_table_draw_matches?: Winners | null;
  validated_tickets?: DrawTickets[] | null;
}

export interface PastDraw extends Winners {
  draw_id: Numeric;
  /** Ten digits in a row; as a number it lacks a leading zero. */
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
