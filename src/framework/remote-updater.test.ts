import { keygen, sign } from '@noble/ed25519';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, sumOf } from '../platform';
import { MemoryFiles } from '../testing/files';
import { openPage } from '../testing/page';
import { serve } from '../testing/server';
import type { Framework } from './index';

const FILES = ['js/framework.js', 'html/templates.html', 'js/game.js', 'css/game.css', 'lang/en.json'];
/**
 * The order of these keys matters: running() returns the texts in this order, which differs from
 * that of FILES.
 */
const OLD = {
  'data/scripts/framework.js': 'old',
  'data/scripts/game.js': 'old',
  'data/styles/game.css': 'old',
  'data/templates/templates.html': 'old',
  'data/language/en.json': 'old',
};
const ours = keygen();

let framework: Framework;
let files: MemoryFiles;
/** The content network's responses, by path below the version's folder. */
let network: Record<string, () => Response>;
const asked = () => vi.mocked(fetch).mock.calls.map(([address]) => String(address));
const running = () => Object.keys(OLD).map((path) => files.texts.get(path));

function publish(version: string, { secretKey } = ours): void {
  // The sums are keyed by the bare file name, as the updater looks them up: "js/game.js" is listed
  // as "game.js".
  const sums = Object.fromEntries(FILES.map((file) => [file.split('/')[1], sumOf(utf8ToBytes(`new ${file}`))]));
  const list = JSON.stringify({ version, sums });
  // The signature covers the exact text of the list, so that text is sent as a string inside the
  // answer and not as a nested object.
  const signature = bytesToHex(sign(utf8ToBytes(list), secretKey));
  network = { 'content.json': () => Response.json({ list, signature }) };
  for (const file of FILES) network[file] = () => new Response(`new ${file}`);
}

async function open(client: string, server: string): Promise<void> {
  files = new MemoryFiles(OLD);
  const device = { platform: 'Android', model: '', version: '', manufacturer: '', uuid: '' };
  framework = await openPage({ device, files });
  framework.setConfig('version', client);
  framework.setConfig('framework_settings', { base_url: 'http://server.test/' });
  framework.setConfig('deployment_settings', {
    root_cdn_url: 'https://cdn.test/',
    ftp_root_dir: 'skarn/',
    public_key: bytesToHex(ours.publicKey),
  });
  serve({ [`http://server.test/version/${client}/android` as 'http://']: { current: server } });
  vi.spyOn(window, 'fetch').mockImplementation(async (address) => {
    // An address outside this version's folder keeps its full length, matches no entry and gets
    // the 404 below. A wrong platform, environment or version in the address therefore makes the
    // download fail.
    const file = String(address).replace(`https://cdn.test/skarn/android/prod/${server}/`, '');
    return network[file]?.() ?? new Response('not found', { status: 404 });
  });
}

beforeEach(async () => {
  vi.spyOn(page, 'reload').mockReturnValue();
  publish('3.34.3.1');
  await open('3.34.3.0', '3.34.3.1');
});
afterEach(() => vi.restoreAllMocks());

test('newer content replaces the old files, then the page reloads', async () => {
  const progress = vi.fn();
  framework.qUpdate(progress);
  // After a successful update the promise of qUpdate never settles, so awaiting it would hang the
  // test. The reload is the last step and marks the end.
  await vi.waitFor(() => expect(page.reload).toHaveBeenCalled());

  const folder = 'https://cdn.test/skarn/android/prod/3.34.3.1/';
  // The signed list has to be requested first, then each file once.
  expect(asked()).toEqual(['content.json', ...FILES].map((file) => folder + file));
  // The indexes translate from the order of FILES to that of OLD: the second key of OLD is
  // game.js, which is entry 2 of FILES.
  expect(running()).toEqual([0, 2, 3, 1, 4].map((index) => `new ${FILES[index]}`));
  expect(progress).toHaveBeenLastCalledWith('Downloading Updates', '100% Complete');
  expect({ ...localStorage }).toMatchObject({ remote_updated: 'true' });
  expect(localStorage.getItem('content_incomplete')).toBeNull();
});

const cutOff = () =>
  new Response(
    new ReadableStream({
      // Three bytes arrive before the stream fails, so the error comes while the body is being
      // read and not from fetch itself.
      start(answer) {
        answer.enqueue(utf8ToBytes('new'));
        answer.error(new TypeError('connection lost'));
      },
    }),
  );

test.each<[string, () => void]>([
  ['is cut off', () => (network['css/game.css'] = cutOff)],
  ['is incomplete', () => (network['lang/en.json'] = () => new Response('new lang'))],
  ['is empty', () => (network['js/game.js'] = () => new Response(''))],
  ['is missing', () => delete network['js/game.js']],
  ['has no list', () => delete network['content.json']],
  ['is signed with another key', () => publish('3.34.3.1', keygen())],
  ['comes with the list of an older version', () => publish('3.34.3.0')],
  ['is not encrypted', () => framework.setConfig('deployment_settings', { root_cdn_url: 'http://cdn.test/' })],
])('nothing is replaced when the download %s', async (_, spoil) => {
  spoil();
  await expect(framework.qUpdate(() => {})).rejects.toBeDefined();
  // The set reduces the five texts to their distinct values, so a single replaced file would add a
  // second entry.
  expect(new Set(running())).toEqual(new Set(['old']));
  expect(localStorage.getItem('remote_updated')).toBeNull();
});

test('an interrupted update leaves a flag for the next start', async () => {
  // Taken before the spy is installed; otherwise the mock would call itself for the folders it
  // lets through.
  const move = files.moveFile.bind(files);
  vi.spyOn(files, 'moveFile').mockImplementation(async (path, folder, name) => {
    if (folder === 'data/styles/') throw new Error('the device is full');
    return move(path, folder, name);
  });
  await expect(framework.qUpdate(() => {})).rejects.toThrow('full');
  expect(localStorage.getItem('content_incomplete')).toBe('true');
});

test('nothing is downloaded if the storage cannot be used', async () => {
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('private browsing', 'SecurityError');
  });
  // The page from beforeEach was opened while storage still worked, so another is opened with the
  // failing one.
  await open('3.34.3.0', '3.34.3.1');
  expect([await framework.qUpdate(() => {}), asked()]).toEqual([true, []]);
});

test.each([
  ['3.34.3.0', '3.34.3.2', {}, true],
  ['3.34.3.9', '3.34.3.10', {}, true],
  ['3.34.3.2', '3.35.0.0', {}, false],
  ['3.34.3.0', '3.34.3', {}, false],
  ['3.34.3.0', '', {}, false],
  ['3.34.3.0', 4 as never, {}, false],
  ['3.34.3.0', '3.34.3.2', { local_only: true }, false],
  ['3.34.3.0', '3.34.3.2', { remote_updated: true }, false],
])('client version %s, server version %s and settings %o: update %s', async (client, server, flags, updates) => {
  await open(client, server);
  framework.setConfig('framework_settings', { base_url: 'http://server.test/', ...flags });
  // Nothing is published for these versions, so any attempt to update fails.
  const outcome = await framework.qUpdate(() => {}).catch(() => 'tried');
  // A rejected update becomes "tried", while a skipped one resolves with true.
  expect(outcome).toBe(updates ? 'tried' : true);
});
