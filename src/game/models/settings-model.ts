import type { Framework } from '../../framework/index';
import type { Settings } from '../application/forwards';
import { isRecord } from '../plugins/is-record';

declare module '../../framework/names' {
  interface SharedObjects {
    settings: SettingsModel;
  }
}

const STORAGE_KEY = 'settings';

/** The player's settings on this device. "audio.music" is `music` in the group `audio`. */
export class SettingsModel {
  private framework?: Framework;
  private settings: Settings = {};

  init(framework: Framework): void {
    this.framework = framework;
    const stored = framework.getObject<Settings>(STORAGE_KEY);
    if (stored && isRecord(stored.audio)) {
      this.settings = stored;
      return;
    }
    // Copy the defaults, because the configuration returns its own objects.
    this.settings = structuredClone(framework.config('default_game_settings'));
    this.store();
  }

  data(): Settings {
    return { ...this.settings };
  }

  /** Switches a setting. Any value except `true` becomes `true`. */
  toggleSetting(key: string): boolean {
    return this.updateSetting(key, !this.isFeatureEnabled(key));
  }

  updateSetting<T>(key: string, value: T): T {
    const [group, name] = this.find(key);
    if (group) group[name] = value;
    this.store();
    return value;
  }

  isFeatureEnabled(key: string): boolean {
    const [group, name] = this.find(key);
    return group?.[name] === true;
  }

  /** Returns the group and name of a setting. Unknown groups are undefined. */
  private find(key: string): [group: Record<string, unknown> | undefined, name: string] {
    const [first = '', ...path] = key.split('.');
    const group = Object.hasOwn(this.settings, first) ? this.settings[first] : undefined;
    return [isRecord(group) ? group : undefined, path.join('.')];
  }

  private store(): void {
    this.framework?.writeObject(STORAGE_KEY, this.settings);
  }
}
