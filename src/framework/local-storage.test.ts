import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { platform } from '../platform';
import { Config } from './config';
import { LocalStorage, type Priority } from './local-storage';
import { Logger } from './logger';

const reports: unknown[][] = [];

/** Returns the storage as after a reload of the page. */
function newStorage(managed = false): LocalStorage {
  const config: Config = new Config(platform, () => logger);
  const logger = new Logger(platform, config);
  config.setValue('framework_settings', { local_storage_managed_mode: String(managed) });
  return new LocalStorage(config, logger);
}

/** Limits the storage to 1500 characters. Real ones hold millions. */
function limitStore(): void {
  const setItem = Storage.prototype.setItem;
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(function (this: Storage, key, text) {
    const others = Object.entries(this).filter(([other]) => other !== key);
    if ([...others, [key, text]].flat().join('').length > 1500) throw new DOMException('', 'QuotaExceededError');
    setItem.call(this, key, text);
  });
}

beforeEach(() => {
  const captureMessage = (...report: unknown[]) => void reports.push(report);
  window.deviceShell = { crashReports: { captureMessage } as never };
});
afterEach(() => {
  vi.restoreAllMocks();
  localStorage.clear();
  reports.length = 0;
  delete window.deviceShell;
});

test('stored values survive a restart', () => {
  const before = newStorage();
  before.writeString('empty', '');
  before.writeObject('auth', { fb: { id: 7 } });
  before.writeInteger('coins', '12abc');
  before.setFlag('sound');
  before.setFlag('music', 0);
  before.setFlag('push', 'false');

  const after = newStorage();
  expect(after.getString('empty')).toBe('');
  expect(after.getObject('auth')).toEqual({ fb: { id: 7 } });
  expect([after.getString('coins'), after.getInteger('coins')]).toEqual(['12abc', 12]);
  expect(['sound', 'music', 'push', 'missing'].map((key) => after.isFlagSet(key))).toEqual([true, true, false, false]);
  expect([after.getString('missing'), after.getInteger('missing'), after.getCounterValue('missing')]).toEqual([
    false,
    false,
    0,
  ]);
});

test('text that does not begin with an integer is refused, and the old value stays', () => {
  const storage = newStorage();
  storage.writeInteger('level', 4);
  expect(storage.writeInteger('level', 'five')).toBe(false);
  expect(storage.getInteger('level')).toBe(4);
});

test.each([
  [undefined, undefined, 1],
  [undefined, '5', 5],
  ['3', 'x', 4],
  ['3', 0, 3],
  ['none', 2, 2],
])('a counter with the stored value %j, incremented by %j, is %i', (stored, step, sum) => {
  if (stored) localStorage.setItem('visits', stored);
  const storage = newStorage();
  storage.incrementCounter('visits', step);
  expect(storage.getCounterValue('visits')).toBe(sum);
});

test('invalid JSON stays stored, and is reported without quoting it', () => {
  localStorage.setItem('saved_auth', '{"access_token": hush');
  expect(newStorage().getObject('saved_auth')).toBe(false);
  expect(reports).toEqual([
    ['LocalStorage :: getObject error', expect.objectContaining({ key: 'saved_auth' }), 'warning'],
  ]);
  expect(JSON.stringify(reports)).not.toContain('hush');
  expect(localStorage.getItem('saved_auth')).toBe('{"access_token": hush');
});

test('a storage that refuses the first write is not used any more', () => {
  localStorage.setItem('name', 'Ylva');
  const watcher = { respondToLocalStorageChange: vi.fn(), respondToLocalStorageDeletion: vi.fn() };
  vi.spyOn(Storage.prototype, 'setItem').mockImplementationOnce(() => {
    throw new DOMException('', 'SecurityError');
  });
  const storage = newStorage();
  storage.watchLocalStorage('name', watcher);

  expect(storage.canAccessLocalStorage()).toBe(false);
  expect(storage.getString('name')).toBe(false);
  expect(storage.writeString('name', 'Runa')).toBe(false);
  storage.deleteItem('name');
  expect(localStorage.getItem('name')).toBe('Ylva');
  expect(watcher.respondToLocalStorageChange).not.toHaveBeenCalled();
  expect(watcher.respondToLocalStorageDeletion).not.toHaveBeenCalled();
});

test('watchers receive the new value before it replaces the old one', () => {
  const storage = newStorage();
  const heard: unknown[] = [];
  storage.writeObject('bag', { gold: 1 });
  storage.watchLocalStorage(['bag', 'other'], {
    respondToLocalStorageChange: (...news) => heard.push([...news, storage.getString('bag')]),
    respondToLocalStorageDeletion: (...news) => heard.push(news),
  });
  storage.writeObject('bag', { gold: 2 });
  storage.deleteItem('bag');
  expect(heard).toEqual([
    ['bag', { gold: 2 }, '{"gold":1}', '{"gold":1}'],
    ['bag', '{"gold":2}'],
  ]);
  expect(storage.getString('bag')).toBe(false);
});

test.each([true, false])(
  'priorities are stored only in managed mode (%s), even after clearing the storage',
  (managed) => {
    const storage = newStorage(managed);
    storage.writeString('name', 'Ylva');
    storage.clear();
    storage.writeString('name', 'Runa');
    expect(localStorage.getItem('_key_priority_hash') !== null).toBe(managed);
  },
);

test('writing to a full storage returns false, is reported and keeps the old value', () => {
  const storage = newStorage();
  storage.writeString('name', 'Ylva');
  limitStore();
  expect(storage.writeString('name', 'y'.repeat(2000))).toBe(false);
  expect(storage.getString('name')).toBe('Ylva');
  expect(reports).toHaveLength(1);
});

test.each<[Priority, boolean, string[]]>([
  ['high', true, ['short', 'important']],
  ['low', false, ['short', 'long', 'important']],
])('in managed mode, writing with the priority %s deletes only values of lower priorities', (priority, done, left) => {
  limitStore();
  const storage = newStorage(true);
  storage.writeString('important', 'x'.repeat(500), 'low');
  storage.writeString('important', 'x'.repeat(500), 'critical');
  storage.writeString('short', 'x'.repeat(10), 'low');
  storage.writeString('long', 'x'.repeat(400), 'low');

  const restarted = newStorage(true);
  expect(restarted.writeString('new', 'x'.repeat(500), priority)).toBe(done);
  expect(['short', 'long', 'important'].filter((key) => localStorage.getItem(key))).toEqual(left);
  expect(localStorage.getItem('new') !== null).toBe(done);
});
