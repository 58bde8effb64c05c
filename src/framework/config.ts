import type { Platform } from '../platform';
import type { Logger } from './logger';
import type { ConfigKey, ConfigTable, ConfigValue } from './names';

export type Target = 'web' | 'ios' | 'android' | 'amazon-fireos';

const hasOwn = (value: unknown, key: string): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && Object.hasOwn(value, key);

function shallowCopy<T>(value: T): T {
  if (Array.isArray(value)) return [...value] as T;
  return typeof value === 'object' && value !== null ? { ...value } : value;
}

export class Config {
  /** The application's own table, not a copy: code that reads the table directly also sees changes made here. */
  cfg: ConfigTable = {};

  constructor(
    private readonly platform: Platform,
    private readonly logger: () => Logger,
  ) {}

  loadConfigValues(table: ConfigTable): void {
    this.cfg = table;
    this.logger().log(`Config :: Loading config values version ${String(table.version)}`);
  }

  /** Adds or replaces entries. A group of settings is replaced as a whole, not merged. */
  extendConfigValues(table: ConfigTable): void {
    Object.assign(this.cfg, table);
  }

  setValue(key: string, value: unknown): void {
    (this.cfg as Record<string, unknown>)[key] = value;
  }

  /** Returns a setting, or false if it is missing. "badge.poll_interval" is `poll_interval` in `badge_settings`. */
  fetch<K extends ConfigKey>(key: K): ConfigValue<K> {
    const [group = '', ...path] = String(key).split('.');
    let value: unknown = this.cfg;
    for (const part of path.length ? [`${group}_settings`, ...path] : [group]) {
      if (path.length > 0 && !part) break;
      if (!hasOwn(value, part)) return false as ConfigValue<K>;
      value = value[part];
    }
    return shallowCopy(value ?? false) as ConfigValue<K>;
  }

  fetchAll(): ConfigTable {
    return shallowCopy(this.cfg);
  }

  target(): Target {
    const name = this.platform.device?.platform.toLowerCase();
    if (name === 'android') return this.platform.amazonStore?.present ? 'amazon-fireos' : 'android';
    return name === 'ios' || name === 'amazon-fireos' ? name : 'web';
  }
}
