const ICONS: Partial<Record<string, string>> = {
  calendar: 'icon-key',
  high_roller: 'icon-chip',
  shooter: 'icon-arrow',
};

/** The icon of what a type of game is played with. */
export const ammoIcon = (type: string): string => ICONS[type] ?? 'icon-challenges';
