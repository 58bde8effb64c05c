import { mkdir, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { checkAppScripts } from './release';
import { chosenSettings } from './settings';

test('content is released only for an app that has the scripts it was built with', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'release-'));
  onTestFinished(() => rm(folder, { recursive: true }));
  onTestFinished(() => void vi.unstubAllEnvs());
  const file = join(folder, 'release.json');
  await writeFile(file, '{"version": "3.34.3.0", "app_scripts": ""}');
  await mkdir(join(folder, 'scripts'));
  const settings = chosenSettings();
  await writeFile(join(folder, 'scripts/sockets.js'), 'connect()');
  const release = async (version: string, libraries: string, source_maps = 'https://players.example.com/maps/') => {
    await writeFile(join(folder, 'scripts/libraries.js'), libraries);
    await writeFile(join(folder, 'scripts/boot.js'), `boot("${source_maps}")`);
    await writeFile(join(folder, 'live.json'), JSON.stringify({ ...settings, source_maps }));
    return checkAppScripts(folder, version, file);
  };

  // A local build may have any, and notes nothing.
  await release('3.34.3.1', 'vibrate()');
  vi.stubEnv('SETTINGS', join(folder, 'live.json'));
  await expect(release('3.34.3.1', 'vibrate()')).rejects.toThrow('Content 3.34.3.1 needs a new app');
  await release('3.34.3.0', 'vibrate()');
  expect(JSON.parse(await readFile(file, 'utf8')).version).toBe('3.34.3.0');
  await release('3.34.3.1', 'vibrate()');
  await release('3.34.3.10', 'vibrate()', 'https://testers.example.com/maps/');
  await expect(release('3.34.3.10', 'vibrate(); glow()')).rejects.toThrow('Content 3.34.3.10 needs a new app');
  await writeFile(join(folder, 'scripts/sockets.js'), 'connectAnew()');
  await expect(release('3.34.3.10', 'vibrate()')).rejects.toThrow('Content 3.34.3.10 needs a new app');
});
