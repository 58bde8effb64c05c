import type { Config } from './config';
import type { Logger } from './logger';
import { parseJson } from './secrets';

/** Lowest first. When the storage is full, values of a lower priority are deleted for those of a higher one. */
const PRIORITIES = ['low', 'medium', 'default', 'high', 'critical'] as const;
export type Priority = (typeof PRIORITIES)[number];

const PRIORITIES_KEY = '_key_priority_hash';
/** The keys stored at each priority, with the lengths of their values. */
type KeysByPriority = Partial<Record<Priority, { key: string; len: number }[]>>;

interface StorageWatcher {
  respondToLocalStorageChange(key: string, value: unknown, old: string | false): void;
  respondToLocalStorageDeletion(key: string, old: string | false): void;
}

/**
 * Stores small values that survive restarts. If the browser refuses this (private browsing), reads find nothing and
 * writes do nothing. In managed mode, a full storage deletes values of a lower priority to make room.
 */
export class LocalStorage {
  /** Like `managed_mode`, this is decided at the first call and stays the same until the page reloads. */
  storage_accessible?: boolean;
  managed_mode = false;
  key_priority: KeysByPriority | false = false;
  observed_keys = new Map<string, StorageWatcher[]>();

  constructor(
    private readonly config: Config,
    private readonly logger: Logger,
  ) {}

  canAccessLocalStorage(): boolean {
    if (this.storage_accessible === undefined) {
      this.storage_accessible = canWrite();
      this.managed_mode = this.config.fetch('framework.local_storage_managed_mode') === 'true';
    }
    if (this.storage_accessible && this.managed_mode) this.key_priority ||= storedPriorities();
    return this.storage_accessible;
  }

  getString(key: string): string | false {
    return this.canAccessLocalStorage() && (localStorage.getItem(key) ?? false);
  }

  writeString(key: string, value: string, priority?: Priority): boolean {
    return this.write(key, value, value, priority);
  }

  getObject<T extends object = Record<string, unknown>>(key: string): T | false {
    const text = this.getString(key);
    if (text === false) return false;
    try {
      return parseJson(text) as T;
    } catch (error) {
      this.logger.warn('LocalStorage :: getObject error', { key, error });
      return false;
    }
  }

  writeObject(key: string, value: object, priority?: Priority): boolean {
    return this.write(key, value, JSON.stringify(value), priority);
  }

  getInteger(key: string): number | false {
    return integerIn(this.getString(key));
  }

  /** Stores the value's text if it begins with an integer. The rest of the text is stored, too, as in "12abc". */
  writeInteger(key: string, value: number | string, priority?: Priority): boolean {
    return integerIn(value) !== false && this.write(key, value, String(value), priority);
  }

  getCounterValue(key: string): number {
    return this.getInteger(key) || 0;
  }

  incrementCounter(key: string, step?: number | string): void {
    const added = integerIn(step);
    this.writeInteger(key, this.getCounterValue(key) + (added === false ? 1 : added));
  }

  isFlagSet(key: string): boolean {
    return this.getString(key) === 'true';
  }

  /** Sets the flag, unless the value is `false` or "false". Even 0 sets it. */
  setFlag(key: string, value?: unknown, priority?: Priority): boolean {
    return this.writeString(key, value === false || value === 'false' ? 'false' : 'true', priority);
  }

  deleteItem(key: string): void {
    if (!this.canAccessLocalStorage()) return;
    if (this.key_priority) this.key_priority = withoutKey(key, this.key_priority);
    this.notifyWatchers(key, (watcher, old) => watcher.respondToLocalStorageDeletion(key, old));
    localStorage.removeItem(key);
  }

  clear(): void {
    this.key_priority &&= {};
    try {
      localStorage.clear();
    } catch (error) {
      this.logger.warn('LocalStorage :: clear error', { error });
    }
  }

  /** Notifies the watcher just before one of the keys changes. Watchers stay until the page reloads. */
  watchLocalStorage(keys: string | string[], watcher: StorageWatcher): void {
    for (const key of [keys].flat()) this.observed_keys.set(key, [...(this.observed_keys.get(key) ?? []), watcher]);
  }

  /** Fills the storage, so that developers can try out the game with a full one. */
  fill(priority: Priority = 'low'): void {
    if (this.config.fetch('env') !== 'dev') {
      this.logger.log('LocalStorage :: fill runs in the development environment only');
      return;
    }
    const text = 'x'.repeat(5000);
    const level = PRIORITIES.includes(priority) ? priority : 'low';
    let count = 0;
    while (this.writeString(String(count), text, level)) count++;
    const megabytes = (count * text.length) / 1024 / 1024;
    this.logger.log(`LocalStorage :: Inserted ${megabytes} Mbytes in ${count} iterations`);
  }

  private write(key: string, value: unknown, text: string, priority?: Priority): boolean {
    if (!this.canAccessLocalStorage()) return false;
    this.notifyWatchers(key, (watcher, old) => watcher.respondToLocalStorageChange(key, value, old));
    return this.store(key, text, priority && PRIORITIES.includes(priority) ? priority : 'default');
  }

  private store(key: string, text: string, priority: Priority, triesLeft = 4): boolean {
    try {
      localStorage.setItem(key, text);
      if (this.key_priority) this.recordPriority(key, text.length, priority);
      return true;
    } catch (error) {
      if (!this.managed_mode || !isFull(error)) {
        this.logger.warn('LocalStorage :: write error', { key, error });
        return false;
      }
    }
    this.evictBelow(priority);
    if (triesLeft === 0) return false;
    this.logger.log(`LocalStorage :: Re-attempting to write value under ${key}. ( ${triesLeft - 1} tries left )`);
    return this.store(key, text, priority, triesLeft - 1);
  }

  /** Records a key's priority in place of any earlier one, which might get the value deleted too soon. */
  private recordPriority(key: string, len: number, priority: Priority): void {
    const priorities = withoutKey(key, this.key_priority || {});
    priorities[priority] = [...(priorities[priority] ?? []), { key, len }];
    localStorage.setItem(PRIORITIES_KEY, JSON.stringify(priorities));
    this.key_priority = priorities;
  }

  /** Deletes the largest value of the lowest priority in use, if that is lower than the given one. */
  private evictBelow(priority: Priority): void {
    const priorities = this.key_priority || {};
    const lower = PRIORITIES.slice(0, PRIORITIES.indexOf(priority));
    const entries = lower.map((name) => priorities[name] ?? []).find((list) => list.length > 0);
    if (!entries) return;
    const { key } = entries.reduce((largest, entry) => (entry.len >= largest.len ? entry : largest));
    this.deleteItem(key);
    localStorage.setItem(PRIORITIES_KEY, JSON.stringify(this.key_priority));
    this.logger.log(`LocalStorage :: Evicted ${key} from LocalStorage`);
  }

  private notifyWatchers(key: string, notify: (watcher: StorageWatcher, old: string | false) => void): void {
    const watchers = this.observed_keys.get(key);
    if (!watchers) return;
    const old = this.getString(key);
    for (const watcher of watchers) notify(watcher, old);
  }
}

function canWrite(): boolean {
  try {
    localStorage.setItem('test', 'true');
    return true;
  } catch {
    return false;
  }
}

function storedPriorities(): KeysByPriority {
  try {
    return (JSON.parse(localStorage.getItem(PRIORITIES_KEY) ?? '{}') as KeysByPriority | null) ?? {};
  } catch {
    return {};
  }
}

function withoutKey(key: string, priorities: KeysByPriority): KeysByPriority {
  const lists = Object.entries(priorities).map(([priority, list]) => [
    priority,
    list.filter((entry) => entry.key !== key),
  ]);
  return Object.fromEntries(lists);
}

/** Returns the integer that a value's text begins with, or false. */
function integerIn(value: unknown): number | false {
  // biome-ignore lint/correctness/useParseIntRadix: a leading 0x means hexadecimal digits
  const integer = Number.parseInt(String(value));
  return Number.isNaN(integer) ? false : integer;
}

const isFull = (error: unknown): boolean => error instanceof DOMException && error.name === 'QuotaExceededError';
