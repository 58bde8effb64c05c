import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { createServer } from 'node:net';
import { setTimeout as pause } from 'node:timers/promises';
import type { TestContext } from 'vitest';

/** A busy machine takes its time, above all for the first page. */
const PATIENCE = 120_000;
/** How the protocol marks an element among the values of a script. */
const ELEMENT = 'element-6066-11e4-a52e-4f735466cecf';

/** Opens the page's login form in WebKitGTK, which the players on iOS have a sister of. */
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
  // A driver picks the port of its browser before that listens there, so two may get the same: one then waits for ever
  // and the other hears no taps.
  const late = pause(30_000, null, { ref: false });
  const page = (await Promise.race([open().catch(() => null), late])) ?? (await open());
  onTestFinished(async () => {
    // What the player saw tells more than the tap that failed.
    if (task.result?.state === 'fail') console.log(await page.read());
    await page.close();
  });
  return page;
}

/** Gives the address of its session. */
async function startBrowser(programs: ChildProcess[]): Promise<string> {
  const display = run('Xvfb', ['-displayfd', '3', '-screen', '0', '1024x768x24', '-nolisten', 'tcp']);
  programs.push(display);
  const [name] = await once(display.stdio[3] as NodeJS.ReadableStream, 'data');
  const port = await freePort();
  // WebKit's process dies now and then where it composes pages by OpenGL without a graphics card.
  const env = { DISPLAY: `:${String(name).trim()}`, WEBKIT_DISABLE_COMPOSITING_MODE: '1' };
  programs.push(run('WebKitWebDriver', [`--port=${port}`], env));

  const driver = `http://127.0.0.1:${port}`;
  await until('WebKitWebDriver', async () => (await fetch(`${driver}/status`)).ok);
  const { sessionId } = await ask<{ sessionId: string }>('POST', `${driver}/session`, { capabilities: {} });
  return `${driver}/session/${sessionId}`;
}

/** Plays by what the screen shows. */
class WebKitPage {
  constructor(private readonly session: string) {}

  async go(url: string): Promise<void> {
    await ask('POST', `${this.session}/url`, { url });
    // Rows that are laid out only in sight have no words before.
    await this.run(() => {
      const style = document.head.appendChild(document.createElement('style'));
      style.textContent = '* { content-visibility: visible !important }';
    });
  }

  /** As if the player had been here before. */
  async store(key: string, value: string): Promise<void> {
    await this.run((...item) => localStorage.setItem(...item), key, value);
  }

  /** "High Roller > PLAY GAME!" is the button in the row of that name. */
  async tap(label: string): Promise<void> {
    await until(`a tap on "${label}"`, async () => {
      const element = await this.find(label, true);
      if (!element) return false;
      // What is new on the screen hears no taps yet.
      await pause(450);
      await this.run(listenForTap, element as unknown as HTMLElement);
      await ask('POST', `${this.session}/element/${element[ELEMENT]}/click`, {});
      return this.run(wasTapHeard);
    });
  }

  async type(field: string, text: string): Promise<void> {
    const selector = { using: 'css selector', value: `[placeholder="${field}" i]` };
    await until(`the field "${field}"`, async () => {
      const element = await ask<Element>('POST', `${this.session}/element`, selector);
      await ask('POST', `${this.session}/element/${element[ELEMENT]}/value`, { text });
      return true;
    });
  }

  async sees(text: string): Promise<void> {
    await until(`"${text}"`, async () => Boolean(await this.find(text)));
  }

  read(): Promise<string> {
    // biome-ignore lint/performance/useDomNodeTextContent: only what can be seen counts.
    return this.run(() => document.body.innerText);
  }

  async close(): Promise<void> {
    await ask('DELETE', this.session);
  }

  private find(text: string, toTap = false): Promise<Element | null> {
    return this.run(findText, text, toTap) as Promise<Element | null>;
  }

  private run<A extends unknown[], R>(script: (...args: A) => R, ...args: A): Promise<R> {
    return ask('POST', `${this.session}/execute/sync`, { script: `return (${script})(...arguments)`, args });
  }
}

type Element = { [ELEMENT]: string };

/**
 * Runs in the page: the innermost visible element with that text or name, if possible with no other. One to tap is
 * brought to the middle of the screen, clear of the footer, and must not lie under a card. Banners don't stay there.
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
  // What is yet to appear in an element isn't seen there.
  const letters = (words: string) => words.replace(/\s+/g, '').toLowerCase();
  // biome-ignore lint/performance/useDomNodeTextContent: only what can be seen counts.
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
 * Run in the page: what was drawn anew on a slow machine may still have been too new, and a panel that still rises is
 * tapped beside its button.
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

async function ask<T>(method: string, address: string, body?: object): Promise<T> {
  const answer = await fetch(address, { method, body: body && JSON.stringify(body) });
  const { value } = (await answer.json()) as { value: T & { message?: string } };
  if (!answer.ok) throw new Error(value.message);
  return value;
}

/** Tries again after a failure, too: what is asked for may be drawn anew at that moment. */
async function until(what: string, attempt: () => Promise<boolean>): Promise<void> {
  const end = Date.now() + PATIENCE;
  let failure: unknown;
  while (Date.now() < end) {
    if (await attempt().catch((error) => void (failure = error))) return;
    await pause(100);
  }
  throw new Error(`WebKit: waited in vain for ${what}`, { cause: failure });
}

function run(program: string, args: string[], env?: NodeJS.ProcessEnv): ChildProcess {
  return spawn(program, args, { stdio: ['ignore', 'ignore', 'ignore', 'pipe'], env: { ...process.env, ...env } });
}

async function freePort(): Promise<number> {
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address() as { port: number };
  server.close();
  return port;
}
