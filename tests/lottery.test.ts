import { expect } from 'vitest';
import type { DeviceTarget } from '../server/device';
import { newestAccount, test } from './player';

test.for<[string, DeviceTarget | undefined]>([
  ['in a browser', undefined],
  ['on a phone', 'android'],
])('%s lottery tickets and prizes are paid once, even if answers get lost', async ([, device], { newPlayer }) => {
  const player = await newPlayer(device);
  const { world } = player.server;
  Object.assign(world.beginning, { favorPoints: 25 });
  await player.open();
  if (device) await player.tap('Play now');
  else await player.signIn();
  const points = () => newestAccount(world).favorPoints;
  await player.press('#bb_home_lottery');
  await player.sees('Last Draw');

  await player.pressTwice('#quick-pick-button', 'buy_quick_picks');
  await player.sees('You have purchased the following tickets');
  expect(points()).toBe(23);
  await player.tap('Ok, got it');
  await player.page.locator('#quick_pick_select').selectOption('10');
  player.disturb('buy_quick_picks', { cut: true });
  await player.press('#quick-pick-button');
  await player.dismissLostAnswer();
  // The server sold the tickets although its answer got lost.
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
  player.disturb('buy_manual_pick', { status: 503 });
  await buyOwnPicks();
  await player.dismissLostAnswer();
  await buyOwnPicks();
  await player.sees('You have purchased the following tickets');
  expect(points()).toBe(1);
  await player.tap('Ok, got it');

  await player.press('#my-tickets-button');
  await player.sees('1 Free Daily Lottery Ticket!');
  await player.press('#unvalidated-tab');
  player.disturb('validate_tickets', { status: 503 });
  await player.tap('Validate Ticket');
  await player.dismissLostAnswer();
  await player.pressTwice(player.button('Validate Ticket'), 'validate_tickets');
  await player.sees('CONGRATS, YOU WIN!');
  await player.tap('Ok, got it');
  await player.press('#nav_home');
  await player.sees('Currently in: Home Fjord');
  expect(await player.page.locator('#lottery_modal').count()).toBe(0);
  expect(player.gameProblems()).toEqual([]);
});
