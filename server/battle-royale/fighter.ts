import type {
  BattleRoyaleItem,
  BattleRoyalePlayer,
  BattleRoyaleTarget,
  KillRecord,
} from '../../src/game/battle-royale/match/protocol';
import { PICTURES } from '../hosts/addresses';
import type { Player } from '../world/player';
import { gear, type Kind } from './gear';

/** Of health, and of vitality. */
export const FULL = 100;
/** Med kits that may be bought, and boosts that may be held. */
export const MOST = 3;
/** Items that a bag holds, beside the one in use. */
const BAG = 2;
const PINATA = 60;

/** Seconds. */
const EVADING = 10;
const COOLING = 30;

/** Somebody on the island, or something full of loot. */
export class Fighter {
  health: number;
  vitality = FULL;
  medkits = 1;
  boosts = 1;
  medkitsBought = 0;
  chests = 0;
  kills: KillRecord[] = [];
  pinatas = 0;
  readonly rivals = new Set<string>();
  readonly inUse: Record<Kind, BattleRoyaleItem | null>;
  readonly bags: Record<Kind, BattleRoyaleItem[]> = { weapon: [], armor: [] };
  /** Seconds for which nobody finds them, and then until they may run again. */
  evading = 0;
  cooling = 0;
  /** Seconds until a neighbour strikes again. */
  rest = 0;
  /** 0 until they are out. */
  place = 0;
  /** Seconds that they lived. */
  time = 0;
  /** Won't come back to the match. */
  hasLeft = false;

  constructor(
    /** Begins with a digit, as the server's do now and then. */
    readonly id: string,
    readonly number: number,
    /** Nobody is in a pinata. */
    readonly player?: Player,
  ) {
    this.health = player ? FULL : PINATA;
    this.inUse = { weapon: gear('weapon', 'axe'), armor: gear('armor', 'boots') };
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

  /** False when there is no room for it. */
  take(item: BattleRoyaleItem): boolean {
    const bag = this.bags[item.type];
    const fits = bag.length < BAG;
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
    this.evading = EVADING;
    this.cooling = COOLING;
  }

  target(): BattleRoyaleTarget {
    return {
      id: this.id,
      health: this.health,
      healthPercent: Math.ceil((100 * this.health) / (this.isPinata ? PINATA : FULL)),
      isEvading: this.evading > 0,
      isPinata: this.isPinata,
    };
  }

  record(gameId: string): BattleRoyalePlayer {
    const { evading, cooling, inUse, bags } = this;
    return {
      id: this.id,
      gameId,
      health: this.health,
      maxHealth: FULL,
      vitality: this.vitality,
      maxVitality: FULL,
      medkitCount: this.medkits,
      vitalityBoost: this.boosts,
      medKitsPurchased: this.medkitsBought,
      medkitPurchaseCap: MOST,
      vitalityCap: MOST,
      canPoisonPlayer: false,
      lootchestCount: this.chests,
      killedPlayerData: this.kills,
      rivalList: [...this.rivals],
      inventory: {
        weapons: bags.weapon,
        armor: bags.armor,
        weaponCapacity: BAG,
        armorCapacity: BAG,
        currentWeapon: inUse.weapon,
        currentArmor: inUse.armor,
        currentVehicle: {
          name: "Somebody's Rowing Boat",
          image: `${PICTURES}vehicles/paddles.png`,
          runDuration: EVADING,
        },
        evading: {
          state: evading > 0 ? 1 : cooling > 0 ? 2 : 0,
          timeRemaining: 1000 * (evading || cooling),
        },
      },
    };
  }
}
