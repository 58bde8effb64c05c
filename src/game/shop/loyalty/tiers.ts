const COLOURS = ['common', 'uncommon', 'rare', 'epic', 'legendary'];

/** The higher the tier, the more precious it looks. */
export const colourOf = (tier: number): string => COLOURS[Math.min(tier, COLOURS.length - 1)] ?? 'common';
