import { OrrinMobile } from '../application';
import { numberIn } from '../views/server-values';
import type { Loadout, OwnedItem, Slot } from './answers';

/** The name of each tab in requests, and the indexes of its slots: 0 to 2 are for weapons, 3 for the warrior. */
export const TABS = {
  loadout: { kind: 'loadout', places: [0, 1, 3, 2] },
  weapons: { kind: 'weapons', places: [0, 1, 2] },
  armor: { kind: 'soldier', places: [3] },
} as const;
export type Tab = keyof typeof TABS;

const signed = (value: number): string => (value < 0 ? `${value}` : `+${value}`);

export const isEmpty = ({ id }: Slot): boolean => `${id}` === '0';
export const isLocked = ({ type }: Slot): boolean => type === 'lock';

/** Returns the slot for the next item: the selected one, or else the first empty one. */
export const targetSlot = (slots: Slot[], chosen?: Slot): Slot | undefined =>
  chosen ?? slots.find((slot) => isEmpty(slot) && !isLocked(slot));

interface Difference {
  text: string;
  worse: boolean;
}

/** Compares an item with the highest attack and defence in the slots where it fits. */
export function compare(item: OwnedItem, slots: Slot[]): { att: Difference; def: Difference } {
  const difference = (value: 'att' | 'def') => {
    const best = Math.max(0, ...slots.map((slot) => numberIn(slot[value])));
    const more = numberIn(item[value]) - best;
    return { text: `(${signed(more)})`, worse: more < 0 };
  };
  return { att: difference('att'), def: difference('def') };
}

/** Returns the player's own strength, the part from equipped items, and the total. */
export const strengthTotals = ({ att, def, t_att, t_def }: Loadout) => ({
  attack: sum(att, t_att),
  defense: sum(def, t_def),
});

const sum = (own: unknown, all: unknown) => ({
  personal: short(numberIn(own)),
  armed: `+${short(numberIn(all) - numberIn(own))}`,
  total: short(numberIn(all)),
});
const short = (value: number): unknown => OrrinMobile.formatNumber(value, { digit_count: 5 });
