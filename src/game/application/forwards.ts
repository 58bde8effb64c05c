/*
 * Passes calls on to the shared context, stats and settings objects, so that callers needn't check
 * whether these exist. The object is fetched again for each call and never kept here, so a call
 * always works with what the framework returns at that moment. Without the object, commands do
 * nothing and queries return a neutral value such as false, 0 or an empty text. The last viewed
 * guild is different: it comes from stored text and the player's record.
 */
import type { Callback } from '../../framework/callback';
import type { ConfigTables } from '../../framework/names';
import type { ContextOptions } from './navigation/context-options';
import type { Context } from './navigation/contexts';
import type { Orrin } from './orrin';
import { player } from './session/player';

/** The player's settings. Those stored by older versions of the game may lack some parts. */
export interface Settings {
  /**
   * Each part may be missing, so readers must handle undefined, as the volume methods do.
   */
  audio?: Partial<ConfigTables['default_game_settings']['audio']>;
  [name: string]: unknown;
}

/** Shortcuts to operations of the shared objects. If an object doesn't exist, they return a default. */
export const forwards = {
  setSoftContext(this: Orrin, name: string, callback?: Callback): void {
    contextsOf(this)?.setSoftContext(name, callback);
  },

  setInlineContext(this: Orrin, name: Context, callback?: Callback | null, options?: ContextOptions): void {
    contextsOf(this)?.setInlineContext(name, callback, options);
  },

  setModalContext(this: Orrin, name: Context, callback?: Callback | null, options?: ContextOptions): void {
    contextsOf(this)?.setModalContext(name, callback, options);
  },

  setFullscreenContext(this: Orrin, name: Context, callback?: Callback | null, options?: ContextOptions): void {
    contextsOf(this)?.setFullscreenContext(name, callback, options);
  },

  revertContext(this: Orrin, nameToMatch?: Context | false, skip?: boolean): void {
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
    // The footer is fetched as a view of its own, so it is cleaned up even if there is no context
    // object.
    const footer = this.framework.fetchView('footer');
    if (footer) footer.cleanUp(false);
  },

  isCurrentContext(this: Orrin, name: Context): boolean {
    // `??` replaces only null and undefined, so a false from the context object is passed on as it
    // is.
    return contextsOf(this)?.isCurrentContext(name) ?? false;
  },

  getCurrentContext(this: Orrin): Context | '' {
    // `||` also turns an empty or false context into an empty text.
    return contextsOf(this)?.current_context || '';
  },

  /** Returns the guild that the player looked at last, or else their own. */
  getLastViewedFactionID(this: Orrin): string | number | false {
    const { framework } = this;
    const viewed = framework.getString('last_viewed_faction_id');
    // An empty or missing text falls through to the player's own guild.
    if (viewed) return viewed;
    const own = player().get('faction_id') ?? '';
    // An id counts only if it starts with a digit, and it keeps its type: 42 stays a number and
    // "42" a text, while a missing id gives false.
    return /^\d/.test(String(own)) && own;
  },

  trackAction(this: Orrin, action: string): void {
    statsOf(this)?.trackAction(action);
  },

  async qGetActionCount(this: Orrin, action: string): Promise<number | false> {
    // The 0 stands for a missing stats object. A false from the object itself isn't replaced.
    return statsOf(this)?.qGetActionCount(action) ?? 0;
  },

  async qResetActionCount(this: Orrin, action: string): Promise<boolean> {
    return statsOf(this)?.qResetActionCount(action) ?? false;
  },

  addUserStat(this: Orrin, key: string, value: unknown): void {
    statsOf(this)?.addUserStat(key, value);
  },

  async qFetchUserStat(this: Orrin, key: string): Promise<unknown[] | false> {
    return statsOf(this)?.qFetchUserStat(key) ?? false;
  },

  async qResetUserStat(this: Orrin, key: string): Promise<boolean> {
    return statsOf(this)?.qResetUserStat(key) ?? false;
  },

  toggleSetting(this: Orrin, key: string): boolean {
    return settingsOf(this)?.toggleSetting(key) ?? false;
  },

  updateSetting(this: Orrin, key: string, value: unknown): unknown {
    // Without a settings object, the value isn't stored and the result is undefined.
    return settingsOf(this)?.updateSetting(key, value);
  },

  fetchSettings(this: Orrin): Settings {
    // The empty object lets callers read on with `audio?.music_volume`, which then gives
    // undefined.
    return settingsOf(this)?.data() ?? {};
  },

  isFeatureEnabled(this: Orrin, key: string): boolean {
    // Without settings, each feature counts as switched off, so music and effects stay silent too.
    return settingsOf(this)?.isFeatureEnabled(key) ?? false;
  },
};

/**
 * `|| undefined` is needed because `?.` stops only at null and undefined: after a false, it would
 * go on and call a method that doesn't exist.
 */
const contextsOf = ({ framework }: Orrin) => framework.fetchObject('context') || undefined;
const statsOf = ({ framework }: Orrin) => framework.fetchObject('stats') || undefined;
const settingsOf = ({ framework }: Orrin) => framework.fetchObject('settings', 'SettingsModel') || undefined;
