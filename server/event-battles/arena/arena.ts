import { charactersFor } from '../../account/characters';
import { createStore, type World, whenWelcomed } from '../../world';
import { MINUTE, now } from '../../world/clock';
import { pickRandom } from '../../world/luck';
import type { Player } from '../../world/player';
import { everyHour, takesNewcomers, War } from '../clock';
import { type Pay, payFor } from '../rewards';
import { attackOf, defenceOf, maxHealthOf, opponentsOf, ranked, Side } from '../side';

const SUDDEN_DEATH = 10 * MINUTE;
const REVIVE_DELAY = 2 * MINUTE;
/** Seconds between two attacks of neighbours. */
const NEIGHBOUR_ATTACK_INTERVAL = 10;
/** A neighbour attacks one of this many opponents who are closest in strength. */
const MAX_CANDIDATES = 5;

/** Nicknames of the neighbours, in the order in which they join. */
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
  /** Highest score of a single attack. */
  biggest = 0;
  /** Number of times that the player has refreshed the list of opponents. */
  refreshes = 0;
  isPaid = false;
  /** Time at which the defensive stance ends, and time from which the next one is allowed. */
  guardedUntil = 0;
  nextGuardAt = 0;
  private reward?: Pay;

  constructor(
    readonly player: Player,
    alias: string,
    picture = player.picture,
  ) {
    super(alias, picture, maxHealthOf(player));
  }

  /** Whether the fighter was knocked out in sudden death and can't return. */
  get isEliminated(): boolean {
    return this.isDown && this.backAt === Number.POSITIVE_INFINITY;
  }

  /** Returns the reward for the rank. It is calculated once, so that a new level doesn't change it. */
  payFor(rank: number): Pay {
    this.reward ??= payFor(this.player, 'arena', rank);
    return this.reward;
  }
}

export class Arena extends War {
  readonly fighters: Fighter[] = [];

  get isSuddenDeath(): boolean {
    return this.isRunning && this.isSuddenDeathAt(now());
  }

  /** Returns the end of the current phase. Players who don't take part see no sudden death. */
  phaseEndFor(fighter: Fighter | undefined): number {
    if (!this.isRunning) return this.starts;
    return fighter && !this.isSuddenDeath ? this.ends - SUDDEN_DEATH : this.ends;
  }

  isSuddenDeathAt(moment: number): boolean {
    return moment >= this.ends - SUDDEN_DEATH;
  }

  /** Returns when a fighter who is knocked out at this moment may revive. */
  reviveTimeAt(moment: number): number {
    return this.isSuddenDeathAt(moment) ? Number.POSITIVE_INFINITY : moment + REVIVE_DELAY;
  }

  fighterOf(player: Player): Fighter | undefined {
    return this.fighters.find((fighter) => fighter.player === player);
  }

  fighterWithId(id: string): Fighter | undefined {
    return this.fighters.find((fighter) => fighter.id === id);
  }

  rankOf(fighter: Fighter): number {
    return 1 + ranked(this.fighters).indexOf(fighter);
  }

  advance(): void {
    for (const [index, neighbour] of this.world.neighbours.entries()) {
      const isDue = now() >= this.starts - (25 - 2 * index) * MINUTE;
      if (isDue && !this.fighterOf(neighbour))
        this.fighters.push(new Fighter(neighbour, NICKNAMES[index] ?? neighbour.name));
    }
    this.catchUp(NEIGHBOUR_ATTACK_INTERVAL, (at) => {
      for (const fighter of this.fighters) {
        if (fighter.player.isNeighbour && fighter.isDown && fighter.backAt <= at) fighter.revive();
      }
      const fighter = pickRandom(this.fighters.filter(({ player, isDown }) => player.isNeighbour && !isDown));
      const other = fighter && pickRandom(opponentsOf(fighter, this.fighters).slice(0, MAX_CANDIDATES));
      if (other) this.fight(fighter, other, 1, at);
    });
  }

  fight(fighter: Fighter, other: Fighter, stamina: number, at: number) {
    const force = {
      attack: (stamina * attackOf(fighter.player)) / (other.guardedUntil > at ? 2 : 1),
      defence: stamina * defenceOf(other.player),
    };
    const result = fighter.attack(other, force, at, this.reviveTimeAt(at));
    fighter.biggest = Math.max(fighter.biggest, result.points);
    return result;
  }
}

export const arenas = everyHour(20, Arena);

/** With `--event`, the server starts in the middle of an event. New players take part although it has begun. */
whenWelcomed((player, world) => {
  if (!takesNewcomers(world)) return;
  const { current, last } = arenas(world);
  (current.isRunning ? current : last).fighters.push(new Fighter(player, player.name));
});

/** Whether other players see the name behind the nickname. */
export const identity = createStore((_player: Player) => ({ isShown: false }));

const MAX_NICKNAME_LENGTH = 20;
const JOINING_EXPERIENCE = 5;

/** Lets the player join the next arena. Returns the reason if that isn't possible. */
export function join(world: World, player: Player, id: string, nickname: string): string | undefined {
  const { current } = arenas(world);
  const alias = nickname.trim();
  const character = charactersFor(player).find((each) => String(each.id) === id);
  const taken = [...NICKNAMES, ...current.fighters.map((fighter) => fighter.alias)].map((name) => name.toLowerCase());
  if (current.isRunning) return 'This arena has already begun. Join the next one!';
  if (current.fighterOf(player)) return "You've already joined.";
  if (!character) return "You don't have this character.";
  if (!alias || [...alias].length > MAX_NICKNAME_LENGTH)
    return `Choose a nickname of up to ${MAX_NICKNAME_LENGTH} letters.`;
  if (/^\.+$/.test(alias)) return 'A nickname needs more than dots.';
  if (taken.includes(alias.toLowerCase())) return 'This nickname is already taken.';
  current.fighters.push(new Fighter(player, alias, character.img));
  player.gainExperience(JOINING_EXPERIENCE);
  return undefined;
}
