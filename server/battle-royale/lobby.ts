import { randomUUID } from 'node:crypto';
import { createStore, type World } from '../world';
import type { Player } from '../world/player';
import type { Fighter } from './fighter';
import { Match } from './match';

export const PLACES = 12;
/** Milliseconds from one neighbour to the next, from the last one to the match, and on the beach before it begins. */
const SAILS = 2000;
const FULL = 10_000;
const LANDING = 10_000;

/** Favor points to take part in every other match, and what they buy. */
export const FEE = 2;
export const POOL = [12, 7, 5];

class Lobby {
  /** With what each has paid. */
  readonly joined = new Map<Player, number>();
  /** Milliseconds since 1970. */
  first = 0;

  /** Of all that there have been, from 1. */
  constructor(readonly number: number) {}

  get id(): string {
    return String(this.number);
  }

  /** Costs stamina in place of favor points. */
  get isFree(): boolean {
    return this.number % 2 === 1;
  }

  /** Neighbours come as soon as somebody else has. */
  get size(): number {
    if (!this.joined.size) return 0;
    return Math.min(PLACES, this.joined.size + Math.floor((Date.now() - this.first) / SAILS));
  }

  /** When the match starts, or undefined while nobody is there. */
  get starts(): number | undefined {
    return this.joined.size ? this.first + (PLACES - this.joined.size) * SAILS + FULL : undefined;
  }

  join(player: Player, amount: number): void {
    if (!this.joined.size) this.first = Date.now();
    this.joined.set(player, amount);
  }
}

/** A player in a match, until the next one. */
export interface Seat {
  match: Match;
  lobby: Lobby;
  fighter: Fighter;
  isPaid: boolean;
  /** The lobby has brought the result. */
  isTold: boolean;
}

const seats = createStore((_player: Player): { last?: Seat } => ({}));

interface Harbour {
  /** The last one is open. Those before it are full, and about to leave. */
  lobbies: Lobby[];
  /** The last match that somebody was in, and the last one for favor points. */
  match?: Match;
  paid?: Match;
}
const harbours = createStore((_world: World): Harbour => ({ lobbies: [new Lobby(1)] }));

/** Matches begin when somebody looks. */
function harbourOf(world: World): Harbour {
  const harbour = harbours(world);
  const { lobbies } = harbour;
  const last = lobbies.at(-1) as Lobby;
  if (last.size >= PLACES) lobbies.push(new Lobby(last.number + 1));
  const due = lobbies.filter(({ starts = Number.POSITIVE_INFINITY }) => starts <= Date.now());
  for (const lobby of due) {
    harbour.match = begin(world, lobby);
    if (!lobby.isFree) harbour.paid = harbour.match;
  }
  harbour.lobbies = lobbies.filter((lobby) => !due.includes(lobby));
  harbour.match?.advance();
  return harbour;
}

function begin({ neighbours }: World, lobby: Lobby): Match {
  const crew = [...lobby.joined.keys(), ...neighbours.slice(0, PLACES - lobby.joined.size)];
  const pool = lobby.isFree ? 0 : FEE * PLACES;
  const match = new Match(randomUUID(), crew, (lobby.starts ?? 0) + LANDING, pool);
  for (const fighter of match.fighters) {
    if (fighter.player && fighter.isHuman)
      seats(fighter.player).last = { match, lobby, fighter, isPaid: false, isTold: false };
  }
  return match;
}

/** The player's own, or the one that is open. */
export function lobbyFor(world: World, player: Player): Lobby {
  const { lobbies } = harbourOf(world);
  return lobbies.find(({ joined }) => joined.has(player)) ?? (lobbies.at(-1) as Lobby);
}

/** In the match that the player was in last, if any. */
export function seatOf(world: World, player: Player): Seat | undefined {
  harbourOf(world);
  const { last } = seats(player);
  last?.match.advance();
  return last;
}

export const lastMatch = (world: World): Match | undefined => harbourOf(world).match;
export const lastPaidMatch = (world: World): Match | undefined => harbourOf(world).paid;
