import type { Texts } from '../../../framework/names';
import { numberIn } from '../../views/server-values';
import type { TrophySlot } from '../answers';

// What the buttons of the trophy case say and whether they take taps, by what is in it and what shall make way.

/** The trophy that makes way for the next. */
export interface Choice {
  id: number;
  /** The player has come with it, and can only choose another. */
  isGiven?: boolean;
}

export interface Button {
  text: Texts['trophy_case'];
  colour: 'ember' | 'frost' | 'grey';
  disabled?: boolean;
}

const OFF = { colour: 'grey', disabled: true } as const;

export const isIn = (slots: readonly TrophySlot[], id: unknown): boolean =>
  slots.some(({ ach_id }) => ach_id !== undefined && numberIn(ach_id) === numberIn(id));

/** On a place of the case. An empty one has nothing to swap. */
export function swapButton({ ach_id }: TrophySlot, choice?: Choice): Button {
  if (!ach_id) return { text: 'swap', ...OFF };
  if (choice?.id === numberIn(ach_id)) {
    return { text: choice.isGiven ? 'swap' : 'cancel', colour: 'frost', disabled: choice.isGiven };
  }
  return choice && !choice.isGiven ? { text: 'swap', ...OFF } : { text: 'swap', colour: 'ember' };
}

/** On an achievement in the list. */
export function equipButton(id: unknown, slots: readonly TrophySlot[], choice?: Choice): Button {
  const text = choice ? 'swap' : 'add';
  const isFull = slots.every(({ ach_id }) => ach_id);
  const isOff = choice ? choice.id === numberIn(id) : isFull || isIn(slots, id);
  return isOff ? { text, ...OFF } : { text, colour: 'ember' };
}
