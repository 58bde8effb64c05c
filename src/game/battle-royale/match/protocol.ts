// What the client of a match and its server tell each other, by the names of the events.
import type { Numeric } from '../../views/server-values';

export interface BattleRoyaleItem {
  id: string;
  type: 'weapon' | 'armor';
  name: string;
  image: string;
  /** In attack or in defence. */
  strength: Numeric;
  /** Bronze, silver, gold. */
  quality: 1 | 2 | 3;
  durabilityPercent: Numeric;
}

export interface BattleRoyaleInventory {
  /** The bags, by slot. What is equipped isn't in them. */
  weapons: (BattleRoyaleItem | null)[];
  armor: (BattleRoyaleItem | null)[];
  weaponCapacity: Numeric;
  armorCapacity: Numeric;
  currentWeapon: BattleRoyaleItem | null;
  currentArmor: BattleRoyaleItem | null;
  /** What the player runs away with, for so many seconds. */
  currentVehicle: { name: string; image: string; runDuration: Numeric };
  /** 1 while evading, 2 while cooling down, with the milliseconds that are left of it. */
  evading: { state: Numeric; timeRemaining: Numeric };
}

export interface BattleRoyalePlayer {
  /** Within the match. */
  id: string;
  gameId?: string;
  /** Dead at 0 or less. */
  health: Numeric;
  maxHealth: Numeric;
  /** Spent on attacks and on running away. */
  vitality: Numeric;
  maxVitality: Numeric;
  medkitCount: Numeric;
  vitalityBoost: Numeric;
  medKitsPurchased: Numeric;
  medkitPurchaseCap: Numeric;
  /** The most boosts that may be held. */
  vitalityCap: Numeric;
  canPoisonPlayer: boolean;
  lootchestCount: Numeric;
  killedPlayerData: unknown[];
  /** Ids of targets. */
  rivalList: string[];
  inventory: BattleRoyaleInventory;
}

export interface BattleRoyaleTarget {
  /** Without an underscore. It may begin with a digit. */
  id: string;
  health: Numeric;
  healthPercent: Numeric;
  isEvading: boolean;
  /** Full of loot, and nobody. */
  isPinata: boolean;
}

export interface BattleRoyaleGameState {
  player: BattleRoyalePlayer;
  fightList: StillThere & {
    /** In the order in which they are shown. */
    targets: BattleRoyaleTarget[];
    /** The number in each one's name. */
    targetsNumHash: Record<string, Numeric>;
  };
  /** Milliseconds. The match runs at 0 or less. */
  startTimeRemaining: Numeric;
}

export interface StillThere {
  activePlayers: Numeric;
  totalPlayers: Numeric;
}

/** To be applied in the order of its keys. */
export interface GameStateDiff {
  player?: BattleRoyalePlayer;
  targets?: (BattleRoyaleTarget | null)[];
  /** Favor points that the match pays. */
  pool?: Numeric;
}

export interface KillRecord {
  id: string;
  isPinata: boolean;
  rewards: { items: unknown[]; medkits: Numeric; lootchests: Numeric };
}

type Nothing = Record<string, never>;

/** What the client says, each after its signed request. */
export interface MatchRequests {
  /** The signed request once more. */
  auth_user: string;
  update_sr: string;
  getGamePlayer: Nothing;
  /** The player's bare id. */
  getGameState: string;
  attackPlayer: { fromId: string; targetId: string };
  runaway: Nothing;
  useMedkitBoost: Nothing;
  useVitalityBoost: Nothing;
  canPlayerBuyMedkit: Nothing;
  canPlayerBuyVitalityBoost: Nothing;
  equipItem: { itemId: string };
  initRepairItem: { itemId: string };
  /** The living leave with this, the dead with the other. */
  disconnectSocket: Nothing;
  leave_game: Nothing;
}

/** What the server says. */
export interface MatchEvents {
  mounted(): void;
  authUserResponse(): void;
  updateSrResponse(): void;
  getGamePlayerResponse(player: { gameId?: string; id: string }): void;
  getGameStateResponse(state: BattleRoyaleGameState): void;
  gameStateDiff(diff: GameStateDiff): void;
  /** The player's own doing. Comes before the diff that has the target dead. */
  playerKilledResponse(kill: KillRecord): void;
  /** Somebody is out, whoever did it. */
  targetKilledResponse(left: StillThere): void;
  /** Whatever is to be read in the log, good news too. */
  gameError(error: { gameId: string; message: string }): void;
  /** The player may buy one now. */
  medkitPurchaseInitResponse(): void;
  vitalityPurchaseInitResponse(): void;
  /** The item may be repaired. */
  itemLockResponse(id: string): void;
  gameOverResponse(match: { gameId: string }): void;
  /** The player may leave. */
  kill_connection(match: { gameId: string }): void;
}
