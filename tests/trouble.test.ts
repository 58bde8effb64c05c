import { beforeEach, expect, test } from 'vitest';
import type { Player as Account } from '../server/world/player';
import { newPlayer, type Player } from './player';

let player: Player;
/** What the game server knows of the player. */
let account: Account;

beforeEach(async () => {
  player = await newPlayer();
  const { world } = player.server;
  world.signIn('kari@example.com', 'fjord');
  account = [...world.players.values()].at(-1) as Account;
  // From some level on a refill costs favor points.
  Object.assign(account, { level: 12, cash: 1000, favorPoints: 40 });
  // A boost of theirs would come before a refill.
  account.allies.clear();
  await player.open();
});

const complaints = () => player.complaints.filter((text) => !text.startsWith('Failed to load resource'));

test.each([
  ['is refused', { status: 503 }],
  ['is cut off', { cut: true }],
  ['is no answer', { text: '<h1>Sign in to this network</h1>' }],
])('when what comes back %s, the player hears of it, goes on, and pays once', async (_, trouble) => {
  const spoil = (path: string) => player.server.traffic.disturb(path, trouble);

  spoil('load_user');
  await player.signIn();
  await recover();
  spoil('load_quest');
  await player.page.reload();
  await player.tap('Adventures');
  await recover();

  await player.startQuest('Chase Off the Seal');
  spoil('do_quest_buy');
  await player.tap('Buy all items');
  await recover();
  await doQuest('Chase Off the Seal', 'It left, but on its own terms.', 'Buy all items');
  expect(account.cash).toBe(1000 - 60 + 45);
  await player.tap('Go Back');

  account.energy.spend(account.energy.value());
  await player.startQuest('Mend the Nets');
  spoil('do_offer_accept');
  await player.tap('Refill Energy 10 FP');
  await recover();
  await doQuest('Mend the Nets', 'More net than hole again.', 'Refill Energy 10 FP', 'Do Adventure');
  expect(account.favorPoints).toBe(40 - 10);
  expect(complaints()).toEqual([]);
});

/** Buys what the game says is still missing, by these taps. */
async function doQuest(name: string, outcome: string, ...purchase: [string, ...string[]]): Promise<void> {
  await player.startQuest(name);
  const offer = player.button(purchase[0]);
  await offer.or(player.page.getByText(outcome)).first().waitFor();
  if (await offer.isVisible()) for (const label of purchase) await player.tap(label);
  await player.sees(outcome);
}

/** Reads the message that covers the screen, and finds back to the adventures. */
async function recover(): Promise<void> {
  const reload = player.button('Reload');
  await reload.or(player.button('Continue')).first().waitFor();
  if (await reload.isVisible()) {
    await player.press(reload);
    await player.tap('Adventures');
  } else {
    await player.tap('Continue');
    const back = player.button('Go Back');
    if (await back.isVisible()) await player.press(back);
  }
}

test('taps while an answer is on its way buy nothing twice', async () => {
  account.energy.spend(account.energy.value());
  const [refill, purchase] = [await hold('do_offer_accept'), await hold('do_quest_buy')];
  await player.signIn();
  await player.tap('Adventures');
  await player.startQuest('Mend the Nets');
  await tapTwice('Refill Energy 10 FP');
  await player.sees('Loading...');
  refill.arrive();
  await player.tap('Go Back');
  await player.startQuest('Chase Off the Seal');
  await tapTwice('Buy all items');
  await player.sees('Loading...');
  purchase.arrive();
  await player.sees('It left, but on its own terms.');
  expect([account.favorPoints, account.cash]).toEqual([40 - 10, 1000 - 60 + 45]);
  expect(player.complaints).toEqual([]);
});

async function tapTwice(label: string): Promise<void> {
  await player.sees(label);
  await player.page.waitForTimeout(400);
  await player.button(label).dblclick();
}

/** Keeps such requests on their way to the server until they may arrive. */
async function hold(path: string): Promise<{ arrive(): void }> {
  let arrive = () => {};
  const arrival = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  await player.context.route(`**/${path}/**`, async (route) => {
    await arrival;
    await route.continue();
  });
  return { arrive };
}

test('what is bought while the network is away comes once it is back', async () => {
  account.energy.spend(account.energy.value());
  await player.signIn();
  await player.tap('Adventures');
  await player.startQuest('Mend the Nets');
  await player.sees('Out of Energy!');
  await player.context.setOffline(true);
  await player.tap('Refill Energy 10 FP');
  await player.sees('An internet connection is required');
  await player.context.setOffline(false);
  await player.tap('Do Adventure');
  await player.sees('More net than hole again.');
  expect(account.favorPoints).toBe(40 - 10);
  expect(complaints()).toEqual([]);
});

test('with the storage full the player plays on, and signs in again at the next start', async () => {
  await player.page.evaluate(() => {
    for (let size = 2 ** 22; size >= 1; ) {
      try {
        localStorage.setItem(`photo ${localStorage.length}`, '.'.repeat(size));
      } catch {
        size /= 2;
      }
    }
  });
  for (const times of [1, 2]) {
    await player.signIn();
    await player.tap('Adventures');
    await player.startQuest('Mend the Nets');
    await player.sees('More net than hole again.');
    expect(account.cash).toBe(1000 + 30 * times);
    await player.page.reload();
  }
  expect(player.complaints).toEqual([]);
});
