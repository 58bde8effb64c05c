import { type BrowserContext, chromium, type Page } from 'playwright-core';
import { createServer, type LocalServer } from '../../server';
import { findBrowser } from '../browser';

export interface Visit {
  server: LocalServer;
  context: BrowserContext;
  page: Page;
  /** Opens the game anew, up to the home screen. */
  restart(): Promise<void>;
  close(): Promise<void>;
}

/** A phone's processor against this machine's. */
export const SLOWER = 6;

export async function slowDown(page: Page, rate: number): Promise<void> {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate });
}

/** The browser of a player who is signed in. */
export async function visit(): Promise<Visit> {
  const server = await createServer();
  server.world.hasVeterans = true;
  const player = server.world.playerOf('anon', 'bench');
  if (player) {
    // Neither a lack of energy nor a new level gets in between.
    player.energy.add(1_000_000);
    player.level = 1000;
  }

  // Only a profile on the disk keeps compiled scripts for the next visit, as a player's browser does.
  const context = await chromium.launchPersistentContext('', {
    executablePath: findBrowser(),
    viewport: { width: 320, height: 568 },
  });
  // The compiler of these scripts marks functions with it, those too that run in the page.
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
