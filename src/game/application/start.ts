import type { Framework } from '../../framework/index';
import type { Orrin } from './index';

/** Bringing the game up, step by step. */
export const start = {
  start(this: Orrin, framework: Framework): void {
    throw new Error('not built');
  },

  init(this: Orrin, framework: Framework): void {
    throw new Error('not built');
  },

  initializeModels(this: Orrin): void {
    throw new Error('not built');
  },

  initializeSettings(this: Orrin): void {
    throw new Error('not built');
  },

  setupView(this: Orrin): void {
    throw new Error('not built');
  },

  bindButtons(this: Orrin): void {
    throw new Error('not built');
  },
};
