import { ITEMS, type Item, type ItemId } from './items';
import type { Player } from './player';

/** Player level that unlocks the warrior's slot. */
export const WARRIOR_LEVEL = 5;

/** The slots of a loadout, with the kind of item that each one takes. */
export const SLOTS = { weapon_1: 'weapon', weapon_2: 'weapon', weapon_3: 'weapon', soldier: 'soldier' } as const;
type SlotName = keyof typeof SLOTS;
export const SLOT_NAMES = Object.keys(SLOTS) as SlotName[];
export type Arms = Partial<Record<SlotName, ItemId>>;

export const isSlotOpen = (slot: SlotName, { level }: Player): boolean => slot !== 'soldier' || level >= WARRIOR_LEVEL;

/** Returns the items of a loadout by slot, by default of the one in use. Leaves out items that the player has lost. */
export function armsOf({ items, loadouts, loadout }: Player, other = loadout): Arms {
  const arms = Object.entries(loadouts[other] ?? {});
  return Object.fromEntries(arms.filter(([, item]) => items[item]));
}

export const itemsIn = (arms: Arms): ItemId[] => Object.values(arms).filter((item) => item !== undefined);

/** Returns the attack and defence that the items of a loadout add. */
export function armedStrength(player: Player, loadout?: number): { attack: number; defence: number } {
  const items = itemsIn(armsOf(player, loadout)).map((id) => ITEMS[id]);
  const sum = (key: 'attack' | 'defence') => items.reduce((total, item) => total + item[key], 0);
  return { attack: sum('attack'), defence: sum('defence') };
}

/** Fills the loadout in use with the player's best items. */
export function armStrongest(player: Player, worth = ({ attack, defence }: Item): number => attack + defence): void {
  const best = (Object.keys(ITEMS) as ItemId[])
    .filter((id) => player.items[id])
    .sort((one, other) => worth(ITEMS[other]) - worth(ITEMS[one]));
  const arms: Arms = {};
  for (const slot of SLOT_NAMES.filter((name) => isSlotOpen(name, player))) {
    arms[slot] = best.find((id) => ITEMS[id].kind === SLOTS[slot] && !itemsIn(arms).includes(id));
  }
  player.loadouts[player.loadout] = arms;
}
