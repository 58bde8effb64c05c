import { randomUUID, scryptSync, timingSafeEqual } from 'node:crypto';
import { PICTURES } from '../hosts/addresses';
import { befriend } from './allies';
import { armStrongest } from './arms';
import { type Beginning, beginWith, VETERAN } from './beginning';
import { createEvent } from './events';
import { lockFeatures } from './gates';
import { foundFirstGuilds, type Guild } from './guilds';
import { DEFAULT_NAMES, NEIGHBOURS, type Neighbour } from './people';
import { Player } from './player';
import { makeVeteran } from './veterans';

/** Registers a callback for new players. It runs once their level, items and first allies are set. */
export const [whenWelcomed, tellOfNewcomer] = createEvent<[Player, World]>();

/** The whole state of the game server. It is kept in memory only. */
export class World {
  /** Tutorial stage in which new players start. Without one they skip the tutorial. */
  firstStage?: string;
  /** Whether new players start with most features locked. */
  hasLockedFeatures = false;
  /** Whether new players start as veterans of level 80. */
  hasVeterans = false;
  /** Start values for new players that differ from the defaults. */
  beginning: Beginning = {};
  readonly since = Math.floor(Date.now() / 1000);
  readonly players = new Map<number, Player>();
  /** Players whom the server plays. */
  neighbours: readonly Player[] = [];
  readonly guilds = new Map<number, Guild>();
  lastGuild = 100;
  /** Players by sign-in network and token. */
  private readonly signedIn = new Map<string, Player>();
  /** Portal accounts by e-mail address. */
  private readonly accounts = new Map<string, { password: Buffer; player: Player }>();

  constructor() {
    this.addNeighbours(NEIGHBOURS);
    foundFirstGuilds(this);
  }

  /** Adds players whom the server plays. */
  addNeighbours(people: Neighbour[]): void {
    const settled = people.map(({ name, level, picture, items }) => {
      // Roughly what an active player of that level has.
      const skill = Math.floor(level ** 1.3);
      const neighbour = Object.assign(this.add(name, picture), {
        isNeighbour: true,
        level,
        attack: skill,
        defence: skill,
      });
      // Neighbours heal fast: beginners have few opponents of their own level and soon need them again.
      neighbour.health.setStep(5);
      for (const item of items) neighbour.items[item] = 1;
      armStrongest(neighbour);
      return neighbour;
    });
    this.neighbours = [...this.neighbours, ...settled];
  }

  /** Signs in to the portal and returns a token, or undefined for a wrong password. A new e-mail creates a player. */
  signIn(email: string, password: string): string | undefined {
    const key = email.trim().toLowerCase();
    if (!key || !password) return undefined;
    if (!this.accounts.has(key)) {
      // A guest who gave this address gets the account. A live server would have them choose a password by e-mail.
      const guest = [...this.players.values()].find((player) => player.isGuest && player.email.toLowerCase() === key);
      this.openAccount(guest ?? this.welcome(nameIn(key)), email, password);
    }
    const account = this.accounts.get(key);
    if (!account || !timingSafeEqual(account.password, hashOf(key, password))) return undefined;
    const token = randomUUID();
    this.signedIn.set(`pass ${token}`, account.player);
    return token;
  }

  /** Lets the player sign in to the portal with this e-mail and password. No other account may use the e-mail. */
  openAccount(player: Player, email: string, password: string): void {
    const key = email.trim().toLowerCase();
    this.accounts.set(key, { password: hashOf(key, password), player });
    Object.assign(player, { account: key, email: key, isGuest: false });
  }

  /**
   * Returns the player who owns the token. Portal tokens are valid only if this server issued them. The other
   * networks vouch for their tokens, so an unknown one creates a player.
   */
  playerOf(network: string, token: string): Player | undefined {
    const key = `${network} ${token}`;
    const known = this.signedIn.get(key);
    if (known || !token || !['fb', 'gg', 'aa', 'anon'].includes(network)) return known;
    const player = this.welcome();
    player.isGuest = network === 'anon';
    this.signedIn.set(key, player);
    return player;
  }

  private welcome(name?: string): Player {
    const player = this.add(name);
    if (this.firstStage) player.extraFields.ftue_key = this.firstStage;
    if (this.hasLockedFeatures) lockFeatures(player);
    beginWith(player, { ...(this.hasVeterans && VETERAN), ...this.beginning });
    for (const neighbour of this.neighbours.slice(0, 3)) befriend(player, neighbour);
    tellOfNewcomer(player, this);
    if (this.hasVeterans) makeVeteran(player, this);
    return player;
  }

  private add(name?: string, picture = 'viking_head'): Player {
    const id = 1001 + this.players.size;
    const given = name ?? DEFAULT_NAMES[id % DEFAULT_NAMES.length] ?? '';
    const player = new Player(id, given, `${PICTURES}people/${picture}.png`);
    this.players.set(id, player);
    return player;
  }
}

const hashOf = (key: string, password: string): Buffer => scryptSync(password, key, 32);

/** Turns "kari.lund@example.com" into "Kari". */
const nameIn = (email: string): string => email.charAt(0).toUpperCase() + email.slice(1).replace(/[.@+].*/, '');

/**
 * Stores state of a feature for each player, guild or world. `make` creates the state when it is first read:
 *   const journal = createStore((player: Player) => ({ questsDone: 0 }));
 *   journal(player).questsDone += 1;
 */
export function createStore<Owner extends object, State>(make: (owner: Owner) => State): (owner: Owner) => State {
  const states = new WeakMap<Owner, State>();
  return (owner) => {
    const state = states.get(owner) ?? make(owner);
    states.set(owner, state);
    return state;
  };
}
