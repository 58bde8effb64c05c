import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { openPage } from '../testing/page';
import type { Framework } from './index';

let framework: Framework;
let started: string[];

/** Adds global plug-ins that record the order in which they start. */
function plugins(...names: string[]): void {
  for (const name of names) vi.stubGlobal(name, { init: () => void started.push(name) });
}
const load = (...keys: string[]) => {
  framework.setConfig('framework_modules', keys);
  return framework.qLoadOptionalModules(framework);
};

beforeEach(async () => {
  framework = await openPage();
  framework.deleteModules();
  started = [];
});
afterEach(() => vi.unstubAllGlobals());

test('plug-ins start one by one, from the last listed to the first', async () => {
  plugins('ZEPTimer', 'ZEPShare');
  const qInit = async () => {
    await Promise.resolve();
    started.push('ZEPMedia');
  };
  vi.stubGlobal('ZEPMedia', { qInit, init: () => started.push('never') });
  await load('zep_timer', 'zep_media', 'zep_local_notification', 'zep_share');
  expect(started).toEqual(['ZEPShare', 'ZEPMedia', 'ZEPTimer']);
  expect([framework.isModuleLoaded('ZEPMedia'), framework.isModuleRegistered('zep_media')]).toEqual([true, true]);
});

test.each([
  ['is missing', undefined],
  ['refuses to start', { qInit: () => Promise.reject('no device') }],
])('no further plug-ins are loaded after one that %s', async (_case, plugin) => {
  plugins('ZEPTimer', 'ZEPShare');
  vi.stubGlobal('ZEPMedia', plugin);
  await expect(load('zep_timer', 'zep_media', 'zep_share')).rejects.toBe('module_load_error');
  expect(started).toEqual(['ZEPShare']);
  expect([framework.isModuleLoaded('ZEPShare'), framework.isModuleLoaded('ZEPMedia')]).toEqual([true, false]);
});

test('calling a plug-in returns its result, or false if the plug-in is missing', async () => {
  const oops = new Error('oops');
  vi.stubGlobal('ZEPStats', {
    name: 'stats',
    init() {},
    isDisabled(this: { name: string }) {
      return this.name;
    },
    qFetchCount: async (...args: unknown[]) => args,
    qResetCount: () => Promise.reject(oops),
  });
  expect(framework.plugin('ZEPStats', 'isDisabled')).toBe(false);
  await expect(framework.qPlugin('ZEPStats', 'qFetchCount', ['db', 'table', 'fights'])).rejects.toBe(false);

  await load('zep_stats');
  expect(framework.plugin('ZEPStats', 'isDisabled')).toBe('stats');
  expect(framework.plugin('ZEPStats', 'qIncrementCount', ['db', 'table', 'fights', 1])).toBe(false);
  expect(await framework.qPlugin('ZEPStats', 'qFetchCount', ['db', 'table', 'fights'])).toEqual([
    'db',
    'table',
    'fights',
  ]);
  await expect(framework.qPlugin('ZEPStats', 'qResetCount', ['db', 'table', 'fights'])).rejects.toBe(oops);
  await expect(framework.qPlugin('ZEPStats', 'isDisabled')).rejects.toThrow(TypeError);
});

test('a shared object is created once, by the first call that names its class', () => {
  const key = 'player' as never;
  class User {}
  vi.stubGlobal('User', User);
  expect(framework.fetchObject(key)).toBe(false);
  expect(framework.fetchObject(key, 'NoSuchClass' as never)).toBe(false);
  const user = framework.fetchObject(key, 'User' as never);
  expect(user).toBeInstanceOf(User);
  expect(framework.fetchObject(key)).toBe(user);
  framework.deleteObject(key);
  expect(framework.fetchObject(key)).toBe(false);
});
