import { PICTURES } from '../hosts/addresses';
import { thisWeek } from '../world/clock';
import type { ItemId } from '../world/items';

export interface Boss {
  id: number;
  kind: 'coop' | 'world' | 'raid';
  name: string;
  /** The words of its picture's file name. */
  picture: string;
  level: number;
  health: number;
  /** What there is to kill it. */
  hours: number;
  /** What it leaves behind, mostly and now and then. */
  common: ItemId;
  epic: ItemId;
  /** Does more to it than to others. */
  fears: ItemId;
}

const bosses = (kind: Boss['kind'], first: number, table: Omit<Boss, 'kind' | 'id'>[]): Boss[] =>
  table.map((boss, index) => ({ ...boss, kind, id: first + index }));

/** One for each location, in their order. */
export const LOCAL = bosses('coop', 11, [
  {
    name: 'The One That Got Away',
    picture: 'sea_serpent',
    level: 1,
    health: 120,
    hours: 6,
    common: 'tooth',
    epic: 'scale',
    fears: 'net',
  },
  {
    name: 'The Third Grey Wolf',
    picture: 'wolf_head',
    level: 2,
    health: 360,
    hours: 8,
    common: 'cloak',
    epic: 'paw',
    fears: 'shield',
  },
  {
    name: 'Troll, Freshly Robbed',
    picture: 'troll',
    level: 4,
    health: 900,
    hours: 12,
    common: 'flail',
    epic: 'purse',
    fears: 'lantern',
  },
  {
    name: 'The Avalanche',
    picture: 'ice_golem',
    level: 7,
    health: 2400,
    hours: 18,
    common: 'bracers',
    epic: 'snowball',
    fears: 'horn',
  },
  {
    name: 'Eight Arms, No Manners',
    picture: 'giant_squid',
    level: 11,
    health: 5600,
    hours: 24,
    common: 'drum',
    epic: 'arm',
    fears: 'axe',
  },
  {
    name: 'The One Who Holds the Door',
    picture: 'horned_reptile',
    level: 15,
    health: 12_000,
    hours: 24,
    common: 'ring',
    epic: 'doorknob',
    fears: 'boots',
  },
]);

/** Everybody's at once. */
export const [WINTER] = bosses('world', 21, [
  {
    name: 'Winter, in Person',
    picture: 'golem_head',
    level: 20,
    health: 250_000,
    hours: 24,
    common: 'boots',
    epic: 'icicle',
    fears: 'lantern',
  },
]) as [Boss];

/** One a week, again and again. */
export const RAIDS = bosses('raid', 31, [
  {
    name: 'Old Smoke Under the Hill',
    picture: 'spiked_dragon_head',
    level: 40,
    health: 500_000,
    hours: 48,
    common: 'tooth',
    epic: 'spark',
    fears: 'spear',
  },
  {
    name: 'The Hill That Stood Up',
    picture: 'rock_golem',
    level: 35,
    health: 420_000,
    hours: 48,
    common: 'rune',
    epic: 'spark',
    fears: 'axe',
  },
  {
    name: 'What the Tide Owes',
    picture: 'sea_dragon',
    level: 38,
    health: 460_000,
    hours: 48,
    common: 'amber',
    epic: 'spark',
    fears: 'rope',
  },
  {
    name: 'The Tax on Sheep',
    picture: 'wyvern',
    level: 45,
    health: 560_000,
    hours: 48,
    common: 'feather',
    epic: 'spark',
    fears: 'bow',
  },
]);

export const raidOfWeek = (): Boss => RAIDS[thisWeek() % RAIDS.length] as Boss;

export const bossWith = (id: string): Boss | undefined =>
  [...LOCAL, WINTER, ...RAIDS].find((boss) => boss.id === Number(id));

/** Alive, and at the dawn after it. */
export const pictureOf = ({ picture }: Boss, isDead = false): string =>
  `${PICTURES}bosses/${isDead ? 'dead_' : ''}${picture}.png`;

/** How hard it bites, and how thick its skin is. */
export const attackOf = ({ level }: Boss): number => 10 + level * 20;
export const defenceOf = ({ level }: Boss): number => 5 + level * 15;

/** What a weapon that it fears adds to a blow. */
export const fearOf = ({ level }: Boss): number => 4 + level;

/** What a dead one pays to everybody who has hit it. */
export const coinsOf = ({ level }: Boss): number => 400 + level * 900;
export const xpOf = ({ level }: Boss): number => 6 + level * 8;
