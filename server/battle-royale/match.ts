import type { Socket } from 'socket.io';
import type {
  BattleRoyaleGameState,
  KillRecord,
  MatchEvents,
  MatchRequests,
  StillThere,
} from '../../src/game/battle-royale/match/protocol';
import { countActions } from '../world/actions';
import { pickRandom } from '../world/luck';
import type { Player } from '../world/player';
import { Fighter, FULL, MOST } from './fighter';
import { find, strengthOf, wear } from './gear';

type Hears = { [E in keyof MatchRequests]: (sr: unknown, payload: unknown) => void };
export type MatchConnection = Socket<Hears, MatchEvents>;

/** Vitality. */
export const PRICES = { attack: 10, runaway: 20 };
/** Seconds from one pinata to the next. */
const PINATAS = 30;
/** Health from a med kit, and vitality from a boost. */
const REMEDY = 40;
/** Seconds after which the last ones grow impatient. */
const LATE = 120;

/**
 * One island. It has no clock of its own: what has happened meanwhile is made up for when somebody looks, and lines
 * look every second.
 */
export class Match {
  readonly fighters: Fighter[];
  readonly pinatas: Fighter[] = [];
  readonly lines = new Map<MatchConnection, Fighter>();
  private readonly changed = new Set<Fighter>();
  /** How many have gone by. */
  private seconds = 0;

  constructor(
    readonly id: string,
    players: Player[],
    /** Milliseconds since 1970. */
    public begins: number,
    /** Favor points that it pays. */
    readonly pool = 0,
  ) {
    this.fighters = players.map((player, i) => new Fighter(`${i + 1}n${id}`, i + 1, player));
    for (const fighter of this.fighters) fighter.rest = this.pause();
  }

  get living(): Fighter[] {
    return this.fighters.filter(({ place }) => place === 0);
  }

  get isOver(): boolean {
    return this.living.length === 0;
  }

  get left(): StillThere {
    const standing = this.fighters.filter(({ isAlive }) => isAlive);
    return { activePlayers: standing.length, totalPlayers: this.fighters.length };
  }

  stateFor(player: Fighter): BattleRoyaleGameState {
    const others = [...this.fighters, ...this.pinatas].filter((other) => other !== player && other.isAlive);
    return {
      player: player.record(this.id),
      fightList: {
        ...this.left,
        targets: others.map((other) => other.target()),
        targetsNumHash: Object.fromEntries(others.map(({ id, number }) => [id, number])),
      },
      startTimeRemaining: this.begins - Date.now(),
    };
  }

  advance(): void {
    const isWatched = () => this.lines.size > 0 || this.living.some(({ isHuman }) => isHuman);
    const isDue = () => this.begins + (this.seconds + 1) * 1000 <= Date.now() || !isWatched();
    while (!this.isOver && isDue()) this.tick();
    // Whoever hears of changes takes the match for begun.
    if (this.begins <= Date.now()) this.tellChanges();
  }

  tellChanges(): void {
    const targets = [...this.changed].map((fighter) => fighter.target());
    this.changed.clear();
    for (const [line, fighter] of this.lines) {
      const others = targets.filter(({ id }) => id !== fighter.id);
      const pool = this.pool ? { pool: this.pool } : {};
      line.emit('gameStateDiff', { player: fighter.record(this.id), targets: others, ...pool });
    }
  }

  private tick(): void {
    this.seconds += 1;
    for (const fighter of this.living) {
      fighter.vitality = Math.min(FULL, fighter.vitality + 1);
      if (fighter.evading > 0) {
        fighter.evading -= 1;
        this.changed.add(fighter);
      } else if (fighter.cooling > 0) fighter.cooling -= 1;
      if (!fighter.isHuman) this.act(fighter);
    }
    if (this.seconds % PINATAS === 0 && !this.isOver) {
      const pinata = new Fighter(`${this.seconds}p${this.id}`, 0);
      this.pinatas.push(pinata);
      this.changed.add(pinata);
    }
  }

  // --- what neighbours do

  private act(neighbour: Fighter): void {
    neighbour.rest -= 1;
    if (neighbour.rest > 0 || !neighbour.isAlive) return;
    neighbour.rest = this.pause();
    const prey = this.living.filter((other) => other !== neighbour && !other.evading);
    // The weaker of two, or all would fall at the end.
    const [target] = [pickRandom(prey), pickRandom(prey)].sort(
      (one, other) => (one?.health ?? 0) - (other?.health ?? 0),
    );
    if (neighbour.health < FULL / 3 && !neighbour.cooling && Math.random() < 0.2) neighbour.runAway();
    else if (target) this.strike(neighbour, target);
    this.changed.add(neighbour);
  }

  private pause(): number {
    const haste = 1 + Math.max(0, this.seconds - LATE) / 20;
    return Math.max(1, Math.round((8 + Math.random() * 14) / haste));
  }

  // --- what players do

  attack(from: Fighter, id: string): void {
    const target = [...this.living, ...this.pinatas].find((other) => other.id === id && other.isAlive);
    if (!target || target === from || !this.canAct(from)) return;
    if (target.evading) this.say(from, `${nameOf(target)} is nowhere to be seen.`);
    else if (from.vitality < PRICES.attack) this.say(from, 'You are out of breath.');
    else {
      from.vitality -= PRICES.attack;
      this.strike(from, target);
    }
  }

  runAway(fighter: Fighter): void {
    if (!this.canAct(fighter) || fighter.cooling) return;
    if (fighter.vitality < PRICES.runaway) this.say(fighter, 'You are too tired to row.');
    else {
      fighter.vitality -= PRICES.runaway;
      fighter.runAway();
      this.changed.add(fighter);
    }
  }

  heal(fighter: Fighter): void {
    if (!this.canAct(fighter)) return;
    if (!fighter.medkits) this.say(fighter, 'You have no med kit left.');
    else if (fighter.health >= FULL) this.say(fighter, 'You are as healthy as you look.');
    else {
      fighter.medkits -= 1;
      fighter.health = Math.min(FULL, fighter.health + REMEDY);
      this.changed.add(fighter);
    }
  }

  refresh(fighter: Fighter): void {
    if (!this.canAct(fighter)) return;
    if (!fighter.boosts) this.say(fighter, 'You have no vitality boost left.');
    else if (fighter.vitality >= FULL) this.say(fighter, 'You are wide awake already.');
    else {
      fighter.boosts -= 1;
      fighter.vitality = Math.min(FULL, fighter.vitality + REMEDY);
    }
  }

  canAct(fighter: Fighter): boolean {
    return fighter.isAlive && !fighter.place && Date.now() >= this.begins;
  }

  /** Gone for good. Who leaves alive has the place that is due by then. */
  leave(fighter: Fighter): void {
    fighter.hasLeft = true;
    if (!fighter.place) this.fall(fighter);
    this.advance();
  }

  say(fighter: Fighter, message: string): void {
    this.tell(fighter, 'gameError', { gameId: this.id, message });
  }

  // --- blows

  private strike(from: Fighter, target: Fighter): void {
    const force = 5 + Math.random() * 8 + strengthOf(from.inUse.weapon);
    const damage = Math.max(2, Math.round(force - strengthOf(target.inUse.armor) / 2));
    // Neighbours mind their things, so that they last as long as they do.
    if (from.isHuman) wear(from.inUse.weapon);
    if (target.isHuman) wear(target.inUse.armor);
    target.health = Math.max(0, target.health - damage);
    this.changed.add(target);
    this.say(from, `You dealt ${damage} damage to ${nameOf(target)}`);
    this.say(target, `${nameOf(from)} dealt ${damage} damage to you`);
    if (target.isHuman) target.rivals.add(from.id);
    if (!target.isAlive) this.reward(from, target);
    if (!target.isAlive && !target.isPinata) this.fall(target);
  }

  private reward(killer: Fighter, { id, isPinata }: Fighter): void {
    const found = Math.random() < 0.8 ? [find()] : [];
    const items = found.filter((item) => killer.take(item));
    const medkits = killer.medkits < MOST && (isPinata || Math.random() < 0.5) ? 1 : 0;
    const lootchests = Math.random() < (isPinata ? 0.5 : 0.2) ? 1 : 0;
    const kill: KillRecord = { id, isPinata, rewards: { items, medkits, lootchests } };
    killer.medkits += medkits;
    killer.chests += lootchests;
    if (isPinata) killer.pinatas += 1;
    else killer.kills.push(kill);
    if (killer.player && killer.isHuman) countActions(killer.player, isPinata ? { pinatas: 1 } : { royaleKills: 1 });
    // Before the diff, which takes the row away.
    this.tell(killer, 'playerKilledResponse', kill);
  }

  private fall(fighter: Fighter): void {
    fighter.place = this.living.length;
    fighter.time = this.seconds;
    if (fighter.place > 1) fighter.health = 0;
    this.changed.add(fighter);
    // Who is out hears that first: what the next place pays isn't theirs.
    this.tell(fighter, 'gameStateDiff', { player: fighter.record(this.id) });
    for (const line of this.lines.keys()) line.emit('targetKilledResponse', this.left);
    if (fighter.player && fighter.isHuman) {
      countActions(fighter.player, { matches: 1, podiums: Number(fighter.place <= 3) });
      if (!fighter.hasLeft) this.tell(fighter, 'gameOverResponse', { gameId: this.id });
    }
    const [last, another] = this.living;
    if (last && !another) this.fall(last);
    if (last) return;
    // Who watches would wait for more.
    for (const other of this.lines.values()) if (other !== fighter) this.say(other, `${nameOf(fighter)} has won.`);
  }

  private tell<E extends keyof MatchEvents>(fighter: Fighter, event: E, ...said: Parameters<MatchEvents[E]>): void {
    for (const [line, listener] of this.lines) if (listener === fighter) line.emit(event, ...said);
  }
}

const nameOf = ({ isPinata, number }: Fighter): string => (isPinata ? 'the pinata' : `Norrik ${number}`);
