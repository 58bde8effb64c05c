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

/** Whoever has come to the game server last, as it knows them. */
export const newestIn = ({ players }: World): Account =>
  [...players.values()].filter(({ isNeighbour }) => !isNeighbour).at(-1) as Account;

/** The tests of a file run side by side: each asks for its own players here. */
export const { concurrent: test } = base
  .extend(
    'browser',
    { scope: 'worker' },
    // biome-ignore lint/correctness/noEmptyPattern: the runner reads here what a fixture needs.
    async ({}, { onCleanup }) => {
      const browser = await chromium.launch({ executablePath: findBrowser() });
      onCleanup(() => browser.close());
      return browser;
    },
  )
  /** Somebody new, with a game server of their own, or on that of a friend. */
  .extend(
    'newPlayer',
    ({ browser, task, onTestFinished }) =>
      async (device?: DeviceTarget, content?: string, friend?: Player): Promise<Player> => {
        const server = friend?.server ?? (await createServer({ device, content }));
        stopNeighbourAttacks(server.world);
        const context = await browser.newContext({ viewport: { width: 320, height: 568 }, hasTouch: true });
        context.setDefaultTimeout(60_000);
        // Today's reward, and the invitation of the month, would lie over the first screen of all who have come far.
        await context.addInitScript(() => {
          const now = `${Date.now() / 1000}`;
          for (const card of ['daily_reward_modal_shown_ts', 'npp_invite_prompt_ts']) localStorage.setItem(card, now);
        });
        onTestFinished(async () => {
          // What the player saw tells more than the tap that failed.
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
  /** Somebody who can pay for refills and has to, with what the game server knows of them. */
  .extend('wealthyPlayer', ({ newPlayer }) => async (): Promise<[Player, Account]> => {
    const player = await newPlayer();
    const { world } = player.server;
    world.signIn('kari@example.com', 'fjord');
    const account = newestIn(world);
    // From some level on a refill costs favor points.
    Object.assign(account, { level: 12, cash: 1000, favorPoints: 40 });
    // Guilds look for players of this level on their first screen.
    guildSuggestion(account).wasSeen = true;
    // A boost of theirs would come before a refill.
    for (const ally of account.allies) unfriend(account, ally);
    await player.open();
    return [player, account];
  });

/** Plays by what the screen shows, and minds whatever looks wrong. */
export class Player {
  readonly complaints: string[] = [];
  page!: Page;

  constructor(
    readonly server: LocalServer,
    readonly context: BrowserContext,
  ) {}

  /** The next answer to the path, or to one below it, comes late, in pieces or not at all. */
  spoil(...trouble: Parameters<LocalServer['traffic']['disturb']>): void {
    this.server.traffic.disturb(...trouble);
  }

  /** The next answer to the path, or to one below it, is on its way until it is let go. */
  hold(path: string): () => void {
    let letGo = () => {};
    const delay = new Promise<void>((resolve) => {
      letGo = resolve;
    });
    this.spoil(path, { delay });
    return letGo;
  }

  /** Without what the browser says of each lost answer. */
  complaintsOfGame(): string[] {
    return this.complaints.filter((text) => !text.startsWith('Failed to load resource'));
  }

  async open(): Promise<void> {
    this.page = await this.context.newPage();
    this.page.on('pageerror', (error) => this.complaints.push(error.message));
    this.page.on('console', (message) => {
      // A line that ends while it asks for news is no fault, though the browser tells of it.
      const isOfLine = message.location().url.includes(SOCKETS);
      if (message.type() === 'error' && !isOfLine) this.complaints.push(message.text());
    });
    await this.page.goto(this.server.url);
  }

  async openOn(width: number, height: number): Promise<void> {
    await this.open();
    await this.putOn(width, height);
    await this.page.reload();
  }

  /** The screen of a device, to which the page is scaled, and what a keyboard leaves of its height. */
  async putOn(width: number, height: number, visible = height): Promise<void> {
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

  async travelTo(place: string): Promise<void> {
    await this.press(this.page.locator('.place', { hasText: place }));
    await this.sees(`${place}:`);
  }

  /** From the list. */
  async startQuest(name: string): Promise<void> {
    await this.press(this.page.locator('.quest-li', { hasText: name }).getByText('Do adventure!'));
  }

  /** Does the quest on the screen again and again, until a card with that title shows. */
  async repeatUntil(title: string): Promise<void> {
    const card = this.page.getByRole('heading', { name: title });
    const outcome = this.page.locator('#quest_response_results_container:not(.hide)');
    // Where keys are hidden, the player reads whether there was one before the quest can be done again.
    const found = this.page.locator('#quest_response_raid_drop_continue');
    const grey = this.page.locator('#bb_quest_do_quest_again.disabled');
    while (!(await card.isVisible())) {
      if (await found.isVisible()) await this.press(found);
      else if (await grey.isVisible()) await this.press(outcome);
      await this.tap('Do adventure');
      await card.or(outcome).first().waitFor();
    }
    await this.look();
  }

  /** Raises a skill by one, as often as told. */
  async raise(skill: string, times: number): Promise<void> {
    const button = this.page.locator('.row', { hasText: skill }).getByText('+1');
    await this.press(button);
    for (let i = 1; i < times; i++) await button.click();
  }

  async tap(label: string): Promise<void> {
    await this.press(this.button(label));
  }

  /** With a finger, and not before a player could have seen it: what is new on the screen hears no taps yet. */
  async press(target: Locator | string): Promise<void> {
    const button = typeof target === 'string' ? this.find(target).first() : target;
    await this.reach(button);
    await button.tap();
  }

  /** Waits until a player could have seen it. */
  async reach(button: Locator): Promise<void> {
    // The first to have these words may soon lie below another screen: each try looks anew.
    await vi.waitFor(async () => expect(await button.evaluate(isOnTop), `${button} is on top`).toBe(true), 60_000);
    await this.page.waitForTimeout(400);
  }

  /** The second time before the answer to the first comes. */
  async pressTwice(target: Locator | string, path: string): Promise<void> {
    const letGo = this.hold(path);
    await this.press(target);
    const button = typeof target === 'string' ? this.find(target).first() : target;
    // Sooner, both would count as one.
    await this.page.waitForTimeout(400);
    await button.tap({ force: true });
    letGo();
  }

  /** What the player sees of it. */
  find(selector: string, options?: { hasText: string | RegExp }): Locator {
    return this.page.locator(selector, options).filter({ visible: true });
  }

  button(label: string): Locator {
    // Many labels are shown in capitals, some with an icon between the words.
    const words = label.split(' ').map((word) => word.replace(/\W/g, '\\$&'));
    const whole = new RegExp(`^\\s*${words.join('\\s+')}\\s*$`, 'i');
    return this.page.getByText(whole).filter({ visible: true }).first();
  }

  async sees(text: string): Promise<void> {
    await this.page.getByText(text).filter({ visible: true }).first().waitFor();
    await this.look();
  }

  /** What they pay for may be done or not. They are told so, and go on. */
  async hearOfLoss(): Promise<void> {
    const notice = this.find('#attribute_response_panel_contents', { hasText: 'We lost the connection' });
    await notice.waitFor();
    // A card below may have the same button.
    await this.press(notice.getByText('Continue'));
  }

  /** Complains of what can't be read or reached. */
  async look(): Promise<void> {
    const faults = await this.page.waitForFunction(layoutFaults);
    this.complaints.push(...((await faults.jsonValue()) ?? []));
  }
}

/** Runs in the page. A tap that is only tried would do: on a slow machine it gets through. */
function isOnTop(element: Element): boolean {
  const isHit = () => {
    const { x, y, width, height } = element.getBoundingClientRect();
    return element.contains(document.elementFromPoint(x + width / 2, y + height / 2));
  };
  if (isHit()) return true;
  element.scrollIntoView({ block: 'center' });
  return isHit();
}
