import { expect } from 'vitest';
import type { DeviceTarget } from '../server/device';
import { newestIn, test } from './player';

test.for<[string, DeviceTarget | undefined]>([
  ['in a browser', undefined],
  ['on a phone', 'android'],
])('%s the lottery sells and pays once, whatever becomes of the answers', async ([, device], { newPlayer }) => {
  const player = await newPlayer(device);
  const { world } = player.server;
  Object.assign(world.beginning, { favorPoints: 25 });
  await player.open();
  if (device) await player.tap('Play now');
  else await player.signIn();
  const points = () => newestIn(world).favorPoints;
  await player.press('#bb_home_lottery');
  await player.sees('Last Draw');

  await player.pressTwice('#quick-pick-button', 'buy_quick_picks');
  await player.sees('You have purchased the following tickets');
  expect(points()).toBe(23);
  await player.tap('Ok, got it');
  await player.page.locator('#quick_pick_select').selectOption('10');
  player.spoil('buy_quick_picks', { cut: true });
  await player.press('#quick-pick-button');
  await player.hearOfLoss();
  // It was bought all the same.
  expect(points()).toBe(3);
  await player.press('#quick-pick-button');
  await player.sees('NOT ENOUGH FP!');
  await player.tap('Continue');

  const buyOwnPicks = async () => {
    await player.press('#select-picks-button');
    await player.press(player.find('.lottery-number-select', { hasText: '07' }));
    for (const hasText of ['01', '18', '12', '03']) await player.find('.lottery-number-select', { hasText }).click();
    await player.press('#buy-tickets-button-link');
  };
  player.spoil('buy_manual_pick', { status: 503 });
  await buyOwnPicks();
  await player.hearOfLoss();
  await buyOwnPicks();
  await player.sees('You have purchased the following tickets');
  expect(points()).toBe(1);
  await player.tap('Ok, got it');

  await player.press('#my-tickets-button');
  await player.sees('1 Free Daily Lottery Ticket!');
  await player.press('#unvalidated-tab');
  player.spoil('validate_tickets', { status: 503 });
  await player.tap('Validate Ticket');
  await player.hearOfLoss();
  await player.pressTwice(player.button('Validate Ticket'), 'validate_tickets');
  await player.sees('CONGRATS, YOU WIN!');
  await player.tap('Ok, got it');
  await player.press('#nav_home');
  await player.sees('Currently in: Home Fjord');
  expect(await player.page.locator('#lottery_modal').count()).toBe(0);
  expect(player.complaintsOfGame()).toEqual([]);
});
