import type {
  BattleRoyaleItem,
  BattleRoyalePlayer,
  BattleRoyaleTarget,
  KillRecord,
} from '../../src/game/battle-royale/match/protocol';
import { PICTURES } from '../hosts/addresses';
import type { Player } from '../world/player';
import { createItem, type Kind } from './gear';

/** Maximum of health and of vitality. */
export const MAX_POINTS = 100;
/** Limit for med kits bought in a match, and for med kits and vitality boosts carried. */
export const MAX_SUPPLIES = 3;
/** Spare weapons, and spare pieces of armor, that a player can carry. */
const BAG_SIZE = 2;
const PINATA_HEALTH = 60;

/** Seconds during which a player who ran away can't be found, and then until they can run again. */
const EVADE_SECONDS = 10;
const COOLDOWN_SECONDS = 30;

/** A player or a pinata in a match. */
export class Fighter {
  health: number;
  vitality = MAX_POINTS;
  medkits = 1;
  boosts = 1;
  medkitsBought = 0;
  chests = 0;
  kills: KillRecord[] = [];
  pinatas = 0;
  readonly rivals = new Set<string>();
  readonly inUse: Record<Kind, BattleRoyaleItem | null>;
  readonly bags: Record<Kind, BattleRoyaleItem[]> = { weapon: [], armor: [] };
  /** Seconds left of running away, and seconds until the player can run again. */
  evading = 0;
  cooldown = 0;
  /** Seconds until a neighbour attacks again. */
  secondsToAttack = 0;
  /** Final place. 0 while the player is still in the match. */
  place = 0;
  /** Seconds that the player survived. */
  survivedSeconds = 0;
  /** Whether the player has left the match for good. */
  hasLeft = false;

  constructor(
    /** Begins with a digit, as some ids of the live server do. The client has to cope with that. */
    readonly id: string,
    readonly number: number,
    /** Undefined for a pinata. */
    readonly player?: Player,
  ) {
    this.health = player ? MAX_POINTS : PINATA_HEALTH;
    this.inUse = { weapon: createItem('weapon', 'axe'), armor: createItem('armor', 'boots') };
  }

  get isPinata(): boolean {
    return !this.player;
  }

  get isHuman(): boolean {
    return Boolean(this.player && !this.player.isNeighbour);
  }

  get isAlive(): boolean {
    return this.health > 0;
  }

  get all(): BattleRoyaleItem[] {
    return [...Object.values(this.inUse), ...Object.values(this.bags).flat()].filter((item) => item !== null);
  }

  /** Puts an item into the bag. Returns false if the bag is full. */
  take(item: BattleRoyaleItem): boolean {
    const bag = this.bags[item.type];
    const fits = bag.length < BAG_SIZE;
    if (fits) bag.push(item);
    return fits;
  }

  equip(id: string): void {
    for (const kind of ['weapon', 'armor'] as const) {
      const slot = this.bags[kind].findIndex((item) => item.id === id);
      const item = this.bags[kind][slot];
      if (!item) continue;
      const last = this.inUse[kind];
      this.bags[kind].splice(slot, 1, ...(last ? [last] : []));
      this.inUse[kind] = item;
    }
  }

  runAway(): void {
    this.evading = EVADE_SECONDS;
    this.cooldown = COOLDOWN_SECONDS;
  }

  target(): BattleRoyaleTarget {
    return {
      id: this.id,
      health: this.health,
      healthPercent: Math.ceil((100 * this.health) / (this.isPinata ? PINATA_HEALTH : MAX_POINTS)),
      isEvading: this.evading > 0,
      isPinata: this.isPinata,
    };
  }

  record(gameId: string): BattleRoyalePlayer {
    const { evading, cooldown, inUse, bags } = this;
    return {
      id: this.id,
      gameId,
      health: this.health,
      maxHealth: MAX_POINTS,
      vitality: this.vitality,
      maxVitality: MAX_POINTS,
      medkitCount: this.medkits,
      vitalityBoost: this.boosts,
      medKitsPurchased: this.medkitsBought,
      medkitPurchaseCap: MAX_SUPPLIES,
      vitalityCap: MAX_SUPPLIES,
      canPoisonPlayer: false,
      lootchestCount: this.chests,
      killedPlayerData: this.kills,
      rivalList: [...this.rivals],
      inventory: {
        weapons: bags.weapon,
        armor: bags.armor,
        weaponCapacity: BAG_SIZE,
        armorCapacity: BAG_SIZE,
        currentWeapon: inUse.weapon,
        currentArmor: inUse.armor,
        currentVehicle: {
          name: "Somebody's Rowing Boat",
          image: `${PICTURES}vehicles/paddles.png`,
          runDuration: EVADE_SECONDS,
        },
        evading: {
          state: evading > 0 ? 1 : cooldown > 0 ? 2 : 0,
          timeRemaining: 1000 * (evading || cooldown),
        },
      },
    };
  }
}
