import { PICTURES } from '../hosts/addresses';
import { thisWeek } from '../world/clock';
import type { ItemId } from '../world/items';

export interface Boss {
  id: number;
  kind: 'coop' | 'world' | 'raid';
  name: string;
  /** File name of its picture, without the ending. */
  picture: string;
  level: number;
  health: number;
  /** Hours that players have to kill it. */
  hours: number;
  /** Usual reward for a kill. The epic one is rarer. */
  common: ItemId;
  epic: ItemId;
  /** Weapon that does extra damage to it. */
  weakness: ItemId;
}

const bosses = (kind: Boss['kind'], first: number, table: Omit<Boss, 'kind' | 'id'>[]): Boss[] =>
  table.map((boss, index) => ({ ...boss, kind, id: first + index }));

/** One boss for each location, in the order of the locations. */
export const LOCATION_BOSSES = bosses('coop', 11, [
  {
    name: 'The One That Got Away',
    picture: 'sea_serpent',
    level: 1,
    health: 120,
    hours: 6,
    common: 'tooth',
    epic: 'scale',
    weakness: 'net',
  },
  {
    name: 'The Third Grey Wolf',
    picture: 'wolf_head',
    level: 2,
    health: 360,
    hours: 8,
    common: 'cloak',
    epic: 'paw',
    weakness: 'shield',
  },
  {
    name: 'Troll, Freshly Robbed',
    picture: 'troll',
    level: 4,
    health: 900,
    hours: 12,
    common: 'flail',
    epic: 'purse',
    weakness: 'lantern',
  },
  {
    name: 'The Avalanche',
    picture: 'ice_golem',
    level: 7,
    health: 2400,
    hours: 18,
    common: 'bracers',
    epic: 'snowball',
    weakness: 'horn',
  },
  {
    name: 'Eight Arms, No Manners',
    picture: 'giant_squid',
    level: 11,
    health: 5600,
    hours: 24,
    common: 'drum',
    epic: 'arm',
    weakness: 'axe',
  },
  {
    name: 'The One Who Holds the Door',
    picture: 'horned_reptile',
    level: 15,
    health: 12_000,
    hours: 24,
    common: 'ring',
    epic: 'doorknob',
    weakness: 'boots',
  },
]);

/** All players fight it together. */
export const [WORLD_BOSS] = bosses('world', 21, [
  {
    name: 'Winter, in Person',
    picture: 'golem_head',
    level: 20,
    health: 250_000,
    hours: 24,
    common: 'boots',
    epic: 'icicle',
    weakness: 'lantern',
  },
]) as [Boss];

/** Each week the next of these is open for raids. */
export const RAID_BOSSES = bosses('raid', 31, [
  {
    name: 'Old Smoke Under the Hill',
    picture: 'spiked_dragon_head',
    level: 40,
    health: 500_000,
    hours: 48,
    common: 'tooth',
    epic: 'spark',
    weakness: 'spear',
  },
  {
    name: 'The Hill That Stood Up',
    picture: 'rock_golem',
    level: 35,
    health: 420_000,
    hours: 48,
    common: 'rune',
    epic: 'spark',
    weakness: 'axe',
  },
  {
    name: 'What the Tide Owes',
    picture: 'sea_dragon',
    level: 38,
    health: 460_000,
    hours: 48,
    common: 'amber',
    epic: 'spark',
    weakness: 'rope',
  },
  {
    name: 'The Tax on Sheep',
    picture: 'wyvern',
    level: 45,
    health: 560_000,
    hours: 48,
    common: 'feather',
    epic: 'spark',
    weakness: 'bow',
  },
]);

export const raidOfWeek = (): Boss => RAID_BOSSES[thisWeek() % RAID_BOSSES.length] as Boss;

export const bossWith = (id: string): Boss | undefined =>
  [...LOCATION_BOSSES, WORLD_BOSS, ...RAID_BOSSES].find((boss) => boss.id === Number(id));

/** Returns the URL of a boss's picture, alive or dead. */
export const pictureOf = ({ picture }: Boss, isDead = false): string =>
  `${PICTURES}bosses/${isDead ? 'dead_' : ''}${picture}.png`;

export const attackOf = ({ level }: Boss): number => 10 + level * 20;
export const defenceOf = ({ level }: Boss): number => 5 + level * 15;

/** Attack that a weapon adds if it is the boss's weakness. */
export const weaknessBonus = ({ level }: Boss): number => 4 + level;

/** Coins and experience for everybody who has helped to kill the boss. */
export const coinsOf = ({ level }: Boss): number => 400 + level * 900;
export const xpOf = ({ level }: Boss): number => 6 + level * 8;
