import { randomBytes } from 'node:crypto';
import { countActions } from '../world/actions';
import { armedStrength } from '../world/arms';
import { randomFactor } from '../world/luck';
import type { Player } from '../world/player';

export const attackOf = (player: Player): number => player.attack + armedStrength(player).attack;
export const defenceOf = (player: Player): number => player.defence + armedStrength(player).defence;
export const maxHealthOf = (player: Player): number => 50 + 10 * defenceOf(player);

/** Gives the player experience for an attack, counts the victory, and returns the experience. */
export function reward(player: Player, stamina: number, won: boolean): number {
  const xp = stamina * (1 + Math.floor(player.level / 10)) * (won ? 2 : 1);
  player.gainExperience(xp);
  countActions(player, { victories: Number(won) });
  return xp;
}

/** Largest random change of a side's strength, as a share. */
const LUCK = 0.2;
/** The defender's strength is divided by this to get the attacker's loss of health. */
const COUNTER_DIVISORS = { won: 8, lost: 4 };
/** A knockout scores the loser's maximum health divided by this. */
const KNOCKOUT_DIVISOR = 5;
const MAX_MESSAGES = 40;

/** Results against one opponent. */
interface Tally {
  wins: number;
  losses: number;
  kills: number;
  deaths: number;
}

/** An entry of a side's feed, from its own point of view. */
export interface Message {
  other: Side;
  isOwn: boolean;
  won: boolean;
  /** Whether the fight ended with a knockout of the loser. */
  isKnockout: boolean;
  at: number;
}

/** Attack of the attacker and defence of the defender. */
interface Force {
  attack: number;
  defence: number;
}

export interface AttackResult {
  won: boolean;
  /** Whether the opponent was knocked out. */
  killed: boolean;
  /** Health that the attacker lost. */
  taken: number;
  points: number;
}

/** Base of a player in the arena and of a guild in a guild war. */
export class Side {
  /** Random, so that the id doesn't reveal the player or guild. */
  readonly id = randomBytes(4).toString('hex');
  health: number;
  /** Time at which the side may return after a knockout. */
  backAt = 0;
  points = 0;
  attacks = 0;
  readonly tallies = new Map<Side, Tally>();
  /** Latest message first. */
  readonly feed: Message[] = [];

  constructor(
    readonly alias: string,
    readonly picture: string,
    public maxHealth: number,
  ) {
    this.health = maxHealth;
  }

  get isDown(): boolean {
    return this.health <= 0;
  }

  /** Points for knocking this side out. */
  get knockoutPoints(): number {
    return Math.ceil(this.maxHealth / KNOCKOUT_DIVISOR);
  }

  total(kind: keyof Tally): number {
    return [...this.tallies.values()].reduce((sum, tally) => sum + tally[kind], 0);
  }

  against(other: Side): Tally {
    const tally = this.tallies.get(other) ?? { wins: 0, losses: 0, kills: 0, deaths: 0 };
    this.tallies.set(other, tally);
    return tally;
  }

  revive(): void {
    this.health = this.maxHealth;
  }

  /** Attacks another side, and adds the result to both feeds. A side that is knocked out returns at `backAt`. */
  attack(other: Side, { attack, defence }: Force, at: number, backAt: number): AttackResult {
    const wins = attack * randomFactor(LUCK) >= defence * randomFactor(LUCK);
    const dealt = other.lose(attack, backAt);
    const killed = other.isDown;
    const won = wins || killed;
    // The winner keeps at least one point of health.
    const taken = won
      ? this.lose(defence / COUNTER_DIVISORS.won, backAt, 1)
      : this.lose(defence / COUNTER_DIVISORS.lost, backAt);
    const points = dealt + (killed ? other.knockoutPoints : 0);
    this.attacks += 1;
    this.points += points;
    const isKnockout = killed || this.isDown;
    this.note({ other, isOwn: true, won, isKnockout, at });
    other.note({ other: this, isOwn: false, won: !won, isKnockout, at });
    return { won, killed, taken, points };
  }

  /** Takes health and returns the loss. */
  private lose(points: number, backAt: number, least = 0): number {
    const lost = Math.min(this.health - least, Math.ceil(points));
    this.health -= lost;
    if (this.isDown) this.backAt = backAt;
    return lost;
  }

  private note(message: Message): void {
    const tally = this.against(message.other);
    tally[message.won ? 'wins' : 'losses'] += 1;
    if (message.isKnockout) tally[message.won ? 'kills' : 'deaths'] += 1;
    this.feed.unshift(message);
    this.feed.splice(MAX_MESSAGES);
  }
}

export const ranked = <S extends Side>(sides: Iterable<S>): S[] =>
  [...sides].sort((one, other) => other.points - one.points);

/** Returns the sides that can be attacked, closest in strength first. */
export function opponentsOf<S extends Side>(side: S, all: S[]): S[] {
  const distance = ({ maxHealth }: S) => Math.abs(maxHealth - side.maxHealth);
  return all.filter((other) => other !== side && !other.isDown).sort((one, other) => distance(one) - distance(other));
}

/** Number of opponents on the screen. */
const PAGE_SIZE = 5;
export function pageOf<S>(all: S[], refreshes: number): S[] {
  const from = (refreshes * PAGE_SIZE) % Math.max(1, all.length);
  return [...all.slice(from), ...all.slice(0, from)].slice(0, PAGE_SIZE);
}
