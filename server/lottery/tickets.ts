import { createStore, type World, whenWelcomed } from '../world';
import { countActions } from '../world/actions';
import { payFavorPoints } from '../world/favor-points';
import { isLocked } from '../world/gates';
import type { Player } from '../world/player';
import { drawOf, enterDraw, lastDraw, matches, NUMBERS, nextDraw, pick, TICKET_LENGTH, type Ticket } from './draws';

/** Price of a ticket in Favor Points. */
const PRICE = 2;
const MAX_PER_DAY = 50;
const MAX_PER_PURCHASE = 10;
/** Days for which tickets can be validated after their draw. */
const VALID_DAYS = 7;

/** A player's tickets for one draw. */
export interface DrawEntry {
  draw: number;
  tickets: Ticket[];
  bought: number;
  hasFree: boolean;
  isValidated: boolean;
}

const entries = createStore((_player: Player) => new Map<number, DrawEntry>());

function entryOf(player: Player, draw: number): DrawEntry {
  const entry = entries(player).get(draw) ?? { draw, tickets: [], bought: 0, hasFree: false, isValidated: false };
  entries(player).set(draw, entry);
  return entry;
}

/** New players start with winning tickets for the last draw, so that they don't have to wait for a first prize. */
whenWelcomed((player, world) => {
  const { id, winning } = lastDraw(world);
  const blanks = NUMBERS.filter((number) => !winning.includes(number));
  const [one, two, three] = winning as [string, string, string];
  const [other, another, ...others] = blanks as [string, string, ...string[]];
  entryOf(player, id).tickets.push([one, other, two, another, three], others.slice(0, TICKET_LENGTH));
});

/** Returns the player's tickets by draw, latest first, without those that have expired. */
export function entriesOf(player: Player): DrawEntry[] {
  const held = [...entries(player).values()].filter(
    ({ draw, tickets }) => tickets.length && draw + VALID_DAYS >= nextDraw(),
  );
  return held.sort((one, other) => other.draw - one.draw);
}

export const isWaiting = ({ draw, isValidated }: DrawEntry): boolean => draw < nextDraw() && !isValidated;

type Refusal = 'limit' | 'unreadable' | { missing: number };

export function buy(player: Player, world: World, tickets: Ticket[]): Refusal | undefined {
  if (!tickets.length || tickets.length > MAX_PER_PURCHASE || !tickets.every(isTicket)) return 'unreadable';
  const entry = entryOf(player, nextDraw());
  if (entry.bought + tickets.length > MAX_PER_DAY) return 'limit';
  const price = PRICE * tickets.length;
  if (!payFavorPoints(player, price).txn) return { missing: price - player.favorPoints };
  entry.bought += tickets.length;
  entry.tickets.push(...tickets);
  enterDraw(world, tickets, true);
  return undefined;
}

const isTicket = (ticket: Ticket): boolean =>
  ticket.length === TICKET_LENGTH &&
  new Set(ticket).size === TICKET_LENGTH &&
  ticket.every((number) => NUMBERS.includes(number));

export const hasFreeTicket = (player: Player): boolean =>
  !isLocked(player, 'lottery') && !entries(player).get(nextDraw())?.hasFree;

/** Gives the player the free ticket that comes with each draw. */
export function takeFreeTicket(player: Player, world: World): Ticket | undefined {
  if (!hasFreeTicket(player)) return undefined;
  entryOf(player, nextDraw()).hasFree = true;
  return giveTicket(player, world);
}

function giveTicket(player: Player, world: World): Ticket {
  const ticket = pick();
  entryOf(player, nextDraw()).tickets.push(ticket);
  enterDraw(world, [ticket], false);
  return ticket;
}

export interface Prizes {
  points: number;
  freeTickets: number;
  jackpots: number;
}

/** Validates the tickets of a draw. Returns the prizes, or the reason why that isn't possible. */
export function validate(player: Player, world: World, id: number): Prizes | string {
  const entry = entriesOf(player).find(({ draw }) => draw === id);
  const draw = drawOf(world, id);
  if (!entry || !draw) return 'You have no tickets for this draw.';
  if (entry.isValidated) return "You've already validated these tickets.";
  entry.isValidated = true;
  const right = entry.tickets.map((ticket) => matches(ticket, draw.winning));
  const count = (wanted: number) => right.filter((number) => number === wanted).length;
  const prizes = {
    points: count(5) * draw.jackpot + count(4) * 50 + count(2),
    freeTickets: count(3),
    jackpots: count(5),
  };
  player.favorPoints += prizes.points;
  for (let i = 0; i < prizes.freeTickets; i++) giveTicket(player, world);
  const lotteryPrizes = right.filter((number) => number > 1).length;
  if (lotteryPrizes) countActions(player, { lotteryPrizes });
  return prizes;
}
