// Events between the client and the match server.
import type { Numeric } from '../../views/server-values';

export interface BattleRoyaleItem {
  id: string;
  type: 'weapon' | 'armor';
  name: string;
  image: string;
  /** Attack of weapons, defence of armor. */
  strength: Numeric;
  /** 1 is bronze, 2 silver and 3 gold. */
  quality: 1 | 2 | 3;
  durabilityPercent: Numeric;
}

export interface BattleRoyaleInventory {
  /** The bags, by slot. Equipped items aren't included. */
  weapons: (BattleRoyaleItem | null)[];
  armor: (BattleRoyaleItem | null)[];
  weaponCapacity: Numeric;
  armorCapacity: Numeric;
  currentWeapon: BattleRoyaleItem | null;
  currentArmor: BattleRoyaleItem | null;
  /** Vehicle for running away. `runDuration` is in seconds. */
  currentVehicle: { name: string; image: string; runDuration: Numeric };
  /** State 1 is evading, 2 is the cooldown. `timeRemaining` is in milliseconds. */
  evading: { state: Numeric; timeRemaining: Numeric };
}

export interface BattleRoyalePlayer {
  /** Valid for this match only. */
  id: string;
  gameId?: string;
  /** The player is dead at 0 or less. */
  health: Numeric;
  maxHealth: Numeric;
  /** Spent by attacking and running away. */
  vitality: Numeric;
  maxVitality: Numeric;
  medkitCount: Numeric;
  vitalityBoost: Numeric;
  medKitsPurchased: Numeric;
  medkitPurchaseCap: Numeric;
  /** Maximum number of vitality boosts. */
  vitalityCap: Numeric;
  canPoisonPlayer: boolean;
  lootchestCount: Numeric;
  killedPlayerData: unknown[];
  /** Ids of targets that have attacked the player. */
  rivalList: string[];
  inventory: BattleRoyaleInventory;
}

export interface BattleRoyaleTarget {
  /** Contains no underscore, and may begin with a digit. */
  id: string;
  health: Numeric;
  healthPercent: Numeric;
  isEvading: boolean;
  /** Whether this is a pinata full of loot instead of a player. */
  isPinata: boolean;
}

export interface BattleRoyaleGameState {
  player: BattleRoyalePlayer;
  fightList: PlayerCount & {
    /** In display order. */
    targets: BattleRoyaleTarget[];
    /** Numbers in the targets' names, by id. */
    targetsNumHash: Record<string, Numeric>;
  };
  /** Milliseconds until the match starts. 0 or less means that it is running. */
  startTimeRemaining: Numeric;
}

export interface PlayerCount {
  activePlayers: Numeric;
  totalPlayers: Numeric;
}

/** Changes to the state. They are applied in the order of the keys. */
export interface GameStateDiff {
  player?: BattleRoyalePlayer;
  targets?: (BattleRoyaleTarget | null)[];
  /** Prize pool in favor points. */
  pool?: Numeric;
}

export interface KillRecord {
  id: string;
  isPinata: boolean;
  rewards: { items: unknown[]; medkits: Numeric; lootchests: Numeric };
}

type NoPayload = Record<string, never>;

/** Events from the client. Each payload follows the signed request. */
export interface MatchRequests {
  /** The payload is the signed request again. */
  auth_user: string;
  update_sr: string;
  getGamePlayer: NoPayload;
  /** The payload is the player's id. */
  getGameState: string;
  attackPlayer: { fromId: string; targetId: string };
  runaway: NoPayload;
  useMedkitBoost: NoPayload;
  useVitalityBoost: NoPayload;
  canPlayerBuyMedkit: NoPayload;
  canPlayerBuyVitalityBoost: NoPayload;
  equipItem: { itemId: string };
  initRepairItem: { itemId: string };
  /** Sent when a living player leaves. */
  disconnectSocket: NoPayload;
  /** Sent when a dead player leaves. */
  leave_game: NoPayload;
}

/** Events from the server. */
export interface MatchEvents extends ScreenEvents {
  mounted(): void;
  authUserResponse(): void;
  updateSrResponse(): void;
  getGamePlayerResponse(player: { gameId?: string; id: string }): void;
  gameOverResponse(match: { gameId: string }): void;
  /** The server has confirmed that the player leaves. */
  kill_connection(match: { gameId: string }): void;
}

/** Events from the server that the match screen handles. */
export interface ScreenEvents {
  getGameStateResponse(state: BattleRoyaleGameState): void;
  gameStateDiff(diff: GameStateDiff): void;
  /** The player has killed a target. Arrives before the diff in which it is dead. */
  playerKilledResponse(kill: KillRecord): void;
  /** A player is dead, no matter who killed them. */
  targetKilledResponse(left: PlayerCount): void;
  /** A message for the battle log. Despite the name, it can be good news. */
  gameError(error: { gameId: string; message: string }): void;
  /** The match server has approved the purchase of a med kit. */
  medkitPurchaseInitResponse(): void;
  /** The same for a vitality boost. */
  vitalityPurchaseInitResponse(): void;
  /** The same for the repair of an item. */
  itemLockResponse(id: string): void;
}
