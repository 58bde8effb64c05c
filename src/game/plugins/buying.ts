/*
 * Runs one purchase at a time for each framework: a tap during another purchase starts nothing,
 * waits for that one to end and returns undefined, with its button disabled meanwhile.
 */
import $ from 'jquery';
import type { Framework } from '../../framework/index';

/** A tap, or the button itself. */
export type Tapped = { currentTarget: HTMLElement } | JQuery | undefined;

const underWay = new WeakMap<Framework, Promise<unknown>>();

/** See `buy` of the views. */
export async function buy<T>(framework: Framework, tapped: Tapped, purchase: () => Promise<T>): Promise<T | undefined> {
  const button = tapped && 'currentTarget' in tapped ? $(tapped.currentTarget) : $(tapped ?? []);
  button.addClass('disabled');
  const other = underWay.get(framework);
  const own = other ? undefined : purchase();
  if (own) underWay.set(framework, own);
  try {
    // A failure of the other purchase is reported to its own caller, not here.
    await other?.catch(() => {});
    return await own;
  } finally {
    if (own) underWay.delete(framework);
    button.removeClass('disabled');
  }
}
