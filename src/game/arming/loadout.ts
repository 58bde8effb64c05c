import { OrrinMobile } from '../application';
import { numberIn } from '../views/server-values';
import type { Loadout, OwnedItem, Slot } from './answers';

/** What each tab is called in requests, and its slots: 0 to 2 hold weapons, 3 the warrior. */
export const TABS = {
  loadout: { kind: 'loadout', places: [0, 1, 3, 2] },
  weapons: { kind: 'weapons', places: [0, 1, 2] },
  armor: { kind: 'soldier', places: [3] },
} as const;
export type Tab = keyof typeof TABS;

const signed = (value: number): string => (value < 0 ? `${value}` : `+${value}`);

export const isEmpty = ({ id }: Slot): boolean => `${id}` === '0';
export const isLocked = ({ type }: Slot): boolean => type === 'lock';

/** Where the next item goes: to the slot that the player has chosen, else to the first that is free. */
export const targetAmong = (slots: Slot[], chosen?: Slot): Slot | undefined =>
  chosen ?? slots.find((slot) => isEmpty(slot) && !isLocked(slot));

interface Difference {
  text: string;
  worse: boolean;
}

/** What an item has more or less than the best of what it could replace. */
export function compare(item: OwnedItem, slots: Slot[]): { att: Difference; def: Difference } {
  const difference = (value: 'att' | 'def') => {
    const best = Math.max(0, ...slots.map((slot) => numberIn(slot[value])));
    const more = numberIn(item[value]) - best;
    return { text: `(${signed(more)})`, worse: more < 0 };
  };
  return { att: difference('att'), def: difference('def') };
}

/** What is armed adds to the player's own. */
export const sums = ({ att, def, t_att, t_def }: Loadout) => ({ attack: sum(att, t_att), defense: sum(def, t_def) });

const sum = (own: unknown, all: unknown) => ({
  personal: short(numberIn(own)),
  armed: `+${short(numberIn(all) - numberIn(own))}`,
  total: short(numberIn(all)),
});
const short = (value: number): unknown => OrrinMobile.formatNumber(value, { digit_count: 5 });
