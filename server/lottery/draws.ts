import { createStore, type World } from '../world';
import { DAY, HOUR, MINUTE, now, today } from '../world/clock';

/** Five different numbers in the order in which they were picked: "07", "01", … */
export type Ticket = readonly string[];

export const NUMBERS = Array.from({ length: 18 }, (_, index) => String(index + 1).padStart(2, '0'));
export const PLACES = 5;
/** What the jackpot begins with after it has been won. */
const FIRST_JACKPOT = 50;
/** The neighbours buy a ticket so often. Each ticket that is paid for adds a point to the jackpot. */
const SALES = 3 * MINUTE;

interface Draw {
  /** Its day, counted from 1970. */
  id: number;
  winning: Ticket;
  jackpot: number;
  /** How many tickets had so many right numbers. */
  winners: number[];
}

interface Book {
  /** The latest last. */
  past: Draw[];
  /** What players' tickets and jackpots that nobody won have added. */
  grown: number;
  /** Players' tickets for the next draw. */
  sold: Ticket[];
}

const PACIFIC = new Intl.DateTimeFormat('en', {
  hour: 'numeric',
  hourCycle: 'h23',
  timeZone: 'America/Los_Angeles',
});

/** Noon by Pacific Time, when the stones of that day are drawn. */
function noonOf(day: number): number {
  const noon = day * DAY + 12 * HOUR;
  return noon + (12 - Number(PACIFIC.format(noon * 1000))) * HOUR;
}

export const nextDraw = (): number => (now() < noonOf(today()) ? today() : today() + 1);
export const untilDraw = (): number => noonOf(nextDraw()) - now();
/** How long nobody can play at noon. A test of the whole page sets it to 0: its clock is the real one. */
export const drawing = { seconds: MINUTE };
export const isDrawing = (): boolean => now() < noonOf(nextDraw() - 1) + drawing.seconds;

export function pick(): Ticket {
  const left = [...NUMBERS];
  return Array.from({ length: PLACES }, () => left.splice(Math.floor(Math.random() * left.length), 1)[0] as string);
}

export const matches = (ticket: Ticket, winning: Ticket): number =>
  ticket.filter((number) => winning.includes(number)).length;

const REMEMBERED = 7;

const books = createStore((_world: World): Book => {
  const book: Book = { past: [], grown: 0, sold: [] };
  for (let id = nextDraw() - REMEMBERED; id < nextDraw(); id++) hold(book, id);
  return book;
});

/** With the draws that have been held since somebody last looked. */
function bookOf(world: World): Book {
  const book = books(world);
  for (let id = (book.past.at(-1) as Draw).id + 1; id < nextDraw(); id++) hold(book, id);
  return book;
}

function hold(book: Book, id: number): void {
  const sales = Math.floor((noonOf(id) - noonOf(id - 1)) / SALES);
  const tickets = [...book.sold, ...Array.from({ length: sales }, pick)];
  const winning = pick();
  const winners = Array.from(
    { length: PLACES + 1 },
    (_, right) => tickets.filter((ticket) => matches(ticket, winning) === right).length,
  );
  const jackpot = FIRST_JACKPOT + book.grown + sales;
  book.past = [...book.past, { id, winning, jackpot, winners }].slice(-REMEMBERED);
  book.grown = winners[PLACES] ? 0 : jackpot - FIRST_JACKPOT;
  book.sold = [];
}

/** The latest last. */
export const pastDraws = (world: World): readonly Draw[] => bookOf(world).past;
export const drawOf = (world: World, id: number): Draw | undefined => bookOf(world).past.find((draw) => draw.id === id);
export const lastDraw = (world: World): Draw => bookOf(world).past.at(-1) as Draw;

export const jackpotOf = (world: World): number =>
  FIRST_JACKPOT + bookOf(world).grown + Math.floor((now() - noonOf(nextDraw() - 1)) / SALES);

/** Puts tickets into the next draw. */
export function enterDraw(world: World, tickets: readonly Ticket[], arePaid: boolean): void {
  const book = bookOf(world);
  book.sold.push(...tickets);
  if (arePaid) book.grown += tickets.length;
}
