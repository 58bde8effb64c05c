import type { Callback } from '../../framework/callback';
import type { ContextOptions } from './context-options';
import type { Orrin } from './index';

/** Short ways to the shared objects; without the object they answer its default. */
export const forwards = {
  setSoftContext(this: Orrin, name: string, callback?: Callback): void {
    contextsOf(this)?.setSoftContext(name, callback);
  },

  setInlineContext(this: Orrin, name: string, callback?: Callback | null, options?: ContextOptions): void {
    contextsOf(this)?.setInlineContext(name, callback, options);
  },

  setModalContext(this: Orrin, name: string, callback?: Callback | null, options?: ContextOptions): void {
    contextsOf(this)?.setModalContext(name, callback, options);
  },

  setFullscreenContext(this: Orrin, name: string, callback?: Callback | null, options?: ContextOptions): void {
    contextsOf(this)?.setFullscreenContext(name, callback, options);
  },

  revertContext(this: Orrin, nameToMatch?: string | false, skip?: boolean): void {
    contextsOf(this)?.revertContext(nameToMatch, skip);
  },

  revertModalContext(this: Orrin): void {
    contextsOf(this)?.revertModalContext();
  },

  resetSoftContext(this: Orrin, name?: string): void {
    contextsOf(this)?.resetSoftContext(name);
  },

  updateFooter(this: Orrin): void {
    contextsOf(this)?.updateFooter();
  },

  cleanupDOM(this: Orrin): void {
    contextsOf(this)?.cleanupDOM();
    const footer = this.framework.fetchView('footer');
    if (footer) footer.cleanUp(false);
  },

  isCurrentContext(this: Orrin, name: string): boolean {
    return contextsOf(this)?.isCurrentContext(name) ?? false;
  },

  getCurrentContext(this: Orrin): string {
    return contextsOf(this)?.current_context || '';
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

const contextsOf = ({ framework }: Orrin) => framework.fetchObject('context') || undefined;
