import type { Config } from './config';
import type { Logger } from './logger';

export type Priority = 'low' | 'medium' | 'default' | 'high' | 'critical';

export interface StorageWatcher {
  respondToLocalStorageChange(key: string, value: unknown, old: string | false): void;
  respondToLocalStorageDeletion(key: string, old: string | false): void;
}

export class LocalStorage {
  constructor(
    private readonly config: Config,
    private readonly logger: Logger,
  ) {}

  canAccessLocalStorage(): boolean {
    throw new Error('not built');
  }
  getString(key: string): string | false {
    throw new Error('not built');
  }
  writeString(key: string, value: string, priority?: Priority): boolean {
    throw new Error('not built');
  }
  getObject<T extends object = Record<string, unknown>>(key: string): T | false {
    throw new Error('not built');
  }
  writeObject(key: string, value: object, priority?: Priority): boolean {
    throw new Error('not built');
  }
  getInteger(key: string): number | false {
    throw new Error('not built');
  }
  writeInteger(key: string, value: number | string, priority?: Priority): boolean {
    throw new Error('not built');
  }
  getCounterValue(key: string): number {
    throw new Error('not built');
  }
  incrementCounter(key: string, step?: number | string): void {
    throw new Error('not built');
  }
  isFlagSet(key: string): boolean {
    throw new Error('not built');
  }
  setFlag(key: string, value?: unknown, priority?: Priority): boolean {
    throw new Error('not built');
  }
  deleteItem(key: string): void {
    throw new Error('not built');
  }
  clear(): void {
    throw new Error('not built');
  }
  watchLocalStorage(keys: string | string[], watcher: StorageWatcher): void {
    throw new Error('not built');
  }
  fill(priority?: Priority): void {
    throw new Error('not built');
  }
}
