import { mkdtemp } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { beforeAll, expect } from 'vitest';
import { buildAll } from '../tools/build';
import { VERSION } from '../tools/release';
import { type Player, test } from './player';

const NEWER = VERSION.replace(/\d+$/, (updates) => `${Number(updates) + 1}`);
const DOWNLOADS = `/cdn/mobile_apps/skarn_vald/android/prod/${NEWER}`;

let content: string;

beforeAll(async () => {
  const folder = await mkdtemp(join(tmpdir(), 'newer-'));
  content = join(folder, 'content');
  await buildAll(join(folder, 'www'), NEWER, content);
});

/** The version of the content that the page ends up running. */
async function running({ page }: Player): Promise<string> {
  await page.waitForFunction(() => window._framework);
  return page.evaluate(() => window.AppConfig.version);
}

test('new content is downloaded once and used from then on', async ({ newPlayer }) => {
  const player = await newPlayer('android', content);
  const downloads = () => player.server.traffic.received.filter(({ path }) => path.startsWith(DOWNLOADS));
  await player.open();
  expect(await running(player)).toBe(NEWER);
  expect(downloads()).toHaveLength(6);
  await player.page.reload();
  expect(await running(player)).toBe(NEWER);
  expect(downloads()).toHaveLength(6);
});

test.for([
  ['cut off', { cut: true }],
  ['refused', { status: 503 }],
  ['wrong', { text: 'alert("not ours")' }],
] as const)(
  'if a download is %s, the game starts with its old content and updates at the next start',
  async ([, trouble], { newPlayer }) => {
    const player = await newPlayer('android', content);
    player.disturb(`${DOWNLOADS}/js/game.js`, trouble);
    await player.open();
    expect(await running(player)).toBe(VERSION);
    await player.page.reload();
    expect(await running(player)).toBe(NEWER);
  },
);

test('a game that was closed during an update starts with complete content', async ({ newPlayer }) => {
  const player = await newPlayer('android', content);
  const closed = new Promise<void>((resolve) => {
    // At this moment, the game's script has been replaced, but not its style sheet.
    player.context.route('**/local-filesystem/data/*/update/game.css', async (route) => {
      if (route.request().method() !== 'MOVE') return route.continue();
      await player.page.close();
      resolve();
    });
  });
  await player.open().catch(() => {});
  await closed;

  player.disturb('/xmobile/skarn_vald/version', { status: 503 });
  await player.open();
  expect(await running(player)).toBe(VERSION);
  expect(await player.page.evaluate(() => localStorage.getItem('content_incomplete'))).toBeNull();
});

test('if an update loads too slowly, the packaged game starts, and the update at the next start', async ({
  newPlayer,
}) => {
  const player = await newPlayer('android', content);
  const downloads = () => player.server.traffic.received.filter(({ path }) => path.startsWith(DOWNLOADS));
  await player.open();
  expect(await running(player)).toBe(NEWER);
  const count = downloads().length;

  let release = () => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  const script = '**/local-filesystem/data/*/scripts/game.js';
  await player.context.route(script, async (route) => {
    await released;
    await route.continue().catch(() => {});
  });
  await player.page.reload({ waitUntil: 'commit' });
  expect(await running(player)).toBe(VERSION);
  release();
  await player.sees('Login with Tessel Play');
  const sheets = await player.page.evaluate(() => [...document.styleSheets].map(({ href }) => href ?? ''));
  expect(sheets.filter((href) => href.includes('/local-filesystem/data/'))).toEqual([]);

  await player.context.unroute(script);
  await player.page.reload();
  expect(await running(player)).toBe(NEWER);
  expect(downloads()).toHaveLength(count);
});
