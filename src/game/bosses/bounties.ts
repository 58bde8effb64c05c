/** For what each kind of raid bounty is paid. */
export const BOUNTY_ICONS = { attack: 'icon-attack', heal: 'icon-health', kill: 'icon-skull' };
