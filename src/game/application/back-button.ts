/*
 * Declares two methods that take an `Orrin` as `this` and throw when called.
 */
import type { Orrin } from './index';

/** The device's back button. */
export const backButton = {
  bindSoftKeys(this: Orrin): void {
    throw new Error('not built');
  },

  catchBackButton(this: Orrin): void {
    throw new Error('not built');
  },
};
