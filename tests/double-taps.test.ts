import { beforeEach, expect, test } from 'vitest';
import type { Player as Account } from '../server/world/player';
import { type Player, wealthyPlayer } from './player';

let player: Player;
/** What the game server knows of the player. */
let account: Account;

beforeEach(async () => {
  [player, account] = await wealthyPlayer();
});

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
  expect([account.favorPoints, account.cash]).toEqual([40 - 10, 1000 - 60 + 47]);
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
