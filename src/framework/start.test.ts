/*
 * Starts the framework on a simulated device whose package and data folder hold different copies
 * of the game. Each copy carries the name of its folder, so origins can tell which one the
 * configuration, styles, templates and language file came from. The tests cover the normal start,
 * the rebuild of the data folder from the package, a full device, a slow script and a missing
 * connection. One more test covers reading the local time.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import html from '../../index.html?raw';
import { AppConfig } from '../game/config';
import { MemoryFiles } from '../testing/files';
import { openPage } from '../testing/page';
import { serve } from '../testing/server';
import type { Framework } from './index';

const DEVICE = { platform: 'iOS', model: '', version: '', manufacturer: '', uuid: '' };

/**
 * A listed file whose address leads nowhere, so loading it as a script fails.
 */
const UNLOADABLE = { name: 'game.js', isFile: true, isDirectory: false, address: 'blob:none' };

/** Returns a game script whose configuration names the folder it came from. */
const game = (env: string) => `
  window.AppConfig = { version: '1', env: '${env}', framework_modules: [], framework_settings: { base_url: 'http://${env}.test/' } };`;
/**
 * The framework script throws if it is run, because the framework under test is already loaded by
 * openPage.
 */
const content = (root: string, env: string) => ({
  [`${root}scripts/framework.js`]: 'throw new Error("only the loader runs this")',
  [`${root}scripts/game.js`]: game(env),
  [`${root}styles/game.css`]: `body { --from: ${env} }`,
  [`${root}templates/templates.html`]: `<script type="text/x-mustache" id="row"><td>${env}</td></script>`,
  [`${root}language/en.json`]: `"${env}"`,
});

let framework: Framework;
let files: MemoryFiles;

/**
 * The flags go into framework_settings, where a real start would find them as
 * "framework.local_only" and the like.
 */
const start = (flags = {}) => {
  const settings = { ...AppConfig.framework_settings, base_url: 'http://package.test/', ...flags };
  return framework.qInit({ ...AppConfig, framework_settings: settings });
};
/** Returns the folder that each part of the running game, and the stored language file, came from. */
const origins = () => ({
  config: framework.config('env'),
  styles: getComputedStyle(document.body).getPropertyValue('--from'),
  templates: document.getElementById('template_container')?.textContent,
  kept: files.texts.get('data/language/en.json'),
});
/**
 * The expected result when every part comes from the same folder; a mixture of both folders fails
 * the comparison.
 */
const all = (env: string) => ({ config: env, styles: env, templates: `<td>${env}</td>`, kept: `"${env}"` });

beforeEach(async () => {
  files = new MemoryFiles({ ...content('app/www/', 'package'), ...content('data/', 'data') });
  framework = await openPage({ device: DEVICE, files });
  // The start needs the page's own loading panel and containers, so the part of index.html after
  // its head is used.
  document.body.innerHTML = html.split('</head>')[1] ?? '';
  // Client and server both report "1". Without a fourth number both count as 0, so no start here
  // downloads an update. Both hosts answer because the loaded game script brings its own base_url.
  const version = { current: '1' };
  serve({ 'http://package.test/version/1/ios': version, 'http://data.test/version/1/ios': version });
});
afterEach(() => {
  vi.restoreAllMocks();
  // A loaded game script overwrites window.AppConfig, which would otherwise leak into the next
  // test.
  Object.assign(window, { AppConfig, deviceShell: undefined });
});

test('a device runs the game from its data folder', async () => {
  document.body.insertAdjacentHTML('beforeend', '<style id="packaged_styles">body { --left-out: 1 }</style>');
  await start({ remote_updated: true });
  expect(origins()).toEqual(all('data'));
  // The packaged styles must be gone, or their rules would mix with those from the data folder.
  expect(getComputedStyle(document.body).getPropertyValue('--left-out')).toBe('');
  // The configuration of the loaded script is used, together with what this start has found out.
  expect(framework.config('framework.remote_updated')).toBe(true);
  // The start was given the package's address; this one can only come from the script in the data
  // folder.
  expect(framework.config('base_url')).toBe('http://data.test/');
  expect(document.getElementById('framework_loading_panel')?.hidden).toBe(true);
});

// The mocks of the last two cases act once, so the first attempt fails and the attempt after the
// rebuild works normally.
test.each<[string, object, () => unknown]>([
  ['after an update of the app', { build_updated: true }, () => localStorage.setItem('_local_images', '{}')],
  ['when only the package may be used', { local_only: true }, () => {}],
  ['when a folder is gone', {}, () => files.deleteFolder('data/styles/')],
  ['when the game script does not load', {}, () => vi.spyOn(files, 'list').mockResolvedValueOnce([UNLOADABLE])],
  ['when the templates cannot be read', {}, () => vi.spyOn(files, 'readText').mockRejectedValueOnce('broken')],
])('the data folder is rebuilt from the package %s', async (_, flags, spoil) => {
  localStorage.setItem('content_incomplete', 'true');
  // Deleting a folder is asynchronous, so the start has to wait for it; the other cases are not
  // affected by the await.
  await spoil();
  await start(flags);
  expect(origins()).toEqual(all('package'));
  expect(localStorage.getItem('_local_images')).toBeNull();
  expect(localStorage.getItem('content_incomplete')).toBeNull();
});

test('on a full device, the game runs from the package, and the next start tries to copy it again', async () => {
  vi.spyOn(files, 'copyFile').mockRejectedValue('the device is full');
  await start({ build_updated: true });
  // No language file is left in the data folder: the old copy is gone and the new one could not be
  // written.
  expect(origins()).toEqual({ ...all('package'), kept: undefined });
  // Reading the file still works, with the text from the package.
  expect(await framework.qReadFile('lang', 'en.json')).toBe('"package"');
  // The flag has to survive this start, since it makes the next one restore the packaged files.
  expect(localStorage.getItem('content_incomplete')).toBe('true');
});

test('a game script that loads too slowly never runs', async () => {
  // Kept from before the spy, so that the mock and the wait further down use the real timer.
  const { setTimeout } = globalThis;
  vi.spyOn(globalThis, 'setTimeout').mockImplementation((run, delay) => {
    // Runs the callback of a 5000 ms timer at once, as if that time had passed before the script
    // could load.
    if (delay === 5000) run();
    return setTimeout(run, delay);
  });
  await framework.qLinkAssetFiles(() => {});
  // Gives a script that is still loading the chance to run late, which the next check would
  // notice.
  await new Promise((resolve) => setTimeout(resolve, 100));
  // Compares identity: a game script that had run would have assigned a new object.
  expect(window.AppConfig).toBe(AppConfig);
});

test('without a connection, the start shows a message and waits', async () => {
  // Both sources have to report no connection, because isConnected accepts either of them.
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  const network = { connectionType: 'none' };
  window.deviceShell = { device: DEVICE, files, network };
  // Not awaited yet, since it stays pending until the connection returns.
  const started = start();
  const text = () => document.getElementById('framework_loading_text')?.textContent;
  expect(text()).toBe('Checking Connection...');
  // The connection is polled every 250 ms, and the first failed poll shows this message.
  await vi.waitFor(() => expect(text()).toBe('No Connection Detected'));
  // Changes the object the page already holds, so the next poll sees it.
  network.connectionType = 'wifi';
  expect(await started).toBe(true);
});

test('the local time is split into hours, minutes and, if present, AM or PM', async () => {
  const at = (time: string) => {
    window.deviceShell = { globalization: { localTime: async () => time, datePattern: async () => undefined } };
    return framework.qGetLocalTime();
  };
  // The hour is not converted to a 24-hour clock: it stays 4, and "PM" is reported separately.
  expect(await at('4:05 PM')).toEqual({ time: '4:05', hour: 4, minute: 5, period: 'PM' });
  expect(await at('16:05')).toEqual({ time: '16:05', hour: 16, minute: 5 });
});
