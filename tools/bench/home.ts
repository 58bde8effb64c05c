import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as sleep } from 'node:timers/promises';
import type { BrowserContext, Page } from 'playwright-core';
import { printRatio, printTime } from './report';
import { SLOWER, slowDown, type Visit } from './visit';

const RUNS = 15;
const SLOW_RUNS = 5;
/** Milliseconds that the browser has to finish what came before. */
const BREATH = 500;
const MARK = 'home screen drawn after';

/** From opening the page to a home screen with its letters, against a page that holds the same markup from the start. */
export async function measureHome({ server, context, page, restart }: Visit): Promise<void> {
  await restart();
  const floor = await serve(await readyMarkup(page, server.url));
  await page.goto('about:blank');
  await context.addInitScript(tellDrawing, MARK);
  const [game, ready]: [number[], number[]] = [[], []];
  for (let run = 0; run < RUNS; run++) {
    game.push(await timeToHome(context, server.url));
    ready.push(await timeToHome(context, floor.url));
  }
  floor.close();
  printRatio('Home screen after opening', game, ready, 1.5);

  const slow: number[] = [];
  for (let run = 0; run < SLOW_RUNS; run++) slow.push(await timeToHome(context, server.url, SLOWER));
  printTime(`  on a phone ${SLOWER} times slower`, slow, 1500);
}

/** Says how many milliseconds after opening the page the first frame with a home screen that can be read was drawn. */
function tellDrawing(mark: string): void {
  // Only a drawn screen asks for its fonts; until they are there, its words are blank.
  const tell = () => {
    const isBlank = [...document.fonts].some(({ status }) => status === 'loading');
    if (isBlank) document.fonts.ready.then(afterFrame);
    else console.log(mark, performance.now());
  };
  // What a frame's own callback asks for comes once the frame is drawn, and before all else that waits for it.
  const afterFrame = () => requestAnimationFrame(() => scheduler.postTask(tell, { priority: 'user-blocking' }));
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
  await sleep(BREATH);
  // To ask the page would hold up its start: it tells by itself.
  const told = page.waitForEvent('console', (message) => message.text().startsWith(MARK));
  await page.goto(url);
  const time = Number((await told).text().slice(MARK.length));
  await page.close();
  return time;
}

/** The page as it stands, without scripts. Styles and pictures still come from the game's server. */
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
