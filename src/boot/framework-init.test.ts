import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Framework } from '../framework/index';
import { page, platform } from '../platform';
import { MemoryFiles } from '../testing/files';
import { FrameworkInit } from './framework-init';
import type { AppConfig } from './page';

const BUILD = { appVersion: '4.1', buildNumber: '77' };
const KNOWN = { current_version: '4.1', build_version: '77' };

/** Returns a framework script that can be told apart by its name. */
const script = (name: string) => `data:text/javascript,window.framework={name:'${name}',qInit:async()=>true}//`;

let appConfig: AppConfig;
let files: MemoryFiles;

/** Starts the game, and returns the framework's name and the mode that the game receives. */
function boot(): Promise<[name: string, mode: string]> {
  return new Promise((resolve) => {
    FrameworkInit.boot(appConfig, (framework, mode) => resolve([(framework as { name?: string }).name ?? '', mode]));
  });
}

/** Waits for the reload that follows a second after a failed start. */
const pageReloaded = () =>
  vi.waitFor(() => {
    vi.advanceTimersByTime(1000);
    expect(page.reload).toHaveBeenCalled();
  });

/** Resets the page as a reload does. */
function reload(): void {
  vi.clearAllTimers();
  appConfig = { framework_settings: { local_only: false } } as AppConfig;
  window.framework = { name: 'packaged', qInit: async () => true } as unknown as Framework;
}

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setInterval'] });
  localStorage.clear();
  document.body.innerHTML = '<div id="framework_code_container"></div>';
  files = new MemoryFiles();
  files.dataDirectory = script('updated');
  window.deviceShell = { build: BUILD, files };
  vi.spyOn(page, 'reload').mockImplementation(reload);
  vi.spyOn(console, 'error').mockReturnValue();
  reload();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  window.deviceShell = undefined;
});

test.each<[string, Record<string, string>, [string, string], object]>([
  ['on an ordinary start', KNOWN, ['updated', 'updated'], { build_updated: false, local_only: false }],
  ['after the installation', {}, ['packaged', 'local'], { build_updated: true }],
  ['after an update of the app', { ...KNOWN, build_version: '76' }, ['packaged', 'local'], { build_updated: true }],
  [
    'after an interrupted content update',
    { ...KNOWN, content_incomplete: 'true' },
    ['packaged', 'local'],
    { build_updated: true },
  ],
  ['after a failed start', { ...KNOWN, force_local_only: 'true' }, ['packaged', 'local'], { local_only: true }],
  ['after a content update', { ...KNOWN, remote_updated: 'true' }, ['updated', 'updated'], { remote_updated: true }],
])('the right framework runs %s', async (_, stored, handed, expected) => {
  for (const [key, text] of Object.entries(stored)) localStorage.setItem(key, text);
  expect(await boot()).toEqual(handed);
  expect(appConfig.framework_settings).toMatchObject(expected);
  expect({ ...localStorage }).toMatchObject(KNOWN);
  expect(localStorage.getItem('force_local_only')).toBeNull();
  expect(localStorage.getItem('remote_updated')).toBeNull();
});

test('the packaged framework runs until the files of a new build are in place', async () => {
  await boot();
  reload();
  expect(await boot()).toEqual(['packaged', 'local']);
  reload();
  localStorage.removeItem('content_incomplete');
  expect(await boot()).toEqual(['updated', 'updated']);
});

test('browsers run the packaged framework', async () => {
  window.deviceShell = undefined;
  expect(await boot()).toEqual(['packaged', 'local']);
  expect(appConfig.framework_settings.local_only).toBe(true);
  expect(localStorage).toHaveLength(0);
});

test.each([
  ['is missing', 'http://localhost:1/', 'unable_to_load_framework'],
  ['is cut off', 'data:text/javascript,//', 'undefined_updated_framework'],
  ['fails to start', "data:text/javascript,window.framework={qInit:()=>Promise.reject('why')}//", 'why'],
])('if the updated framework %s, the next start uses the packaged one', async (_, dataDirectory, reason) => {
  Object.assign(localStorage, KNOWN);
  files.dataDirectory = dataDirectory;
  boot();
  await pageReloaded();
  expect(console.error).toHaveBeenCalledWith(expect.stringContaining(reason));
  expect(await boot()).toEqual(['packaged', 'local']);
});

test('failed starts are reported only once per installation', async () => {
  const captureException = vi.fn();
  window.deviceShell = { crashReports: { ...platform.crashReports, captureException } as never };
  window.framework = { qInit: () => Promise.reject('fs_init_error') } as unknown as Framework;
  boot();
  await pageReloaded();
  expect(captureException.mock.calls).toEqual([[new Error('unable_to_init_local_framework fs_init_error')]]);
});
