import type { Tier } from '../../src/game/bosses/record';
import type { World } from '../world';
import { DAY, HOUR, now } from '../world/clock';
import type { Guild } from '../world/guilds';
import type { ItemId } from '../world/items';
import type { Player } from '../world/player';
import type { Boss } from './bosses';
import { raidEvents } from './raid-events';

/** Seconds after a lost battle until its boss can be fought again. */
const RESTART_DELAY = HOUR;
/** Seconds that a reward can be collected after the end of a battle. */
const REWARD_LIFETIME = 7 * DAY;
export const PARTY_HEALTH = 10_000;

export interface Battle {
  id: number;
  world: World;
  boss: Boss;
  /** World bosses and guild bosses have no owner. */
  owner?: Player;
  /** For a guild boss: the guild whose members fight it. */
  guild?: Guild;
  /** Guild that the owner has called for help. All its members may join. */
  helpers?: Guild;
  /** When the battle began. All times here are seconds since 1970. */
  since: number;
  ends: number;
  /** Health that the boss has left. */
  health: number;
  killedAt?: number;
  /** Everybody who has joined, in that order. */
  fighters: Map<Player, Fighter>;
  /** Whether players without an invite may join. */
  isPublic: boolean;
  /** Most damage that one helper may do, if the owner has set a limit. */
  helperLimit?: number;
  /** The owner has asked for help. */
  hasCalledAllies: boolean;
  /** Latest entry first. */
  feed: Message[];
  /** For a raid: the health that all its fighters share, and their invite codes. */
  party?: Party;
}

export interface Party {
  health: number;
  /** Invite code for each tier of player levels. */
  invites: Record<Tier, string>;
}

export interface Message {
  from: Player;
  text: string;
  at: number;
}
const MAX_FEED_ENTRIES = 40;

/** What a player has done in a battle and earned from it. */
export interface Fighter {
  damage: number;
  healed: number;
  /** Health that the boss has taken from the player. */
  taken: number;
  /** Number of attacks and heals. */
  actions: number;
  coins: number;
  xp: number;
  /** Time of the latest action. */
  last: number;
  /** The collected reward for the kill. */
  reward?: Gain;
  /** Whether the player has shared the reward with their allies. */
  shared?: boolean;
}

export interface Gain {
  cash: number;
  xp: number;
  found?: ItemId;
}

/** The client identifies a battle by its boss, this id and its start. */
export const hostId = ({ owner, guild }: Battle): number => owner?.id ?? guild?.id ?? 0;

export const isOpen = ({ killedAt, ends }: Battle): boolean => !killedAt && ends > now();

/** Adds the player to the battle, unless they have joined already. */
export function joinBattle({ fighters }: Battle, player: Player): Fighter {
  const newcomer: Fighter = { damage: 0, healed: 0, taken: 0, actions: 0, coins: 0, xp: 0, last: 0 };
  const fighter = fighters.get(player) ?? newcomer;
  fighters.set(player, fighter);
  return fighter;
}

/** Returns how much damage the player may still do, since owners can limit their helpers. */
export const damageLeftFor = (
  { owner, helperLimit = Number.POSITIVE_INFINITY, fighters }: Battle,
  player: Player,
): number => (player === owner ? Number.POSITIVE_INFINITY : helperLimit - (fighters.get(player)?.damage ?? 0));

/** Damages the boss by `force`, within its health and the player's limit. Returns the damage done. */
export function damageBoss(battle: Battle, player: Player, force: number, at = now()): number {
  const points = Math.min(battle.health, damageLeftFor(battle, player), Math.max(1, Math.round(force)));
  battle.health -= points;
  countAction(battle, player, 'attack', points, at).damage += points;
  addToFeed(battle, player, battle.health ? `hit it for ${formatPoints(points)}.` : 'struck the last blow!', at);
  if (!battle.health) killBoss(battle, at);
  return points;
}

/** Heals the party by `force`, up to its full health. Returns the health gained. */
export function healParty(battle: Battle, party: Party, player: Player, force: number, at = now()): number {
  const points = Math.min(PARTY_HEALTH - party.health, Math.round(force));
  party.health += points;
  countAction(battle, player, 'heal', points, at).healed += points;
  addToFeed(battle, player, `healed the party by ${formatPoints(points)}.`, at);
  return points;
}

export function addToFeed({ feed }: Battle, from: Player, text: string, at = now()): void {
  feed.unshift({ from, text, at });
  feed.splice(MAX_FEED_ENTRIES);
}

const formatPoints = (points: number): string => points.toLocaleString('en');

function countAction(battle: Battle, player: Player, kind: 'attack' | 'heal', points: number, at: number): Fighter {
  const fighter = joinBattle(battle, player);
  fighter.actions += 1;
  fighter.last = at;
  raidEvents.onAction(player, { kind, battle, points });
  return fighter;
}

function killBoss(battle: Battle, at: number): void {
  battle.killedAt = at;
  for (const [helper, { actions, damage }] of battle.fighters) {
    if (actions) raidEvents.onAction(helper, { kind: 'kill', battle, points: damage });
  }
}

export function canCollect({ killedAt, fighters }: Battle, player: Player): boolean {
  const fighter = fighters.get(player);
  return Boolean(killedAt && fighter?.actions && !fighter.reward);
}

export const isExpired = ({ ends }: Battle): boolean => ends + REWARD_LIFETIME <= now();

/** Whether the battle can leave the player's lists. A killed boss returns once the battle's original time is over. */
export const isFinished = (battle: Battle, player: Player): boolean =>
  isExpired(battle) || (battle.ends + (battle.killedAt ? 0 : RESTART_DELAY) <= now() && !canCollect(battle, player));
