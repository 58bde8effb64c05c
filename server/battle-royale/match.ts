import type { Socket } from 'socket.io';
import type {
  BattleRoyaleGameState,
  KillRecord,
  MatchEvents,
  MatchRequests,
  PlayerCount,
} from '../../src/game/battle-royale/match/protocol';
import { countActions } from '../world/actions';
import { pickRandom } from '../world/luck';
import type { Player } from '../world/player';
import { Fighter, MAX_POINTS, MAX_SUPPLIES } from './fighter';
import { createRandomItem, strengthOf, wearOut } from './gear';

type IncomingEvents = { [E in keyof MatchRequests]: (sr: unknown, payload: unknown) => void };
export type MatchConnection = Socket<IncomingEvents, MatchEvents>;

/** Vitality that these actions cost. */
export const PRICES = { attack: 10, runaway: 20 };
/** Seconds between two pinatas. */
const PINATA_INTERVAL = 30;
/** Health that a med kit restores, and vitality that a boost restores. */
const SUPPLY_POINTS = 40;
/** After this many seconds neighbours attack more and more often, so that the match ends. */
const FINALE_SECONDS = 120;

/**
 * A match. It has no timer of its own: each look at it calculates what has happened since. Open connections look every
 * second.
 */
export class Match {
  readonly fighters: Fighter[];
  readonly pinatas: Fighter[] = [];
  readonly connections = new Map<MatchConnection, Fighter>();
  private readonly changed = new Set<Fighter>();
  /** Seconds of the match that have been calculated. */
  private seconds = 0;

  constructor(
    readonly id: string,
    players: Player[],
    /** Time of the first attack, in milliseconds since 1970. */
    public startsAt: number,
    /** Favor Points in the prize pool. */
    readonly pool = 0,
  ) {
    this.fighters = players.map((player, i) => new Fighter(`${i + 1}n${id}`, i + 1, player));
    for (const fighter of this.fighters) fighter.secondsToAttack = this.randomPause();
  }

  get living(): Fighter[] {
    return this.fighters.filter(({ place }) => place === 0);
  }

  get isOver(): boolean {
    return this.living.length === 0;
  }

  get remaining(): PlayerCount {
    const standing = this.fighters.filter(({ isAlive }) => isAlive);
    return { activePlayers: standing.length, totalPlayers: this.fighters.length };
  }

  stateFor(player: Fighter): BattleRoyaleGameState {
    const others = [...this.fighters, ...this.pinatas].filter((other) => other !== player && other.isAlive);
    return {
      player: player.record(this.id),
      fightList: {
        ...this.remaining,
        targets: others.map((other) => other.target()),
        targetsNumHash: Object.fromEntries(others.map(({ id, number }) => [id, number])),
      },
      startTimeRemaining: this.startsAt - Date.now(),
    };
  }

  advance(): void {
    const isWatched = () => this.connections.size > 0 || this.living.some(({ isHuman }) => isHuman);
    const isDue = () => this.startsAt + (this.seconds + 1) * 1000 <= Date.now() || !isWatched();
    while (!this.isOver && isDue()) this.tick();
    // The client treats the first change as the start of the match, so send none before it.
    if (this.startsAt <= Date.now()) this.emitChanges();
  }

  emitChanges(): void {
    const targets = [...this.changed].map((fighter) => fighter.target());
    this.changed.clear();
    for (const [connection, fighter] of this.connections) {
      const others = targets.filter(({ id }) => id !== fighter.id);
      const pool = this.pool ? { pool: this.pool } : {};
      connection.emit('gameStateDiff', { player: fighter.record(this.id), targets: others, ...pool });
    }
  }

  private tick(): void {
    this.seconds += 1;
    for (const fighter of this.living) {
      fighter.vitality = Math.min(MAX_POINTS, fighter.vitality + 1);
      if (fighter.evading > 0) {
        fighter.evading -= 1;
        this.changed.add(fighter);
      } else if (fighter.cooldown > 0) fighter.cooldown -= 1;
      if (!fighter.isHuman) this.act(fighter);
    }
    if (this.seconds % PINATA_INTERVAL === 0 && !this.isOver) {
      const pinata = new Fighter(`${this.seconds}p${this.id}`, 0);
      this.pinatas.push(pinata);
      this.changed.add(pinata);
    }
  }

  // --- neighbours

  private act(neighbour: Fighter): void {
    neighbour.secondsToAttack -= 1;
    if (neighbour.secondsToAttack > 0 || !neighbour.isAlive) return;
    neighbour.secondsToAttack = this.randomPause();
    const prey = this.living.filter((other) => other !== neighbour && !other.evading);
    // Prefer the weaker of two random targets. Otherwise all players would be knocked out at the very end.
    const [target] = [pickRandom(prey), pickRandom(prey)].sort(
      (one, other) => (one?.health ?? 0) - (other?.health ?? 0),
    );
    if (neighbour.health < MAX_POINTS / 3 && !neighbour.cooldown && Math.random() < 0.2) neighbour.runAway();
    else if (target) this.strike(neighbour, target);
    this.changed.add(neighbour);
  }

  private randomPause(): number {
    const haste = 1 + Math.max(0, this.seconds - FINALE_SECONDS) / 20;
    return Math.max(1, Math.round((8 + Math.random() * 14) / haste));
  }

  // --- players

  attack(from: Fighter, id: string): void {
    const target = [...this.living, ...this.pinatas].find((other) => other.id === id && other.isAlive);
    if (!target || target === from || !this.canAct(from)) return;
    if (target.evading) this.showMessage(from, `${nameOf(target)} is hiding.`);
    else if (from.vitality < PRICES.attack) this.showMessage(from, "You're too tired to attack. Use the blue flask!");
    else {
      from.vitality -= PRICES.attack;
      this.strike(from, target);
    }
  }

  runAway(fighter: Fighter): void {
    if (!this.canAct(fighter) || fighter.cooldown) return;
    if (fighter.vitality < PRICES.runaway)
      this.showMessage(fighter, "You're too tired to run away. Use the blue flask!");
    else {
      fighter.vitality -= PRICES.runaway;
      fighter.runAway();
      this.changed.add(fighter);
    }
  }

  heal(fighter: Fighter): void {
    if (!this.canAct(fighter)) return;
    if (!fighter.medkits) this.showMessage(fighter, 'You have no med kits left.');
    else if (fighter.health >= MAX_POINTS) this.showMessage(fighter, "You're already at full health.");
    else {
      fighter.medkits -= 1;
      fighter.health = Math.min(MAX_POINTS, fighter.health + SUPPLY_POINTS);
      this.changed.add(fighter);
    }
  }

  restoreVitality(fighter: Fighter): void {
    if (!this.canAct(fighter)) return;
    if (!fighter.boosts) this.showMessage(fighter, 'You have no vitality boosts left.');
    else if (fighter.vitality >= MAX_POINTS) this.showMessage(fighter, 'Your vitality is already full.');
    else {
      fighter.boosts -= 1;
      fighter.vitality = Math.min(MAX_POINTS, fighter.vitality + SUPPLY_POINTS);
    }
  }

  canAct(fighter: Fighter): boolean {
    return fighter.isAlive && !fighter.place && Date.now() >= this.startsAt;
  }

  /** Removes a player from the match. A player who is still alive gets the current place. */
  leave(fighter: Fighter): void {
    fighter.hasLeft = true;
    if (!fighter.place) this.finish(fighter);
    this.advance();
  }

  showMessage(fighter: Fighter, message: string): void {
    this.emitTo(fighter, 'gameError', { gameId: this.id, message });
  }

  // --- attacks and results

  private strike(from: Fighter, target: Fighter): void {
    const force = 5 + Math.random() * 8 + strengthOf(from.inUse.weapon);
    const damage = Math.max(2, Math.round(force - strengthOf(target.inUse.armor) / 2));
    // Only the items of real players wear out.
    if (from.isHuman) wearOut(from.inUse.weapon);
    if (target.isHuman) wearOut(target.inUse.armor);
    target.health = Math.max(0, target.health - damage);
    this.changed.add(target);
    this.showMessage(from, `You dealt ${damage} damage to ${nameOf(target)}`);
    this.showMessage(target, `${nameOf(from)} dealt ${damage} damage to you`);
    if (target.isHuman) target.rivals.add(from.id);
    if (!target.isAlive) this.reward(from, target);
    if (!target.isAlive && !target.isPinata) this.finish(target);
  }

  private reward(killer: Fighter, { id, isPinata }: Fighter): void {
    const found = Math.random() < 0.8 ? [createRandomItem()] : [];
    const items = found.filter((item) => killer.take(item));
    const medkits = killer.medkits < MAX_SUPPLIES && (isPinata || Math.random() < 0.5) ? 1 : 0;
    const lootchests = Math.random() < (isPinata ? 0.5 : 0.2) ? 1 : 0;
    const kill: KillRecord = { id, isPinata, rewards: { items, medkits, lootchests } };
    killer.medkits += medkits;
    killer.chests += lootchests;
    if (isPinata) killer.pinatas += 1;
    else killer.kills.push(kill);
    if (killer.player && killer.isHuman) countActions(killer.player, isPinata ? { pinatas: 1 } : { royaleKills: 1 });
    // Send this before the next change, which removes the target's row.
    this.emitTo(killer, 'playerKilledResponse', kill);
  }

  private finish(fighter: Fighter): void {
    fighter.place = this.living.length;
    fighter.survivedSeconds = this.seconds;
    if (fighter.place > 1) fighter.health = 0;
    this.changed.add(fighter);
    // Send the knockout before the new number of players: the client shows the reward for this number, and stops
    // updating it after the knockout.
    this.emitTo(fighter, 'gameStateDiff', { player: fighter.record(this.id) });
    for (const connection of this.connections.keys()) connection.emit('targetKilledResponse', this.remaining);
    if (fighter.player && fighter.isHuman) {
      countActions(fighter.player, { matches: 1, podiums: Number(fighter.place <= 3) });
      if (!fighter.hasLeft) this.emitTo(fighter, 'gameOverResponse', { gameId: this.id });
    }
    const [last, another] = this.living;
    if (last && !another) this.finish(last);
    if (last) return;
    // Players who are still watching learn that the match is over.
    for (const other of this.connections.values())
      if (other !== fighter) this.showMessage(other, `${nameOf(fighter)} has won.`);
  }

  private emitTo<E extends keyof MatchEvents>(fighter: Fighter, event: E, ...said: Parameters<MatchEvents[E]>): void {
    for (const [connection, listener] of this.connections) if (listener === fighter) connection.emit(event, ...said);
  }
}

const nameOf = ({ isPinata, number }: Fighter): string => (isPinata ? 'the pinata' : `Norrik ${number}`);
