import type { Callback } from '../../framework/callback';
import type { ContextOptions } from './context-options';
import type { Orrin } from './index';

/** Short ways to the shared objects; without the object they answer its default. */
export const forwards = {
  setSoftContext(this: Orrin, name: string, callback?: Callback): void {
    throw new Error('not built');
  },

  setInlineContext(this: Orrin, name: string, callback?: Callback | null, options?: ContextOptions): void {
    throw new Error('not built');
  },

  setModalContext(this: Orrin, name: string, callback?: Callback | null, options?: ContextOptions): void {
    throw new Error('not built');
  },

  setFullscreenContext(this: Orrin, name: string, callback?: Callback | null, options?: ContextOptions): void {
    throw new Error('not built');
  },

  revertContext(this: Orrin, nameToMatch?: string | false, skip?: boolean): void {
    throw new Error('not built');
  },

  revertModalContext(this: Orrin): void {
    throw new Error('not built');
  },

  resetSoftContext(this: Orrin, name?: string): void {
    throw new Error('not built');
  },

  updateFooter(this: Orrin): void {
    throw new Error('not built');
  },

  cleanupDOM(this: Orrin): void {
    throw new Error('not built');
  },

  isCurrentContext(this: Orrin, name: string): boolean {
    throw new Error('not built');
  },

  getCurrentContext(this: Orrin): string {
    throw new Error('not built');
  },

  getLastViewedFactionID(this: Orrin): string | number | false {
    throw new Error('not built');
  },

  trackAction(this: Orrin, action: string): void {
    throw new Error('not built');
  },

  qGetActionCount(this: Orrin, action: string): Promise<number | false> {
    throw new Error('not built');
  },

  qResetActionCount(this: Orrin, action: string): Promise<boolean> {
    throw new Error('not built');
  },

  addUserStat(this: Orrin, key: string, value: unknown): void {
    throw new Error('not built');
  },

  qFetchUserStat(this: Orrin, key: string): Promise<unknown[] | false> {
    throw new Error('not built');
  },

  qResetUserStat(this: Orrin, key: string): Promise<boolean> {
    throw new Error('not built');
  },

  toggleSetting(this: Orrin, key: string): boolean {
    throw new Error('not built');
  },

  updateSetting(this: Orrin, key: string, value: unknown): unknown {
    throw new Error('not built');
  },

  fetchSettings(this: Orrin): Record<string, unknown> {
    throw new Error('not built');
  },

  isFeatureEnabled(this: Orrin, key: string): boolean {
    throw new Error('not built');
  },
};
