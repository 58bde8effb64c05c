/*
 * Each method here throws an Error with the text 'not built'. The two that declare a promise
 * aren't async, so they throw at the call itself and don't return a rejected promise.
 */
import type { Orrin } from './index';

/** Going to the background and coming back. */
export const sleepWake = {
  appResigning(this: Orrin): void {
    throw new Error('not built');
  },

  appActivating(this: Orrin): void {
    throw new Error('not built');
  },

  qWakeUp(this: Orrin): Promise<boolean> {
    throw new Error('not built');
  },

  qWakeChat(this: Orrin): Promise<boolean> {
    throw new Error('not built');
  },

  wakeBadgeManager(this: Orrin): void {
    throw new Error('not built');
  },

  reboot(this: Orrin): void {
    throw new Error('not built');
  },

  clearNotificationBadge(this: Orrin): void {
    throw new Error('not built');
  },
};
