import { createStore, type World } from '../world';
import { DAY, HOUR, MINUTE, now, today } from '../world/clock';

/** Five different numbers in the order in which they were picked, such as "07", "01", … */
export type Ticket = readonly string[];

export const NUMBERS = Array.from({ length: 18 }, (_, index) => String(index + 1).padStart(2, '0'));
export const TICKET_LENGTH = 5;
/** Jackpot after it has been won. */
const FIRST_JACKPOT = 50;
/** Seconds between two tickets that neighbours buy. Each paid ticket adds a point to the jackpot. */
const SALE_INTERVAL = 3 * MINUTE;

interface Draw {
  /** Day of the draw, counted from 1970. */
  id: number;
  winning: Ticket;
  jackpot: number;
  /** Number of tickets by the count of their matching numbers. */
  winners: number[];
}

interface LotteryState {
  /** Oldest first. */
  past: Draw[];
  /** Points that players' tickets and earlier jackpots without a winner have added. */
  addedPoints: number;
  /** Tickets of players for the next draw. */
  sold: Ticket[];
}

const PACIFIC = new Intl.DateTimeFormat('en', {
  hour: 'numeric',
  hourCycle: 'h23',
  timeZone: 'America/Los_Angeles',
});

/** Returns the time of a day's draw, which is at noon Pacific Time. */
function noonOf(day: number): number {
  const noon = day * DAY + 12 * HOUR;
  return noon + (12 - Number(PACIFIC.format(noon * 1000))) * HOUR;
}

export const nextDraw = (): number => (now() < noonOf(today()) ? today() : today() + 1);
export const secondsToDraw = (): number => noonOf(nextDraw()) - now();
/**
 * Seconds for which the lottery is closed during a draw. Tests of the whole page set this to 0, since they run on the
 * real clock.
 */
export const drawPause = { seconds: MINUTE };
export const isDrawing = (): boolean => now() < noonOf(nextDraw() - 1) + drawPause.seconds;

export function pick(): Ticket {
  const left = [...NUMBERS];
  return Array.from(
    { length: TICKET_LENGTH },
    () => left.splice(Math.floor(Math.random() * left.length), 1)[0] as string,
  );
}

export const matches = (ticket: Ticket, winning: Ticket): number =>
  ticket.filter((number) => winning.includes(number)).length;

const MAX_PAST_DRAWS = 7;

const states = createStore((_world: World): LotteryState => {
  const state: LotteryState = { past: [], addedPoints: 0, sold: [] };
  for (let id = nextDraw() - MAX_PAST_DRAWS; id < nextDraw(); id++) holdDraw(state, id);
  return state;
});

/** Returns the state after holding all draws that are due. */
function stateOf(world: World): LotteryState {
  const state = states(world);
  for (let id = (state.past.at(-1) as Draw).id + 1; id < nextDraw(); id++) holdDraw(state, id);
  return state;
}

function holdDraw(state: LotteryState, id: number): void {
  const sales = Math.floor((noonOf(id) - noonOf(id - 1)) / SALE_INTERVAL);
  const tickets = [...state.sold, ...Array.from({ length: sales }, pick)];
  const winning = pick();
  const winners = Array.from(
    { length: TICKET_LENGTH + 1 },
    (_, right) => tickets.filter((ticket) => matches(ticket, winning) === right).length,
  );
  const jackpot = FIRST_JACKPOT + state.addedPoints + sales;
  state.past = [...state.past, { id, winning, jackpot, winners }].slice(-MAX_PAST_DRAWS);
  state.addedPoints = winners[TICKET_LENGTH] ? 0 : jackpot - FIRST_JACKPOT;
  state.sold = [];
}

/** Oldest first. */
export const pastDraws = (world: World): readonly Draw[] => stateOf(world).past;
export const drawOf = (world: World, id: number): Draw | undefined =>
  stateOf(world).past.find((draw) => draw.id === id);
export const lastDraw = (world: World): Draw => stateOf(world).past.at(-1) as Draw;

export const jackpotOf = (world: World): number =>
  FIRST_JACKPOT + stateOf(world).addedPoints + Math.floor((now() - noonOf(nextDraw() - 1)) / SALE_INTERVAL);

/** Enters tickets into the next draw. */
export function enterDraw(world: World, tickets: readonly Ticket[], arePaid: boolean): void {
  const state = stateOf(world);
  state.sold.push(...tickets);
  if (arePaid) state.addedPoints += tickets.length;
}
