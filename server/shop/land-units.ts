import { PICTURES } from '../hosts/addresses';

interface Unit {
  name: string;
  /** File name of its picture, without the folder. */
  picture: string;
  /** Id of the place where it is sold. */
  place: number;
  /** Price in coins. */
  cost: number;
  /** Coins that each one earns per hour at the first level. */
  income: number;
  /** Player level required to buy it, if that is higher than the place's own. */
  level?: number;
}

const units = <Id extends string>(table: Record<Id, Unit>): Record<Id, Unit> => table;

/** Buildings by place, from cheap to expensive. */
export const UNITS = units({
  farm: { name: 'Goat Farm', picture: 'barn', place: 1, cost: 500, income: 30 },
  smokehouse: { name: 'Fish Smokehouse', picture: 'fish_smoking', place: 1, cost: 1200, income: 75 },
  longhouse: { name: "Grandfather's Longhouse", picture: 'longhouse', place: 1, cost: 2500, income: 160, level: 3 },

  dock: { name: 'Dock, Mostly Above Water', picture: 'harbor_dock', place: 2, cost: 4000, income: 260 },
  igloo: { name: 'Ice Cellar', picture: 'igloo', place: 2, cost: 6500, income: 430 },

  cabin: { name: "Woodcutter's Cabin", picture: 'wood_cabin', place: 3, cost: 10_000, income: 670 },
  mill: { name: 'Mill Without a Miller', picture: 'water_mill', place: 3, cost: 15_000, income: 1000 },

  bridge: { name: 'Toll Bridge', picture: 'stone_bridge', place: 4, cost: 24_000, income: 1600 },
  mine: { name: 'Mine That Answers', picture: 'gold_mine', place: 4, cost: 36_000, income: 2400 },

  lighthouse: { name: 'Lighthouse for the Drowned', picture: 'lighthouse', place: 5, cost: 55_000, income: 3700 },
  tavern: { name: 'Low-Tide Tavern', picture: 'tavern_sign', place: 5, cost: 80_000, income: 5400 },

  church: { name: 'Chapel, Slightly Haunted', picture: 'viking_church', place: 6, cost: 120_000, income: 8200 },
  tower: { name: 'Tower with a View of Hel', picture: 'stone_tower', place: 6, cost: 180_000, income: 12_500 },
});
export type UnitId = keyof typeof UNITS;

export const isUnit = (id: string): id is UnitId => Object.hasOwn(UNITS, id);
export const unitPicture = (id: UnitId): string => `${PICTURES}places/${UNITS[id].picture}.png`;
