import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { createServer } from 'node:net';
import { setTimeout as pause } from 'node:timers/promises';
import type { TestContext } from 'vitest';

/** Long enough for a busy machine, which needs most of it for the first page. */
const TIMEOUT_MS = 120_000;
/** Key of an element's id in the WebDriver protocol. */
const ELEMENT_KEY = 'element-6066-11e4-a52e-4f735466cecf';

/** Opens the page's login form in WebKitGTK, which has the same engine as the browser of iOS. */
export async function openInWebKit(url: string, { onTestFinished, task }: TestContext): Promise<WebKitPage> {
  const programs: ChildProcess[] = [];
  const end = () => {
    for (const program of programs.splice(0)) program.kill();
  };
  onTestFinished(end);
  const open = async () => {
    end();
    const page = new WebKitPage(await startBrowser(programs));
    await page.go(url);
    await page.tap('Login with Tessel Play');
    return page;
  };
  // Two drivers may choose the same port for their browsers. One of them then hangs, so start again after 30 seconds.
  const late = pause(30_000, null, { ref: false });
  const page = (await Promise.race([open().catch(() => null), late])) ?? (await open());
  onTestFinished(async () => {
    // After a failure, print the text on the screen, which tells more than the failed tap.
    if (task.result?.state === 'fail') console.log(await page.read());
    await page.close();
  });
  return page;
}

/** Starts the browser and returns the URL of its session. */
async function startBrowser(programs: ChildProcess[]): Promise<string> {
  const display = startProgram('Xvfb', ['-displayfd', '3', '-screen', '0', '1024x768x24', '-nolisten', 'tcp']);
  programs.push(display);
  const [name] = await once(display.stdio[3] as NodeJS.ReadableStream, 'data');
  const port = await freePort();
  // Without a graphics card, WebKit sometimes crashes while it draws pages with OpenGL.
  const env = { DISPLAY: `:${String(name).trim()}`, WEBKIT_DISABLE_COMPOSITING_MODE: '1' };
  programs.push(startProgram('WebKitWebDriver', [`--port=${port}`], env));

  const driver = `http://127.0.0.1:${port}`;
  await retryUntil('WebKitWebDriver', async () => (await fetch(`${driver}/status`)).ok);
  const { sessionId } = await sendCommand<{ sessionId: string }>('POST', `${driver}/session`, { capabilities: {} });
  return `${driver}/session/${sessionId}`;
}

/** A player in WebKit, who taps what is visible on the screen. */
class WebKitPage {
  constructor(private readonly session: string) {}

  async go(url: string): Promise<void> {
    await sendCommand('POST', `${this.session}/url`, { url });
    // Lay out all rows. The browser skips those that are off the screen, and their text can't be read.
    await this.runScript(() => {
      const style = document.head.appendChild(document.createElement('style'));
      style.textContent = '* { content-visibility: visible !important }';
    });
  }

  /** Writes into the page's storage, as an earlier visit would have done. */
  async store(key: string, value: string): Promise<void> {
    await this.runScript((...item) => localStorage.setItem(...item), key, value);
  }

  /** Taps the element with this text. "High Roller > PLAY GAME!" stands for the button in the row "High Roller". */
  async tap(label: string): Promise<void> {
    await retryUntil(`a tap on "${label}"`, async () => {
      const element = await this.find(label, true);
      if (!element) return false;
      // New elements ignore taps for 400 ms.
      await pause(450);
      await this.runScript(listenForTap, element as unknown as HTMLElement);
      await sendCommand('POST', `${this.session}/element/${element[ELEMENT_KEY]}/click`, {});
      return this.runScript(wasTapHeard);
    });
  }

  async type(field: string, text: string): Promise<void> {
    const selector = { using: 'css selector', value: `[placeholder="${field}" i]` };
    await retryUntil(`the field "${field}"`, async () => {
      const element = await sendCommand<Element>('POST', `${this.session}/element`, selector);
      await sendCommand('POST', `${this.session}/element/${element[ELEMENT_KEY]}/value`, { text });
      return true;
    });
  }

  async sees(text: string): Promise<void> {
    await retryUntil(`"${text}"`, async () => Boolean(await this.find(text)));
  }

  read(): Promise<string> {
    // biome-ignore lint/performance/useDomNodeTextContent: hidden text must not count.
    return this.runScript(() => document.body.innerText);
  }

  async close(): Promise<void> {
    await sendCommand('DELETE', this.session);
  }

  private find(text: string, toTap = false): Promise<Element | null> {
    return this.runScript(findText, text, toTap) as Promise<Element | null>;
  }

  private runScript<A extends unknown[], R>(script: (...args: A) => R, ...args: A): Promise<R> {
    return sendCommand('POST', `${this.session}/execute/sync`, { script: `return (${script})(...arguments)`, args });
  }
}

type Element = { [ELEMENT_KEY]: string };

/**
 * Runs in the page. Returns the innermost visible element with this text or accessible name, preferably an exact match.
 * With `toTap`, scrolls it to the middle of the screen and skips covered elements and banners, which move.
 */
function findText(label: string, toTap: boolean): unknown {
  const [text = '', row = ''] = label.split(' > ').reverse();
  const wordsOf = ({ textContent, ariaLabel }: HTMLElement) =>
    (textContent.replace(/\s+/g, ' ').trim() || (ariaLabel ?? '')).toLowerCase();
  const all = [...document.body.querySelectorAll<HTMLElement>(`:not(script, style${toTap ? ', .slider *' : ''})`)];
  const isInRow = (element: HTMLElement) => !row || element.closest('li')?.textContent.includes(row);
  const found = all.filter(
    (element) =>
      wordsOf(element).includes(text.toLowerCase()) &&
      isInRow(element) &&
      element.checkVisibility({ visibilityProperty: true }),
  );
  // An element may be visible while this part of its text is still hidden.
  const letters = (words: string) => words.replace(/\s+/g, '').toLowerCase();
  // biome-ignore lint/performance/useDomNodeTextContent: hidden text must not count.
  const isSeen = (element: HTMLElement) => letters(`${element.innerText}${element.ariaLabel}`).includes(letters(text));
  const innermost = found
    .filter((element) => !found.some((other) => other !== element && element.contains(other)))
    .filter(isSeen);
  const isExact = (element: HTMLElement) => wordsOf(element) === text.toLowerCase();
  const best = [...innermost.filter(isExact), ...innermost.filter((element) => !isExact(element))];
  return toTap ? best.find(isOnTop) : best[0];

  function isOnTop(element: HTMLElement): boolean {
    element.scrollIntoView({ block: 'center' });
    const { x, y, width, height } = element.getBoundingClientRect();
    const hit = document.elementFromPoint(x + width / 2, y + height / 2);
    return hit !== null && (element.contains(hit) || hit.contains(element));
  }
}

/**
 * These two run in the page and tell whether the tap has reached its button. It may miss if the button was drawn again or
 * its panel is still moving.
 */
const listenForTap = (wanted: HTMLElement): void => {
  document.body.dataset.tap = '';
  const hear = ({ target }: MouseEvent) => {
    const tapped = target as HTMLElement;
    const isMeant = wanted.contains(tapped) || tapped.closest('a, button')?.contains(wanted);
    if (isMeant) document.body.dataset.tap = 'heard';
  };
  document.body.addEventListener('click', hear, { capture: true, once: true });
};
const wasTapHeard = (): boolean => document.body.dataset.tap === 'heard';

async function sendCommand<T>(method: string, address: string, body?: object): Promise<T> {
  const answer = await fetch(address, { method, body: body && JSON.stringify(body) });
  const { value } = (await answer.json()) as { value: T & { message?: string } };
  if (!answer.ok) throw new Error(value.message);
  return value;
}

/** Repeats the attempt until it returns true. Errors also lead to another try, since the page may just be drawing. */
async function retryUntil(what: string, attempt: () => Promise<boolean>): Promise<void> {
  const end = Date.now() + TIMEOUT_MS;
  let failure: unknown;
  while (Date.now() < end) {
    if (await attempt().catch((error) => void (failure = error))) return;
    await pause(100);
  }
  throw new Error(`WebKit: timed out waiting for ${what}`, { cause: failure });
}

function startProgram(program: string, args: string[], env?: NodeJS.ProcessEnv): ChildProcess {
  return spawn(program, args, { stdio: ['ignore', 'ignore', 'ignore', 'pipe'], env: { ...process.env, ...env } });
}

async function freePort(): Promise<number> {
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address() as { port: number };
  server.close();
  return port;
}
