/*
 * Groups eight methods that expect an `Orrin` as `this`. A call to one of them throws an Error at
 * once, so `isSleeping` gives no boolean and the setters store nothing.
 */
import type { Orrin } from './index';

/** What every request carries and what every answer does. */
export const requestHooks = {
  setDataObjectModificationFn(this: Orrin): void {
    throw new Error('not built');
  },

  setResponseCallbackFn(this: Orrin): void {
    throw new Error('not built');
  },

  setSleepFn(this: Orrin): void {
    throw new Error('not built');
  },

  isSleeping(this: Orrin): boolean {
    throw new Error('not built');
  },

  modifyBaseURL(this: Orrin): void {
    throw new Error('not built');
  },

  setTemplateBaseObject(this: Orrin): void {
    throw new Error('not built');
  },

  updateTemplateBaseObj(this: Orrin): void {
    throw new Error('not built');
  },

  checkAltLoginId(this: Orrin): void {
    throw new Error('not built');
  },
};
