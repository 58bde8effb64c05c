// Emulates a phone or tablet: the page is the one that ships, with a script in front of it that provides the
// device's services.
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
 * Serves the device's script, which must run before those of the page, and the device's files. The device stores its
 * data in `folder`; without one, the data is lost when the server ends. `app` is the folder of the installed app.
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
  // The game looks for sounds here on Android, and for pictures on iOS.
  router.use(['/android_asset/www', '/device/www'], express.static(join(app, 'www')));
  return router;
}

/** Returns the app's version. Each build has a new number, as an update from the store would have. */
const buildOf = (app: string) => ({
  appVersion: packageJson.version,
  buildNumber: String(Math.round(statSync(join(app, 'www/index.html')).mtimeMs)),
});

/** Returns the device's id, which is created once, so that the device always signs in as the same guest. */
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
