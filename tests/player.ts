import { type BrowserContext, chromium, type Locator, type Page } from 'playwright-core';
import { test as base, expect, vi } from 'vitest';
import { createServer, type LocalServer } from '../server';
import type { DeviceTarget } from '../server/device';
import { stopNeighbourAttacks } from '../server/event-battles/clock';
import { guildSuggestion } from '../server/factions/home';
import { SOCKETS } from '../server/traffic';
import type { World } from '../server/world';
import { unfriend } from '../server/world/allies';
import type { Player as Account } from '../server/world/player';
import { findBrowser } from '../tools/browser';
import { layoutFaults } from './layout';

/** Returns the account that was created last on the game server. */
export const newestAccount = ({ players }: World): Account =>
  [...players.values()].filter(({ isNeighbour }) => !isNeighbour).at(-1) as Account;

/** Tests of the whole page. Those of a file run side by side, so each one creates its own players with these fixtures. */
export const { concurrent: test } = base
  .extend(
    'browser',
    { scope: 'worker' },
    // biome-ignore lint/correctness/noEmptyPattern: Vitest requires a destructured parameter.
    async ({}, { onCleanup }) => {
      const browser = await chromium.launch({ executablePath: findBrowser() });
      onCleanup(() => browser.close());
      return browser;
    },
  )
  /** Creates a player without an account. Each has a new game server, or shares the server of `friend`. */
  .extend(
    'newPlayer',
    ({ browser, task, onTestFinished }) =>
      async (device?: DeviceTarget, content?: string, friend?: Player): Promise<Player> => {
        const server = friend?.server ?? (await createServer({ device, content }));
        stopNeighbourAttacks(server.world);
        const context = await browser.newContext({ viewport: { width: 320, height: 568 }, hasTouch: true });
        context.setDefaultTimeout(60_000);
        // Pretend that the daily reward and the monthly invitation were shown, since their cards cover the first screen.
        await context.addInitScript(() => {
          const now = `${Date.now() / 1000}`;
          for (const card of ['daily_reward_modal_shown_ts', 'npp_invite_prompt_ts']) localStorage.setItem(card, now);
        });
        onTestFinished(async () => {
          // After a failure, print the text on the screen, which tells more than the failed tap.
          if (task.result?.state === 'fail') {
            for (const page of context.pages()) console.log(await page.locator('body').innerText());
          }
          await context.unrouteAll({ behavior: 'ignoreErrors' });
          await context.close();
          if (!friend) await server.close();
        });
        return new Player(server, context);
      },
  )
  /** Creates a player with coins and favor points. Returns their account on the game server, too. */
  .extend('wealthyPlayer', ({ newPlayer }) => async (): Promise<[Player, Account]> => {
    const player = await newPlayer();
    const { world } = player.server;
    world.signIn('kari@example.com', 'fjord');
    const account = newestAccount(world);
    // Refills are only free on lower levels.
    Object.assign(account, { level: 12, cash: 1000, favorPoints: 40 });
    // At this level, a card would suggest guilds on the first screen.
    guildSuggestion(account).wasSeen = true;
    // With boosts from allies, the game wouldn't offer refills.
    for (const ally of account.allies) unfriend(account, ally);
    await player.open();
    return [player, account];
  });

/** A player in a browser, who taps what is visible on the screen. Collects errors and faults of the layout. */
export class Player {
  /** Errors in the console and faults of the layout. Tests expect this to stay empty. */
  readonly problems: string[] = [];
  page!: Page;

  constructor(
    readonly server: LocalServer,
    readonly context: BrowserContext,
  ) {}

  /** Delays, cuts off or replaces the next answer to a path that begins with this one. */
  disturb(...trouble: Parameters<LocalServer['traffic']['disturb']>): void {
    this.server.traffic.disturb(...trouble);
  }

  /** Holds back the next answer to a path that begins with this one. Returns a function that releases it. */
  holdAnswer(path: string): () => void {
    let release = () => {};
    const delay = new Promise<void>((resolve) => {
      release = resolve;
    });
    this.disturb(path, { delay });
    return release;
  }

  /** Returns the problems without the browser's own messages about lost answers. */
  gameProblems(): string[] {
    return this.problems.filter((text) => !text.startsWith('Failed to load resource'));
  }

  async open(): Promise<void> {
    this.page = await this.context.newPage();
    this.page.on('pageerror', (error) => this.problems.push(error.message));
    this.page.on('console', (message) => {
      // The browser also reports sockets that close during a request, which is no fault of the game.
      const isAboutSocket = message.location().url.includes(SOCKETS);
      if (message.type() === 'error' && !isAboutSocket) this.problems.push(message.text());
    });
    await this.page.goto(this.server.url);
  }

  async openAtSize(width: number, height: number): Promise<void> {
    await this.open();
    await this.resizeTo(width, height);
    await this.page.reload();
  }

  /** Emulates a device's screen. `visible` is the height that remains above an open keyboard. */
  async resizeTo(width: number, height: number, visible = height): Promise<void> {
    const device = await this.context.newCDPSession(this.page);
    await device.send('Emulation.setDeviceMetricsOverride', {
      width,
      height: visible,
      screenWidth: width,
      screenHeight: height,
      screenOrientation:
        width < height ? { type: 'portraitPrimary', angle: 0 } : { type: 'landscapePrimary', angle: 90 },
      deviceScaleFactor: 1,
      mobile: true,
    });
  }

  async signIn(email = 'kari@example.com'): Promise<void> {
    await this.tap('Login with Tessel Play');
    await this.page.getByPlaceholder('email').fill(email);
    await this.page.getByPlaceholder('password').fill('fjord');
    await this.tap('Login');
  }

  /** Ends the tutorial on the server, and starts the game again. */
  async skipTutorial(): Promise<void> {
    // Close the page first: if an answer ended the tutorial there, the player would get a card with the first items.
    await this.page.close();
    for (const { extraFields } of this.server.world.players.values()) extraFields.ftue_key = '';
    await this.open();
  }

  async travelTo(place: string): Promise<void> {
    await this.press(this.page.locator('.place', { hasText: place }));
    await this.sees(`${place}:`);
  }

  /** Starts an adventure from the list. */
  async startQuest(name: string): Promise<void> {
    await this.press(this.page.locator('.quest-li', { hasText: name }).getByText('Do adventure!'));
  }

  /** Repeats the adventure on the screen until a card with this title appears. */
  async repeatUntil(title: string): Promise<void> {
    const card = this.page.getByRole('heading', { name: title });
    const outcome = this.page.locator('#quest_response_results_container:not(.hide)');
    // Some adventures can hide a key. The player has to close the message about it before going on.
    const found = this.page.locator('#quest_response_raid_drop_continue');
    const grey = this.page.locator('#bb_quest_do_quest_again.disabled');
    while (!(await card.isVisible())) {
      if (await found.isVisible()) await this.press(found);
      else if (await grey.isVisible()) await this.press(outcome);
      await this.tap('Do adventure');
      await card.or(outcome).first().waitFor();
    }
    await this.checkLayout();
  }

  /** Raises a skill by one, several times. */
  async raiseSkill(skill: string, times: number): Promise<void> {
    const button = this.page.locator('.row', { hasText: skill }).getByText('+1');
    await this.press(button);
    for (let i = 1; i < times; i++) await button.click();
  }

  /** Taps a button or link with this text. */
  async tap(label: string): Promise<void> {
    await this.press(this.button(label));
  }

  /** Taps an element after waiting until it is visible and accepts taps, which takes 400 ms for new elements. */
  async press(target: Locator | string): Promise<void> {
    const button = typeof target === 'string' ? this.find(target).first() : target;
    await this.waitUntilTappable(button);
    await button.tap();
  }

  /** Waits until the element is on top of everything else and accepts taps. */
  async waitUntilTappable(button: Locator): Promise<void> {
    // Evaluate the locator on each try, because another screen may cover its first match in the meantime.
    await vi.waitFor(async () => expect(await button.evaluate(isOnTop), `${button} is on top`).toBe(true), 60_000);
    await this.page.waitForTimeout(400);
  }

  /** Taps an element twice, before the first request has been answered. */
  async pressTwice(target: Locator | string, path: string): Promise<void> {
    const release = this.holdAnswer(path);
    await this.press(target);
    const button = typeof target === 'string' ? this.find(target).first() : target;
    // Two quicker taps would count as one.
    await this.page.waitForTimeout(400);
    await button.tap({ force: true });
    release();
  }

  /** Finds the visible elements for a selector. */
  find(selector: string, options?: { hasText: string | RegExp }): Locator {
    return this.page.locator(selector, options).filter({ visible: true });
  }

  button(label: string): Locator {
    // Ignore the case, and allow for icons between the words.
    const words = label.split(' ').map((word) => word.replace(/\W/g, '\\$&'));
    const whole = new RegExp(`^\\s*${words.join('\\s+')}\\s*$`, 'i');
    return this.page.getByText(whole).filter({ visible: true }).first();
  }

  /** Waits until this text is visible, then checks the screen's layout. */
  async sees(text: string): Promise<void> {
    await this.page.getByText(text).filter({ visible: true }).first().waitFor();
    await this.checkLayout();
  }

  /** Waits for the notice about a lost answer and closes it. */
  async dismissLostAnswer(): Promise<void> {
    const notice = this.find('#attribute_response_panel_contents', { hasText: 'We lost the connection' });
    await notice.waitFor();
    // A card below may have the same button.
    await this.press(notice.getByText('Continue'));
  }

  /** Adds a problem for everything on the screen that can't be read or tapped. */
  async checkLayout(): Promise<void> {
    const faults = await this.page.waitForFunction(layoutFaults);
    this.problems.push(...((await faults.jsonValue()) ?? []));
  }
}

/** Runs in the page. Playwright's trial taps can't be used here: on a slow machine they become real ones. */
function isOnTop(element: Element): boolean {
  const isHit = () => {
    const { x, y, width, height } = element.getBoundingClientRect();
    return element.contains(document.elementFromPoint(x + width / 2, y + height / 2));
  };
  if (isHit()) return true;
  element.scrollIntoView({ block: 'center' });
  return isHit();
}
