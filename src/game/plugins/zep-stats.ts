import type { Framework } from '../../framework/index';

/** Counts and lists by name. A count may be stored as text. */
type Table = Record<string, unknown>;
type Database = Record<string, Table>;

/** Counters and lists about the player's actions, stored on the device. */
class Stats {
  framework!: Framework;
  /** Each database is read once and saved as a whole after every change. */
  private databases = new Map<string, Database>();

  init(framework: Framework): void {
    this.framework = framework;
  }

  isDisabled(): boolean {
    return this.framework.isInPrivateMode();
  }

  async qIncrementCount(database: string, table: string, name: string, amount: number | string): Promise<true> {
    return this.change(database, table, name, (count) => (integerIn(count) || 0) + (integerIn(amount) || 0));
  }

  async qFetchCount(database: string, table: string, name: string): Promise<number | false> {
    return integerIn(this.table(database, table)[name]);
  }

  async qResetCount(database: string, table: string, name: string): Promise<true> {
    return this.change(database, table, name, () => 0);
  }

  async qUpdateAggregateEntry(database: string, table: string, name: string, value: unknown): Promise<true> {
    return this.change(database, table, name, (entry) => [...listIn(entry), value]);
  }

  async qFetchAggregatedEntries(database: string, table: string, name: string): Promise<unknown[]> {
    return listIn(this.table(database, table)[name]);
  }

  async qResetAggregatedEntries(database: string, table: string, name: string): Promise<true> {
    return this.change(database, table, name, () => []);
  }

  private change(database: string, table: string, name: string, next: (entry: unknown) => unknown): true {
    const entries = this.table(database, table);
    entries[name] = next(entries[name]);
    this.framework.writeObject(storageKey(database), this.database(database));
    return true;
  }

  private table(database: string, name: string): Table {
    return (this.database(database)[name] ??= {});
  }

  private database(name: string): Database {
    const known = this.databases.get(name);
    if (known) return known;
    const stored = this.framework.getObject<Database>(storageKey(name));
    const database = typeof stored === 'object' && stored !== null ? stored : {};
    this.databases.set(name, database);
    return database;
  }
}

const storageKey = (database: string): string => `zep_stats_db::${database}`;
const listIn = (entry: unknown): unknown[] => (Array.isArray(entry) ? entry : []);

/** Returns the integer at the start of a value's text, or false if there is none. */
function integerIn(value: unknown): number | false {
  const integer = Number.parseInt(String(value), 10);
  return Number.isNaN(integer) ? false : integer;
}

export const ZEPStats = new Stats();
