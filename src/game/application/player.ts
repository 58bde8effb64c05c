/*
 * Declares the operations on the player that become part of the application object. Each takes
 * that object as `this`, so they have to be called on it, and only `loadUser` returns a promise to
 * wait for.
 */
import type { AuthFailure } from '../../framework/events';
import type { LoadUserAnswer } from './answers';
import type { Orrin } from './index';
import type { LoginReason } from './login-reasons';

/** Loading, storing and forgetting the player; the login screen. */
export const player = {
  loadUser(this: Orrin, trigger: string): Promise<void> {
    throw new Error('not built');
  },

  // The trigger may be left out here, whereas `loadUser` requires one.
  setUser(this: Orrin, answer: LoadUserAnswer, trigger?: string): void {
    throw new Error('not built');
  },

  resetUser(this: Orrin): void {
    throw new Error('not built');
  },

  trackAccountSigninChanges(this: Orrin): void {
    throw new Error('not built');
  },

  displayLoginView(this: Orrin, reason: LoginReason, failure?: AuthFailure): void {
    throw new Error('not built');
  },

  displayFacebookReloginPrompt(this: Orrin): void {
    throw new Error('not built');
  },

  displayCharacterSelector(this: Orrin): void {
    throw new Error('not built');
  },
};
