import { RARITIES } from '../../shell';

/** Returns the rarity whose colour marks a loyalty tier. */
export const rarityOf = (tier: number): string => RARITIES[Math.min(tier, RARITIES.length - 1)] ?? 'common';
