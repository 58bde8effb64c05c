import { randomBytes } from 'node:crypto';
import { countActions } from '../world/actions';
import { armedStrength } from '../world/arms';
import { randomFactor } from '../world/luck';
import type { Player } from '../world/player';

export const attackOf = (player: Player): number => player.attack + armedStrength(player).attack;
export const defenceOf = (player: Player): number => player.defence + armedStrength(player).defence;
export const healthOf = (player: Player): number => 50 + 10 * defenceOf(player);

/** What the player has from an attack, beside what their side has. Gives the experience. */
export function reward(player: Player, stamina: number, won: boolean): number {
  const xp = stamina * (1 + Math.floor(player.level / 10)) * (won ? 2 : 1);
  player.gainExperience(xp);
  countActions(player, { victories: Number(won) });
  return xp;
}

/** Adds or takes up to so much. */
const LUCK = 0.2;
/** What who is attacked gives back, in parts of their strength. */
const ANSWER = { won: 8, lost: 4 };
/** In parts of the health of who went down. */
const PRICE = 5;
const MESSAGES = 40;

/** How it went against one of the others. */
interface Tally {
  wins: number;
  losses: number;
  kills: number;
  deaths: number;
}

/** As the side sees it. */
export interface Message {
  other: Side;
  isOwn: boolean;
  won: boolean;
  /** Somebody went down: who lost it. */
  isLast: boolean;
  at: number;
}

/** Of who attacks, and of who is attacked. */
interface Force {
  attack: number;
  defence: number;
}

export interface Blow {
  won: boolean;
  /** The other one went down. */
  killed: boolean;
  /** Health that it cost. */
  taken: number;
  points: number;
}

/** Whoever fights in a war: a player in the arena, a guild in the guild wars. */
export class Side {
  /** As long as the war lasts, nobody learns more of them. */
  readonly id = randomBytes(4).toString('hex');
  health: number;
  /** When they are back after they went down. */
  back = 0;
  points = 0;
  attacks = 0;
  readonly versus = new Map<Side, Tally>();
  /** The latest first. */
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

  /** What it brings to strike them down. */
  get price(): number {
    return Math.ceil(this.maxHealth / PRICE);
  }

  total(kind: keyof Tally): number {
    return [...this.versus.values()].reduce((sum, tally) => sum + tally[kind], 0);
  }

  against(other: Side): Tally {
    const tally = this.versus.get(other) ?? { wins: 0, losses: 0, kills: 0, deaths: 0 };
    this.versus.set(other, tally);
    return tally;
  }

  rise(): void {
    this.health = this.maxHealth;
  }

  /** Both learn of it. Whoever goes down is back at that moment. */
  strike(other: Side, { attack, defence }: Force, at: number, back: number): Blow {
    const wins = attack * randomFactor(LUCK) >= defence * randomFactor(LUCK);
    const dealt = other.lose(attack, back);
    const killed = other.isDown;
    const won = wins || killed;
    // Nobody goes down who wins.
    const taken = won ? this.lose(defence / ANSWER.won, back, 1) : this.lose(defence / ANSWER.lost, back);
    const points = dealt + (killed ? other.price : 0);
    this.attacks += 1;
    this.points += points;
    const isLast = killed || this.isDown;
    this.note({ other, isOwn: true, won, isLast, at });
    other.note({ other: this, isOwn: false, won: !won, isLast, at });
    return { won, killed, taken, points };
  }

  /** Gives what was lost. */
  private lose(points: number, back: number, least = 0): number {
    const lost = Math.min(this.health - least, Math.ceil(points));
    this.health -= lost;
    if (this.isDown) this.back = back;
    return lost;
  }

  private note(message: Message): void {
    const tally = this.against(message.other);
    tally[message.won ? 'wins' : 'losses'] += 1;
    if (message.isLast) tally[message.won ? 'kills' : 'deaths'] += 1;
    this.feed.unshift(message);
    this.feed.splice(MESSAGES);
  }
}

export const ranked = <S extends Side>(sides: Iterable<S>): S[] =>
  [...sides].sort((one, other) => other.points - one.points);

/** Those of them who can be attacked. Who is nearest in strength comes first. */
export function opponentsOf<S extends Side>(side: S, all: S[]): S[] {
  const distance = ({ maxHealth }: S) => Math.abs(maxHealth - side.maxHealth);
  return all.filter((other) => other !== side && !other.isDown).sort((one, other) => distance(one) - distance(other));
}

/** As many as there is room for on the screen. Each draw goes on where the last one ended. */
const OFFERED = 5;
export function drawn<S>(all: S[], draws: number): S[] {
  const from = (draws * OFFERED) % Math.max(1, all.length);
  return [...all.slice(from), ...all.slice(0, from)].slice(0, OFFERED);
}
