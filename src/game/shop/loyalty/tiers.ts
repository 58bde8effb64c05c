import { RARITIES } from '../../shell';

/** The higher the tier, the more precious it looks. */
export const rarityOf = (tier: number): string => RARITIES[Math.min(tier, RARITIES.length - 1)] ?? 'common';
