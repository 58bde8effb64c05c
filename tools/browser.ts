import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';

/** The browser for tests: `CHROMIUM`, or the first chromium or chrome on the path. */
export function findBrowser(): string {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  const folders = (process.env.PATH ?? '').split(delimiter);
  for (const name of ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']) {
    for (const folder of folders) {
      const path = join(folder, name);
      try {
        accessSync(path, constants.X_OK);
        return path;
      } catch {}
    }
  }
  throw new Error('no chromium found: install it, or name one in CHROMIUM');
}
