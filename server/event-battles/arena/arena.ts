import { charactersFor } from '../../account/characters';
import { createStore, type World, whenWelcomed } from '../../world';
import { MINUTE, now } from '../../world/clock';
import { pickRandom } from '../../world/luck';
import type { Player } from '../../world/player';
import { everyHour, takesNewcomers, War } from '../clock';
import { type Pay, payFor } from '../rewards';
import { attackOf, defenceOf, healthOf, opponentsOf, ranked, Side } from '../side';

const SUDDEN_DEATH = 10 * MINUTE;
const REST = 2 * MINUTE;
/** Seconds from one blow among neighbours to the next. */
const PACE = 10;
/** How many of those who are nearest in strength are worth a neighbour's trouble. */
const REACH = 5;

/** What neighbours call themselves, in the order in which they come. */
const NICKNAMES = [
  'Nobody You Know',
  'Soup of the Day',
  'The Other Sven',
  'Left Boot',
  'Two Small Bears',
  'Half a Plan',
  'Hat',
  'Wet Torch',
  'Keeper of the Cheese',
  'Crow Number Seven',
  'Probably a Monk',
  'Late Again',
];

export class Fighter extends Side {
  readonly saved = new Set<Fighter>();
  /** The most that one attack has brought. */
  biggest = 0;
  /** How often they have asked for other opponents. */
  draws = 0;
  isPaid = false;
  /** Up to when they stand guard, and then until they may do so again. */
  guards = 0;
  rests = 0;
  private reward?: Pay;

  constructor(
    readonly player: Player,
    alias: string,
    picture = player.picture,
  ) {
    super(alias, picture, healthOf(player));
  }

  /** For good. */
  get isOut(): boolean {
    return this.isDown && this.back === Number.POSITIVE_INFINITY;
  }

  /** What their rank was worth when they first asked. */
  payFor(rank: number): Pay {
    this.reward ??= payFor(this.player, 'arena', rank);
    return this.reward;
  }
}

export class Arena extends War {
  readonly fighters: Fighter[] = [];

  get isSudden(): boolean {
    return this.isRunning && this.isSuddenAt(now());
  }

  /** When the phase ends that the player sees. Who looks on sees only one. */
  turnFor(fighter: Fighter | undefined): number {
    if (!this.isRunning) return this.starts;
    return fighter && !this.isSudden ? this.ends - SUDDEN_DEATH : this.ends;
  }

  isSuddenAt(moment: number): boolean {
    return moment >= this.ends - SUDDEN_DEATH;
  }

  /** When who goes down at this moment may get up. */
  backFrom(moment: number): number {
    return this.isSuddenAt(moment) ? Number.POSITIVE_INFINITY : moment + REST;
  }

  of(player: Player): Fighter | undefined {
    return this.fighters.find((fighter) => fighter.player === player);
  }

  with(id: string): Fighter | undefined {
    return this.fighters.find((fighter) => fighter.id === id);
  }

  rankOf(fighter: Fighter): number {
    return 1 + ranked(this.fighters).indexOf(fighter);
  }

  advance(): void {
    for (const [index, neighbour] of this.world.neighbours.entries()) {
      const isDue = now() >= this.starts - (25 - 2 * index) * MINUTE;
      if (isDue && !this.of(neighbour)) this.fighters.push(new Fighter(neighbour, NICKNAMES[index] ?? neighbour.name));
    }
    this.catchUp(PACE, (at) => {
      for (const fighter of this.fighters) {
        if (fighter.player.isNeighbour && fighter.isDown && fighter.back <= at) fighter.rise();
      }
      const fighter = pickRandom(this.fighters.filter(({ player, isDown }) => player.isNeighbour && !isDown));
      const other = fighter && pickRandom(opponentsOf(fighter, this.fighters).slice(0, REACH));
      if (other) this.fight(fighter, other, 1, at);
    });
  }

  fight(fighter: Fighter, other: Fighter, stamina: number, at: number) {
    const force = {
      attack: (stamina * attackOf(fighter.player)) / (other.guards > at ? 2 : 1),
      defence: stamina * defenceOf(other.player),
    };
    const blow = fighter.strike(other, force, at, this.backFrom(at));
    fighter.biggest = Math.max(fighter.biggest, blow.points);
    return blow;
  }
}

export const arenas = everyHour(20, Arena);

/** Who comes too late for a battle that the server begins with is in it all the same. */
whenWelcomed((player, world) => {
  if (!takesNewcomers(world)) return;
  const { current, last } = arenas(world);
  (current.isRunning ? current : last).fighters.push(new Fighter(player, player.name));
});

/** Whether others learn who hides behind the nickname. */
export const identity = createStore((_player: Player) => ({ isShown: false }));

const NAME = 20;
const BONUS = 5;

/** Says what is in the way, if anything is. */
export function join(world: World, player: Player, id: string, nickname: string): string | undefined {
  const { current } = arenas(world);
  const alias = nickname.trim();
  const character = charactersFor(player).find((each) => String(each.id) === id);
  const taken = [...NICKNAMES, ...current.fighters.map((fighter) => fighter.alias)].map((name) => name.toLowerCase());
  if (current.isRunning) return 'The fight has begun. Come back for the next one.';
  if (current.of(player)) return 'You are in it already.';
  if (!character) return 'Nobody here looks like that.';
  if (!alias || [...alias].length > NAME) return `A nickname takes 1 to ${NAME} letters.`;
  if (/^\.+$/.test(alias)) return 'Nobody can call that across an arena.';
  if (taken.includes(alias.toLowerCase())) return 'Somebody answers to that name.';
  current.fighters.push(new Fighter(player, alias, character.img));
  player.gainExperience(BONUS);
  return undefined;
}
