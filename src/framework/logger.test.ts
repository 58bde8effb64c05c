import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { CrashReports } from '../platform/crash-reports';
import { openPage } from '../testing/page';
import type { Framework } from './index';

const captureMessage = vi.fn();
const shown = vi.fn();
let framework: Framework;

beforeEach(async () => {
  framework = await openPage({
    crashReports: { captureMessage, captureException: () => {} } as unknown as CrashReports,
    build: { buildNumber: '77' },
  });
  framework.setConfig('version', '3.1.0.9');
  for (const name of ['log', 'warn', 'info', 'error'] as const) vi.spyOn(console, name).mockImplementation(shown);
});
afterEach(() => {
  vi.restoreAllMocks();
  captureMessage.mockClear();
  shown.mockClear();
});

test.each([
  ['warn', 'warning', { id: 7, pass: 'hunter2' }, { id: 7 }],
  ['err', 'error', 'too late', { detail: 'too late' }],
  ['info', 'info', ['a', { access_token: 'x' }], { detail: ['a', {}] }],
] as const)('%s sends a report with the versions and without credentials', (operation, level, data, extra) => {
  framework[operation]('Shop :: oops', data);
  expect(captureMessage).toHaveBeenCalledWith('Shop :: oops', { ...extra, version: '3.1.0.9', build: '77' }, level);
  expect(shown).not.toHaveBeenCalled();
});

test('an exception is shown without credentials', () => {
  const fn = () => {
    throw new Error('pass=hunter2 is wrong');
  };
  framework.newCallback({ fn, scope: { framework }, args: [] }).execute();
  expect(shown.mock.calls.flat().at(-1)).toBe('Error: pass=… is wrong');
});

test('messages are written to the console only after the monitor was turned on', () => {
  framework.log('before');
  framework.activeMonitor();
  framework.log({ name: 'Ylva', auth_secret: 'x' });
  framework.warn('Shop :: oops', { id: 7 });
  expect(shown.mock.calls.flat().slice(-3)).toEqual([
    '{"name":"Ylva"}',
    'Shop :: oops',
    '{"id":7,"version":"3.1.0.9","build":"77"}',
  ]);
  expect(shown.mock.calls.flat()).not.toContain('before');
});
