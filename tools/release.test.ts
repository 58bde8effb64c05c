import { generateKeyPairSync } from 'node:crypto';
import { mkdir, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { buildAll } from './build';
import { checkApp } from './release';
import { chosenSettings } from './settings';

const newKey = () => generateKeyPairSync('ed25519').privateKey;

async function newFolder(): Promise<string> {
  const folder = await mkdtemp(join(tmpdir(), 'release-'));
  onTestFinished(() => rm(folder, { recursive: true }));
  onTestFinished(() => void vi.unstubAllEnvs());
  return folder;
}

test('content is released only if the app has the same scripts and the same key', async () => {
  const folder = await newFolder();
  let key = newKey();
  const file = join(folder, 'release.json');
  await writeFile(file, '{"version": "3.34.3.0", "public_key": "", "app_scripts": ""}');
  await mkdir(join(folder, 'scripts'));
  const settings = chosenSettings();
  await writeFile(join(folder, 'scripts/sockets.js'), 'connect()');
  const release = async (version: string, libraries: string, source_maps = 'https://players.example.com/maps/') => {
    await writeFile(join(folder, 'scripts/libraries.js'), libraries);
    await writeFile(join(folder, 'scripts/boot.js'), `boot("${source_maps}")`);
    await writeFile(join(folder, 'live.json'), JSON.stringify({ ...settings, source_maps }));
    return checkApp(folder, version, key, file);
  };

  // Local builds are neither checked nor recorded.
  await release('3.34.3.1', 'vibrate()');
  vi.stubEnv('SETTINGS', join(folder, 'live.json'));
  await expect(release('3.34.3.1', 'vibrate()')).rejects.toThrow('build version 3.34.3.0 first');
  await release('3.34.3.0', 'vibrate()');
  expect(JSON.parse(await readFile(file, 'utf8')).version).toBe('3.34.3.0');
  await release('3.34.3.1', 'vibrate()');
  await release('3.34.3.10', 'vibrate()', 'https://testers.example.com/maps/');
  await expect(release('3.34.3.10', 'vibrate(); glow()')).rejects.toThrow('Content 3.34.3.10 needs a new app');
  await writeFile(join(folder, 'scripts/sockets.js'), 'connectAnew()');
  await expect(release('3.34.3.10', 'vibrate()')).rejects.toThrow('Content 3.34.3.10 needs a new app');
  await writeFile(join(folder, 'scripts/sockets.js'), 'connect()');
  key = newKey();
  await expect(release('3.34.3.10', 'vibrate()')).rejects.toThrow('CONTENT_KEY names another');
});

test('a failed build leaves the previous one unchanged', async () => {
  const folder = await newFolder();
  const files = ['www/index.html', 'maps/game.js.map', 'content/list.json'].map((name) => join(folder, name));
  for (const file of files) {
    await mkdir(dirname(file));
    await writeFile(file, 'good');
  }
  await writeFile(join(folder, 'live.json'), JSON.stringify(chosenSettings()));
  await writeFile(join(folder, 'content.pem'), newKey().export({ type: 'pkcs8', format: 'pem' }));
  vi.stubEnv('SETTINGS', join(folder, 'live.json'));
  vi.stubEnv('CONTENT_KEY', join(folder, 'content.pem'));
  // The build fails because the key isn't that of a released app.
  const built = buildAll(join(folder, 'www'), '3.34.3.1', join(folder, 'content'));
  await expect(built).rejects.toThrow('recorded in release.json');
  for (const file of files) expect(await readFile(file, 'utf8')).toBe('good');
});
