import { randomUUID } from 'node:crypto';
import { createStore, type World } from '../world';
import type { Player } from '../world/player';
import type { Fighter } from './fighter';
import { Match } from './match';

export const PLACES = 12;
/** Milliseconds between two neighbours who join, from the last one to the match, and from there to the first attack. */
const JOIN_INTERVAL = 2000;
const FULL_LOBBY_DELAY = 10_000;
const ATTACK_DELAY = 10_000;

/** Entry fee of every other match in Favor Points, and the Favor Points for its top three. */
export const ENTRY_FEE = 2;
export const FAVOR_POINT_REWARDS = [12, 7, 5];

class Lobby {
  /** Players who have joined, with the Stamina or Favor Points that they paid. */
  readonly joined = new Map<Player, number>();
  /** Time at which the first player joined, in milliseconds since 1970. */
  firstJoinedAt = 0;

  /** `number` counts all lobbies from 1. */
  constructor(readonly number: number) {}

  get id(): string {
    return String(this.number);
  }

  /** Whether joining costs Stamina instead of Favor Points. */
  get isFree(): boolean {
    return this.number % 2 === 1;
  }

  /** Number of players in the lobby. Neighbours fill it up after the first player has joined. */
  get size(): number {
    if (!this.joined.size) return 0;
    return Math.min(PLACES, this.joined.size + Math.floor((Date.now() - this.firstJoinedAt) / JOIN_INTERVAL));
  }

  /** Start of the match, or undefined while the lobby is empty. */
  get starts(): number | undefined {
    return this.joined.size
      ? this.firstJoinedAt + (PLACES - this.joined.size) * JOIN_INTERVAL + FULL_LOBBY_DELAY
      : undefined;
  }

  join(player: Player, amount: number): void {
    if (!this.joined.size) this.firstJoinedAt = Date.now();
    this.joined.set(player, amount);
  }
}

/** A player's place in their latest match. */
export interface Seat {
  match: Match;
  lobby: Lobby;
  fighter: Fighter;
  isPaid: boolean;
  /** Whether the lobby has shown the result. */
  isShown: boolean;
  /** Access tokens of the devices that have entered the match. Each of them shows the result. */
  readonly devices: Set<string>;
}

const seats = createStore((_player: Player): { last?: Seat } => ({}));

interface Lobbies {
  /** The last lobby is open. The others are full, and their matches are about to start. */
  lobbies: Lobby[];
  /** The latest match, and the latest one for Favor Points. */
  match?: Match;
  paid?: Match;
}
const lobbyStore = createStore((_world: World): Lobbies => ({ lobbies: [new Lobby(1)] }));

/** Returns the world's lobbies after starting all matches that are due. */
function lobbiesOf(world: World): Lobbies {
  const state = lobbyStore(world);
  const { lobbies } = state;
  const last = lobbies.at(-1) as Lobby;
  if (last.size >= PLACES) lobbies.push(new Lobby(last.number + 1));
  const due = lobbies.filter(({ starts = Number.POSITIVE_INFINITY }) => starts <= Date.now());
  for (const lobby of due) {
    state.match = begin(world, lobby);
    if (!lobby.isFree) state.paid = state.match;
  }
  state.lobbies = lobbies.filter((lobby) => !due.includes(lobby));
  state.match?.advance();
  return state;
}

function begin({ neighbours }: World, lobby: Lobby): Match {
  const crew = [...lobby.joined.keys(), ...neighbours.slice(0, PLACES - lobby.joined.size)];
  const pool = lobby.isFree ? 0 : ENTRY_FEE * PLACES;
  const match = new Match(randomUUID(), crew, (lobby.starts ?? 0) + ATTACK_DELAY, pool);
  for (const fighter of match.fighters) {
    if (fighter.player && fighter.isHuman)
      seats(fighter.player).last = { match, lobby, fighter, isPaid: false, isShown: false, devices: new Set() };
  }
  return match;
}

/** Returns the lobby that the player has joined, or the open one. */
export function lobbyFor(world: World, player: Player): Lobby {
  const { lobbies } = lobbiesOf(world);
  return lobbies.find(({ joined }) => joined.has(player)) ?? (lobbies.at(-1) as Lobby);
}

/** Returns the player's place in their latest match. */
export function seatOf(world: World, player: Player): Seat | undefined {
  lobbiesOf(world);
  const { last } = seats(player);
  last?.match.advance();
  return last;
}

export const lastMatch = (world: World): Match | undefined => lobbiesOf(world).match;
export const lastPaidMatch = (world: World): Match | undefined => lobbiesOf(world).paid;
