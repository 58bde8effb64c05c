import { expect, test } from 'vitest';
import { lacking } from './settings';

test('settings that a release forgot are named', () => {
  const local = { env: 'prod', apps: { id: 'a', ios: '1' }, chat: { http: 'b' } };
  expect(lacking(local, { env: 'prod', apps: { id: 'x', ios: 5 }, chat: null })).toEqual(['apps.ios', 'chat']);
  expect(lacking(local, { ...local, more: true })).toEqual([]);
});
