import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as sleep } from 'node:timers/promises';
import type { BrowserContext, Page } from 'playwright-core';
import { printRatio, printTime } from './report';
import { SLOWDOWN, slowDown, type Visit } from './visit';

const RUNS = 15;
const SLOW_RUNS = 5;
/** Pause in which the browser can finish earlier work. */
const PAUSE_MS = 500;
const MARK = 'home screen drawn after';

/** Measures how long the home screen takes to become readable, compared to a static page with the same markup. */
export async function measureHome({ server, context, page, restart }: Visit): Promise<void> {
  await restart();
  const baseline = await serve(await readyMarkup(page, server.url));
  await page.goto('about:blank');
  await context.addInitScript(logDrawing, MARK);
  const [game, ready]: [number[], number[]] = [[], []];
  for (let run = 0; run < RUNS; run++) {
    game.push(await timeToHome(context, server.url));
    ready.push(await timeToHome(context, baseline.url));
  }
  baseline.close();
  printRatio('Home screen after opening', game, ready, 1.5);

  const slow: number[] = [];
  for (let run = 0; run < SLOW_RUNS; run++) slow.push(await timeToHome(context, server.url, SLOWDOWN));
  printTime(`  on a phone ${SLOWDOWN} times slower`, slow, 1500);
}

/** Logs when the first frame with a readable home screen was drawn, in milliseconds after opening the page. */
function logDrawing(mark: string): void {
  // Fonts are loaded once the screen is drawn, and its text stays blank until then.
  const log = () => {
    const isBlank = [...document.fonts].some(({ status }) => status === 'loading');
    if (isBlank) document.fonts.ready.then(afterFrame);
    else console.log(mark, performance.now());
  };
  // A task posted in a frame's callback runs once the frame is drawn, before all other waiting tasks.
  const afterFrame = () => requestAnimationFrame(() => scheduler.postTask(log, { priority: 'user-blocking' }));
  const observer = new MutationObserver(() => {
    if (!document.getElementById('home_content')) return;
    observer.disconnect();
    afterFrame();
  });
  observer.observe(document, { childList: true, subtree: true });
}

async function timeToHome(context: BrowserContext, url: string, slower = 1): Promise<number> {
  const page = await context.newPage();
  await slowDown(page, slower);
  await sleep(PAUSE_MS);
  // Polling the page would slow down its start, so the page logs the time by itself.
  const message = page.waitForEvent('console', (logged) => logged.text().startsWith(MARK));
  await page.goto(url);
  const time = Number((await message).text().slice(MARK.length));
  await page.close();
  return time;
}

/** Returns the page's current markup without scripts. Styles and pictures still come from the game's server. */
async function readyMarkup(page: Page, url: string): Promise<string> {
  const html = await page.evaluate(() => {
    const copy = document.documentElement.cloneNode(true) as HTMLElement;
    for (const script of copy.querySelectorAll('script')) script.remove();
    return copy.outerHTML;
  });
  return `<!doctype html>${html.replace('<head>', `<head><base href="${url}">`)}`;
}

async function serve(html: string) {
  const server = createServer((_request, response) => {
    response.setHeader('Content-Type', 'text/html; charset=utf-8').end(html);
  });
  await once(server.listen(0, 'localhost'), 'listening');
  return { url: `http://localhost:${(server.address() as AddressInfo).port}/`, close: () => server.close() };
}
