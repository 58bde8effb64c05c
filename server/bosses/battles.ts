import type { Tier } from '../../src/game/bosses/record';
import type { World } from '../world';
import { DAY, HOUR, now } from '../world/clock';
import type { Guild } from '../world/guilds';
import type { ItemId } from '../world/items';
import type { Player } from '../world/player';
import type { Boss } from './bosses';
import { raidEvents } from './raid-events';

/** A lost battle can be looked at for so long. Then the boss can be found anew. */
const REST = HOUR;
/** Rewards wait for so long. */
const MEMORY = 7 * DAY;
export const PARTY_HEALTH = 10_000;

export interface Battle {
  id: number;
  world: World;
  boss: Boss;
  /** Nobody owns a world boss, nor a guild's. */
  owner?: Player;
  /** Whose members fight it together. */
  guild?: Guild;
  /** It was called for help, so all its members may join. */
  helpers?: Guild;
  /** Seconds since 1970, as all moments here. */
  since: number;
  ends: number;
  /** What the boss has left. */
  health: number;
  killed?: number;
  /** In the order in which they joined. */
  fighters: Map<Player, Fighter>;
  /** Everybody may join. */
  isPublic: boolean;
  /** The most damage that one helper may do, if the owner has set it. */
  helperLimit?: number;
  /** The owner has asked for help. */
  called: boolean;
  /** The latest first. */
  feed: Message[];
  /** Who fights a raid boss shares one health. */
  party?: Party;
}

export interface Party {
  health: number;
  /** The code that lets in players of each tier of levels. */
  invites: Record<Tier, string>;
}

export interface Message {
  from: Player;
  text: string;
  at: number;
}
/** Older ones are forgotten. */
const MESSAGES = 40;

/** What somebody has done in a battle, and got for it. */
export interface Fighter {
  damage: number;
  healed: number;
  /** Health lost. */
  taken: number;
  /** Attacks and heals. */
  actions: number;
  coins: number;
  xp: number;
  /** When they did anything. */
  last: number;
  /** What the dead boss has paid. */
  reward?: Gain;
  /** The player has let others share in it. */
  shared?: boolean;
}

export interface Gain {
  cash: number;
  xp: number;
  found?: ItemId;
}

/** The client names a battle by its boss, this id and its start. */
export const hostId = ({ owner, guild }: Battle): number => owner?.id ?? guild?.id ?? 0;

export const isOpen = ({ killed, ends }: Battle): boolean => !killed && ends > now();

/** Whoever has joined once stays. */
export function join({ fighters }: Battle, player: Player): Fighter {
  const newcomer: Fighter = { damage: 0, healed: 0, taken: 0, actions: 0, coins: 0, xp: 0, last: 0 };
  const fighter = fighters.get(player) ?? newcomer;
  fighters.set(player, fighter);
  return fighter;
}

/** What the owner leaves to this helper. */
export const leftFor = ({ owner, helperLimit = Number.POSITIVE_INFINITY, fighters }: Battle, player: Player): number =>
  player === owner ? Number.POSITIVE_INFINITY : helperLimit - (fighters.get(player)?.damage ?? 0);

/** Takes the boss so much health, or what it has left. */
export function strike(battle: Battle, player: Player, force: number, at = now()): number {
  const points = Math.min(battle.health, leftFor(battle, player), Math.max(1, Math.round(force)));
  battle.health -= points;
  act(battle, player, 'attack', points, at).damage += points;
  write(battle, player, battle.health ? `hit it for ${inWords(points)}.` : 'struck the last blow!', at);
  if (!battle.health) die(battle, at);
  return points;
}

/** Gives the party so much of its health back, or what it lacks. */
export function mend(battle: Battle, party: Party, player: Player, force: number, at = now()): number {
  const points = Math.min(PARTY_HEALTH - party.health, Math.round(force));
  party.health += points;
  act(battle, player, 'heal', points, at).healed += points;
  write(battle, player, `healed the party by ${inWords(points)}.`, at);
  return points;
}

export function write({ feed }: Battle, from: Player, text: string, at = now()): void {
  feed.unshift({ from, text, at });
  feed.splice(MESSAGES);
}

const inWords = (points: number): string => points.toLocaleString('en');

function act(battle: Battle, player: Player, kind: 'attack' | 'heal', points: number, at: number): Fighter {
  const fighter = join(battle, player);
  fighter.actions += 1;
  fighter.last = at;
  raidEvents.hear(player, { kind, battle, points });
  return fighter;
}

function die(battle: Battle, at: number): void {
  battle.killed = at;
  for (const [helper, { actions, damage }] of battle.fighters) {
    if (actions) raidEvents.hear(helper, { kind: 'kill', battle, points: damage });
  }
}

export function awaitsReward({ killed, fighters }: Battle, player: Player): boolean {
  const fighter = fighters.get(player);
  return Boolean(killed && fighter?.actions && !fighter.reward);
}

export const isForgotten = ({ ends }: Battle): boolean => ends + MEMORY <= now();

/** Nothing is left to do or to see there. A killed boss is back when its time would have been up. */
export const isPast = (battle: Battle, player: Player): boolean =>
  isForgotten(battle) || (battle.ends + (battle.killed ? 0 : REST) <= now() && !awaitsReward(battle, player));
