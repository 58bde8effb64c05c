// An emulated phone or tablet: the page that ships, with the services of a device in front of it.
import { randomUUID } from 'node:crypto';
import { mkdirSync, mkdtempSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import express, { Router } from 'express';
import { build, type Rolldown } from 'vite';
import packageJson from '../../package.json' with { type: 'json' };
import { ROOT } from '../../tools/content';
import { disk } from './disk';
import type { Facts } from './shell/facts';

export type DeviceTarget = Facts['target'];

/**
 * The device's script, which must run before the page's own, and its files. What the device stores lies in
 * `folder`; without one it is new, and forgotten afterwards. `app` is the installed app's own folder.
 */
export function deviceRoutes(
  target: DeviceTarget,
  folder = mkdtempSync(join(tmpdir(), 'device-')),
  app = join(ROOT, 'dist'),
): Router {
  mkdirSync(folder, { recursive: true });
  let shell: Promise<string> | undefined;
  const router = Router();
  router.get(`/device/${target}.js`, async (_request, response) => {
    shell ??= bundleShell();
    const facts: Facts = { target, uuid: uuidOf(folder), ...buildOf(app) };
    response.type('js').send(`const FACTS = ${JSON.stringify(facts)};\n${await shell}`);
  });
  router.use('/local-filesystem', disk(app, folder));
  // Where sounds are found on Android, and pictures on iOS.
  router.use(['/android_asset/www', '/device/www'], express.static(join(app, 'www')));
  return router;
}

/** A newly built app is another build to the device, as an update from the store would be. */
const buildOf = (app: string) => ({
  appVersion: packageJson.version,
  buildNumber: String(Math.round(statSync(join(app, 'www/index.html')).mtimeMs)),
});

/** Made once: the same device signs in as the same guest. */
function uuidOf(folder: string): string {
  const file = join(folder, 'uuid');
  try {
    writeFileSync(file, randomUUID(), { flag: 'wx' });
  } catch {}
  return readFileSync(file, 'utf8');
}

async function bundleShell(): Promise<string> {
  const built = await build({
    configFile: false,
    root: ROOT,
    logLevel: 'warn',
    build: {
      write: false,
      minify: false,
      rolldownOptions: { input: join(import.meta.dirname, 'shell/index.ts'), output: { format: 'iife' } },
    },
  });
  return (built as Rolldown.RolldownOutput).output[0].code;
}
