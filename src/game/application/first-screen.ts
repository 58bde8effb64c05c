/*
 * Groups methods that are called on the application object, as their `this: Orrin` parameter makes
 * the type checker require. Each call throws an error before it does anything else, so the caller
 * gets no return value and its next statements don't run unless it catches the error.
 */
import type { Callback } from '../../framework/callback';
import type { HomeAnswer } from './answers';
import type { Orrin } from './index';

/** The first screen after a player is stored, and what follows the first home screen. */
export const firstScreen = {
  displayInitialView(this: Orrin, skipCreate?: boolean): void {
    throw new Error('not built');
  },

  renderCoreViews(this: Orrin): boolean {
    throw new Error('not built');
  },

  displayRoutedView(this: Orrin, fromLaunch?: boolean): void {
    throw new Error('not built');
  },

  launchHomeScreen(this: Orrin, fromLaunch?: boolean, done?: Callback, options?: { suppress_load_fn?: boolean }): void {
    throw new Error('not built');
  },

  postInitScreenRender(this: Orrin, fromLaunch: boolean | undefined, answer: HomeAnswer): void {
    throw new Error('not built');
  },

  postHomeViewRender(this: Orrin, answer: HomeAnswer): void {
    throw new Error('not built');
  },
};
