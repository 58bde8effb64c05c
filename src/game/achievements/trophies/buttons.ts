import type { Texts } from '../../../framework/names';
import { numberIn } from '../../views/server-values';
import type { TrophySlot } from '../answers';

// These functions decide the text and state of each button for the trophy case.

/** The trophy selected for swapping. */
export interface Choice {
  id: number;
  /** True if the player selected it before opening the trophy case. The selection can't be cancelled then. */
  isGiven?: boolean;
}

export interface Button {
  text: Texts['trophy_case'];
  colour: 'ember' | 'frost' | 'grey';
  disabled?: boolean;
}

const DISABLED = { colour: 'grey', disabled: true } as const;

export const isInCase = (slots: readonly TrophySlot[], id: unknown): boolean =>
  slots.some(({ ach_id }) => ach_id !== undefined && numberIn(ach_id) === numberIn(id));

/** Returns the button of a place in the trophy case. It is disabled if the place is empty. */
export function swapButton({ ach_id }: TrophySlot, choice?: Choice): Button {
  if (!ach_id) return { text: 'swap', ...DISABLED };
  if (choice?.id === numberIn(ach_id)) {
    return { text: choice.isGiven ? 'swap' : 'cancel', colour: 'frost', disabled: choice.isGiven };
  }
  return choice && !choice.isGiven ? { text: 'swap', ...DISABLED } : { text: 'swap', colour: 'ember' };
}

/** Returns the button of an achievement in the list. */
export function equipButton(id: unknown, slots: readonly TrophySlot[], choice?: Choice): Button {
  const text = choice ? 'swap' : 'add';
  const isFull = slots.every(({ ach_id }) => ach_id);
  const isOff = choice ? choice.id === numberIn(id) : isFull || isInCase(slots, id);
  return isOff ? { text, ...DISABLED } : { text, colour: 'ember' };
}
