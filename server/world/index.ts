import { randomUUID, scryptSync, timingSafeEqual } from 'node:crypto';
import { PICTURES } from '../hosts/addresses';
import { befriend } from './allies';
import { armStrongest } from './arms';
import { type Beginning, beginWith, VETERAN } from './beginning';
import { lockFeatures } from './gates';
import { foundFirstGuilds, type Guild } from './guilds';
import { listeners } from './listeners';
import { NEWCOMERS, type Neighbour, PEOPLE } from './people';
import { Player } from './player';

/** For what newcomers find when they come, by the level that they begin with. */
export const [whenWelcomed, greet] = listeners<[Player, World]>();

/** All that the game server knows. It lasts as long as the server runs. */
export class World {
  /** The stage of the tutorial that newcomers begin in. Without one they know the game already. */
  firstStage?: string;
  /** Whether newcomers begin with most features locked. */
  locksFeatures = false;
  /** Whether newcomers have been here for long already. */
  welcomesVeterans = false;
  /** What newcomers have, where it isn't the usual. */
  beginning: Beginning = {};
  readonly since = Math.floor(Date.now() / 1000);
  /** By id. */
  readonly players = new Map<number, Player>();
  /** Those who were here before anybody signed in. */
  neighbours: readonly Player[] = [];
  /** By id. */
  readonly guilds = new Map<number, Guild>();
  lastGuild = 100;
  /** By sign-in network and token. */
  private readonly signedIn = new Map<string, Player>();
  /** The portal's accounts, by e-mail. */
  private readonly accounts = new Map<string, { password: Buffer; player: Player }>();

  constructor() {
    this.settle(PEOPLE);
    foundFirstGuilds(this);
  }

  /** They live here from now on. */
  settle(people: Neighbour[]): void {
    const settled = people.map(({ name, level, picture, items }) => {
      // About as much as players of that level who see to everything.
      const skill = Math.floor(level ** 1.3);
      const neighbour = Object.assign(this.add(name, picture), {
        isNeighbour: true,
        level,
        attack: skill,
        defence: skill,
      });
      // They know every healer: a beginner soon finds the few of their own level on their feet again.
      neighbour.health.pace(5);
      for (const item of items) neighbour.items[item] = 1;
      armStrongest(neighbour);
      return neighbour;
    });
    this.neighbours = [...this.neighbours, ...settled];
  }

  /** Signs in to the portal. A new e-mail makes a new player; a wrong password gets no token. */
  signIn(email: string, password: string): string | undefined {
    const key = email.trim().toLowerCase();
    if (!key || !password) return undefined;
    if (!this.accounts.has(key)) {
      // A letter would have let the guest choose a password.
      const guest = [...this.players.values()].find((player) => player.isGuest && player.email.toLowerCase() === key);
      this.openAccount(guest ?? this.welcome(nameIn(key)), email, password);
    }
    const account = this.accounts.get(key);
    if (!account || !timingSafeEqual(account.password, hashOf(key, password))) return undefined;
    const token = randomUUID();
    this.signedIn.set(`pass ${token}`, account.player);
    return token;
  }

  /** From now on the e-mail, which must be nobody else's, and the password open this player on the portal. */
  openAccount(player: Player, email: string, password: string): void {
    const key = email.trim().toLowerCase();
    this.accounts.set(key, { password: hashOf(key, password), player });
    Object.assign(player, { account: key, email: key, isGuest: false });
  }

  /**
   * Whose token it is. The portal's tokens come from here. The other networks vouch for theirs, so one
   * that wasn't seen before belongs to somebody new.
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
    if (this.firstStage) player.more.ftue_key = this.firstStage;
    if (this.locksFeatures) lockFeatures(player);
    beginWith(player, { ...(this.welcomesVeterans && VETERAN), ...this.beginning });
    for (const neighbour of this.neighbours.slice(0, 3)) befriend(player, neighbour);
    greet(player, this);
    return player;
  }

  private add(name?: string, picture = 'viking_head'): Player {
    const id = 1001 + this.players.size;
    const given = name ?? NEWCOMERS[id % NEWCOMERS.length] ?? '';
    const player = new Player(id, given, `${PICTURES}people/${picture}.png`);
    this.players.set(id, player);
    return player;
  }
}

const hashOf = (key: string, password: string): Buffer => scryptSync(password, key, 32);

/** "kari.lund@example.com" is Kari. */
const nameIn = (email: string): string => email.charAt(0).toUpperCase() + email.slice(1).replace(/[.@+].*/, '');

/**
 * State that a feature keeps with each player, or with the world, made when it is first asked for:
 *   const journal = keep((player: Player) => ({ questsDone: 0 }));
 *   journal(player).questsDone += 1;
 */
export function keep<Owner extends object, State>(make: (owner: Owner) => State): (owner: Owner) => State {
  const states = new WeakMap<Owner, State>();
  return (owner) => {
    const state = states.get(owner) ?? make(owner);
    states.set(owner, state);
    return state;
  };
}
