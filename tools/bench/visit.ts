import { type BrowserContext, chromium, type Page } from 'playwright-core';
import { createServer, type LocalServer } from '../../server';
import { findBrowser } from '../browser';

export interface Visit {
  server: LocalServer;
  context: BrowserContext;
  page: Page;
  /** Reloads the game, and waits for the home screen. */
  restart(): Promise<void>;
  close(): Promise<void>;
}

/** How many times slower than this machine a slow phone is. */
export const SLOWDOWN = 6;

export async function slowDown(page: Page, rate: number): Promise<void> {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate });
}

/** Opens a browser with a player who is signed in. */
export async function visit(): Promise<Visit> {
  const server = await createServer();
  server.world.hasVeterans = true;
  const player = server.world.playerOf('anon', 'bench');
  if (player) {
    // A lack of energy or a new level would interrupt the measurements.
    player.energy.add(1_000_000);
    player.level = 1000;
  }

  // Only a profile on the disk caches compiled scripts, as a player's browser does.
  const context = await chromium.launchPersistentContext('', {
    executablePath: findBrowser(),
    viewport: { width: 320, height: 568 },
  });
  // The compiler adds calls of `__name` to functions, even to those that run in the page.
  await context.addInitScript({ content: 'window.__name = (value) => value' });
  const page = await context.newPage();
  await page.goto(server.url);
  await page.waitForFunction(() => window._framework);
  await page.evaluate(() =>
    window._framework?.writeObject('saved_auth', {
      anon: { network: 'anon', ts: 1, response: { access_token: 'bench' } },
    }),
  );
  return {
    server,
    context,
    page,
    async restart() {
      await page.goto(server.url);
      await page.waitForSelector('#home_content');
      await page.waitForLoadState('networkidle');
    },
    async close() {
      await context.close();
      await server.close();
    },
  };
}
