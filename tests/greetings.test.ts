import { expect } from 'vitest';
import { test } from './player';

test('a guest chooses a package, is rewarded for an e-mail address, and sends feedback', async ({ newPlayer }) => {
  const player = await newPlayer('android');
  player.server.world.beginning = { level: 2 };
  await player.open();
  await player.tap('Play now');
  await player.sees('2,500 Coins');
  await player.press(player.page.locator('.prize', { hasText: 'Bearded Axe' }).getByText('Select'));
  await player.sees('Package successfully opened!');
  await player.tap('Ok, got it');

  await player.tap('Upgrade your account');
  await player.page.getByPlaceholder('Email Address').fill('liv@gmial.com');
  await player.press(player.page.getByRole('button', { name: 'Upgrade Account' }));
  await player.sees('Is this address right?');
  await player.tap('Confirm Email');
  await player.sees("We've sent you a verification email!");
  await player.tap('Continue');
  await player.press('#nav_home');
  await player.sees('Thanks for securing your account!');
  await player.tap('Continue');

  await player.tap('More');
  await player.tap('Discord');
  await player.sees('Argue about axes');
  await player.tap('Not now');
  await player.tap('Feedback');
  await player.tap("There's a problem...");
  await player.sees('Submit A Support Ticket');
  expect(player.problems).toEqual([]);
});
