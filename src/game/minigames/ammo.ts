const ICONS: Partial<Record<string, string>> = {
  calendar: 'icon-key',
  high_roller: 'icon-chip',
  shooter: 'icon-arrow',
};

/** Returns the icon of the keys, chips or shots of a game type. */
export const ammoIcon = (type: string): string => ICONS[type] ?? 'icon-challenges';
