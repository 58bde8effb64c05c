import { mkdtemp } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Browser, type BrowserContext, chromium, type Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import { createServer, type LocalServer } from '../server';
import { findBrowser } from '../tools/browser';
import { buildAll } from '../tools/build';

const NEWER = '3.34.3.1';
const DOWNLOADS = `/cdn/mobile_apps/skarn_vald/android/prod/${NEWER}`;

let content: string;
let browser: Browser;
let server: LocalServer;
let device: BrowserContext;
let page: Page;

beforeAll(async () => {
  const folder = await mkdtemp(join(tmpdir(), 'newer-'));
  content = join(folder, 'content');
  await buildAll(join(folder, 'www'), NEWER, content);
  browser = await chromium.launch({ executablePath: findBrowser() });
});
afterAll(() => browser.close());

beforeEach(async () => {
  server = await createServer({ device: 'android', content });
  device = await browser.newContext();
  device.setDefaultTimeout(60_000);
  page = await device.newPage();
});
afterEach(async () => {
  await device.close();
  await server.close();
});

/** The version of the content that the page ends up running. */
async function running(): Promise<string> {
  await page.waitForFunction(() => window._framework);
  return page.evaluate(() => window.AppConfig.version);
}

const downloaded = () => server.traffic.received.filter(({ path }) => path.startsWith(DOWNLOADS));

test('newer content is downloaded once, and runs from then on', async () => {
  await page.goto(server.url);
  expect(await running()).toBe(NEWER);
  expect(downloaded()).toHaveLength(6);
  await page.reload();
  expect(await running()).toBe(NEWER);
  expect(downloaded()).toHaveLength(6);
});

test.each([
  ['cut off', { cut: true }],
  ['refused', { status: 503 }],
  ['spoilt', { text: 'alert("not ours")' }],
])('when a download is %s the game starts with what it had, and updates the next time', async (_, trouble) => {
  server.traffic.disturb(`${DOWNLOADS}/js/game.js`, trouble);
  await page.goto(server.url);
  expect(await running()).toBe('3.34.3.0');
  await page.reload();
  expect(await running()).toBe(NEWER);
});

test('a game that is closed while its files are replaced starts whole', async () => {
  const closed = new Promise<void>((resolve) => {
    // The game script is new already, its style sheet isn't yet.
    page.route('**/local-filesystem/data/update/game.css', async (route) => {
      if (route.request().method() !== 'MOVE') return route.continue();
      await page.close();
      resolve();
    });
  });
  await page.goto(server.url).catch(() => {});
  await closed;

  page = await device.newPage();
  server.traffic.disturb('/xmobile/skarn_vald/version', { status: 503 });
  await page.goto(server.url);
  expect(await running()).toBe('3.34.3.0');
  expect(await page.evaluate(() => localStorage.getItem('content_incomplete'))).toBeNull();
});
