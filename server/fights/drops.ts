import type { ItemId } from '../world/items';
import type { Player } from '../world/player';

interface Tier {
  /** The first of its levels. */
  from: number;
  common: ItemId[];
  rare: ItemId;
}

/** What fights bring, by the level of the weaker side. */
export const TIERS: Tier[] = [
  { from: 1, common: ['knife', 'helm'], rare: 'goat' },
  { from: 10, common: ['feather', 'tooth'], rare: 'ring' },
  { from: 20, common: ['flail', 'cloak'], rare: 'amber' },
  { from: 30, common: ['bracers', 'drum'], rare: 'rune' },
];

export const tierAt = (level: number): Tier => TIERS.filter(({ from }) => from <= level).at(-1) as Tier;

/** Those that the player has found so far, and all there are. */
export function dropCounts({ items }: Player): { owned_drop: number; total_drop: number } {
  const drops = TIERS.flatMap(({ common, rare }) => [...common, rare]);
  return { owned_drop: drops.filter((item) => items[item]).length, total_drop: drops.length };
}
