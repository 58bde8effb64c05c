import { expect } from 'vitest';
import { type Player, test } from './player';

test('taps while an answer is on its way buy nothing twice', async ({ wealthyPlayer }) => {
  const [player, account] = await wealthyPlayer();
  account.energy.spend(account.energy.value());
  await player.signIn();
  await player.tap('Adventures');
  await player.startQuest('Mend the Nets');
  const refill = player.hold('do_offer_accept');
  await tapTwice(player, 'Refill Energy 10 FP');
  await player.sees('Loading...');
  refill();
  await player.tap('Go Back');
  await player.startQuest('Chase Off the Seal');
  const purchase = player.hold('do_quest_buy');
  await tapTwice(player, 'Buy all items');
  await player.sees('Loading...');
  purchase();
  await player.sees('It left, but on its own terms.');
  expect([account.favorPoints, account.cash]).toEqual([40 - 10, 1000 - 60 + 47]);
  expect(player.complaints).toEqual([]);
});

async function tapTwice(player: Player, label: string): Promise<void> {
  await player.sees(label);
  await player.page.waitForTimeout(400);
  await player.button(label).dblclick();
}
