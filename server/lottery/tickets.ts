import { createStore, type World, whenWelcomed } from '../world';
import { countActions } from '../world/actions';
import { payFavorPoints } from '../world/favor-points';
import { isLocked } from '../world/gates';
import type { Player } from '../world/player';
import { drawOf, enterDraw, lastDraw, matches, NUMBERS, nextDraw, PLACES, pick, type Ticket } from './draws';

/** Favor points. */
const PRICE = 2;
const A_DAY = 50;
const AT_ONCE = 10;
/** Days in which a draw can be validated. */
const VALID = 7;

/** What a player holds for one draw. */
export interface Slip {
  draw: number;
  tickets: Ticket[];
  bought: number;
  hasFree: boolean;
  isValidated: boolean;
}

const slips = createStore((_player: Player) => new Map<number, Slip>());

function slipOf(player: Player, draw: number): Slip {
  const slip = slips(player).get(draw) ?? { draw, tickets: [], bought: 0, hasFree: false, isValidated: false };
  slips(player).set(draw, slip);
  return slip;
}

/** Newcomers needn't wait a day for their first prize. */
whenWelcomed((player, world) => {
  const { id, winning } = lastDraw(world);
  const blanks = NUMBERS.filter((number) => !winning.includes(number));
  const [one, two, three] = winning as [string, string, string];
  const [other, another, ...others] = blanks as [string, string, ...string[]];
  slipOf(player, id).tickets.push([one, other, two, another, three], others.slice(0, PLACES));
});

/** The latest first; those that are too old to be validated are gone. */
export function slipsOf(player: Player): Slip[] {
  const held = [...slips(player).values()].filter(({ draw, tickets }) => tickets.length && draw + VALID >= nextDraw());
  return held.sort((one, other) => other.draw - one.draw);
}

export const isWaiting = ({ draw, isValidated }: Slip): boolean => draw < nextDraw() && !isValidated;

type Refusal = 'limit' | 'unreadable' | { missing: number };

export function buy(player: Player, world: World, tickets: Ticket[]): Refusal | undefined {
  if (!tickets.length || tickets.length > AT_ONCE || !tickets.every(isTicket)) return 'unreadable';
  const slip = slipOf(player, nextDraw());
  if (slip.bought + tickets.length > A_DAY) return 'limit';
  const price = PRICE * tickets.length;
  if (!payFavorPoints(player, price).txn) return { missing: price - player.favorPoints };
  slip.bought += tickets.length;
  slip.tickets.push(...tickets);
  enterDraw(world, tickets, true);
  return undefined;
}

const isTicket = (ticket: Ticket): boolean =>
  ticket.length === PLACES && new Set(ticket).size === PLACES && ticket.every((number) => NUMBERS.includes(number));

export const hasFreeTicket = (player: Player): boolean =>
  !isLocked(player, 'lottery') && !slips(player).get(nextDraw())?.hasFree;

/** One for each draw. */
export function takeFreeTicket(player: Player, world: World): Ticket | undefined {
  if (!hasFreeTicket(player)) return undefined;
  slipOf(player, nextDraw()).hasFree = true;
  return giveTicket(player, world);
}

function giveTicket(player: Player, world: World): Ticket {
  const ticket = pick();
  slipOf(player, nextDraw()).tickets.push(ticket);
  enterDraw(world, [ticket], false);
  return ticket;
}

export interface Won {
  points: number;
  freeTickets: number;
  jackpots: number;
}

/** What the tickets of a draw have won, or why they can't be validated. */
export function validate(player: Player, world: World, id: number): Won | string {
  const slip = slipsOf(player).find(({ draw }) => draw === id);
  const draw = drawOf(world, id);
  if (!slip || !draw) return 'You hold no tickets for that draw.';
  if (slip.isValidated) return 'These tickets have been validated already.';
  slip.isValidated = true;
  const right = slip.tickets.map((ticket) => matches(ticket, draw.winning));
  const count = (wanted: number) => right.filter((number) => number === wanted).length;
  const won = {
    points: count(5) * draw.jackpot + count(4) * 50 + count(2),
    freeTickets: count(3),
    jackpots: count(5),
  };
  player.favorPoints += won.points;
  for (let i = 0; i < won.freeTickets; i++) giveTicket(player, world);
  const lotteryPrizes = right.filter((number) => number > 1).length;
  if (lotteryPrizes) countActions(player, { lotteryPrizes });
  return won;
}
