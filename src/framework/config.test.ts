import { expect, test } from 'vitest';
import type { Platform } from '../platform';
import { openPage } from '../testing/page';
import type { ConfigKey } from './names';

test('a key with dots reads a group of settings, and missing settings are false', async () => {
  const framework = await openPage();
  framework.setConfig('version', '3.1.0.9');
  framework.setConfig('badge_settings', { poll_interval: 15000, icons: { on: 'a.png' } });
  const read = (key: string) => framework.config(key as ConfigKey) as unknown;
  expect(read('version')).toBe('3.1.0.9');
  expect(read('badge.poll_interval')).toBe(15000);
  expect(read('badge.icons.on')).toBe('a.png');
  expect(read('badge.icons.')).toEqual({ on: 'a.png' });
  for (const key of ['badge', 'badge.speed', 'badge.toString', 'badge.poll_interval.on', 'nothing.at', '']) {
    expect(read(key) === false, key).toBe(true);
  }
});

test('a new group of settings replaces the whole old one, even in the table of the application', async () => {
  const framework = await openPage();
  const table: Record<string, unknown> = { framework_settings: { debug: true, local_only: true }, env: 'prod' };
  framework.loadConfigValues(table);
  framework.extendConfigValues({ framework_settings: { debug: false } as never });
  framework.setConfig('env', 'dev');
  expect(table).toEqual({ framework_settings: { debug: false }, env: 'dev' });
});

test('removing an entry from a returned object does not change the configuration', async () => {
  const framework = await openPage();
  framework.setConfig('ab_testing', { shop: { active_groups: ['a'] } });
  const tests = framework.config('ab_testing' as ConfigKey) as unknown as Record<string, object>;
  delete tests.shop;
  expect(framework.config('ab_testing' as ConfigKey)).toEqual({ shop: { active_groups: ['a'] } });
});

test.each<[string, boolean, string]>([
  ['iOS', false, 'ios'],
  ['Android', false, 'android'],
  ['Android', true, 'amazon-fireos'],
  ['amazon-fireos', false, 'amazon-fireos'],
  ['browser', false, 'web'],
])('%s (Amazon store: %s) is the target %s', async (name, present, target) => {
  const framework = await openPage({ device: { platform: name } as Platform['device'], amazonStore: { present } });
  expect(framework.currentTarget()).toBe(target);
  expect(framework.isNativeApp()).toBe(target !== 'web');
});
