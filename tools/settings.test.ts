/*
 * Checks that settings are compared by name and type, not by value.
 */
import { expect, test } from 'vitest';
import { missingSettings } from './settings';

test('settings that a release lacks are listed', () => {
  const local = { env: 'prod', apps: { id: 'a', ios: '1' }, chat: { http: 'b' } };
  // `ios` is a number instead of a string; null loses `chat` as a whole.
  expect(missingSettings(local, { env: 'prod', apps: { id: 'x', ios: 5 }, chat: null })).toEqual(['apps.ios', 'chat']);
  expect(missingSettings(local, { ...local, more: true })).toEqual([]);
});
