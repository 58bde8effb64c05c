import { expect } from 'vitest';
import type { DeviceTarget } from '../server/device';
import { test } from './player';

test.for<[string, DeviceTarget | undefined]>([
  ['in a browser', undefined],
  ['on a phone', 'android'],
])('a new player does the first adventures %s, and continues after a restart', async ([, device], { newPlayer }) => {
  const player = await newPlayer(device);
  await player.open();
  if (device) await player.tap('Play now');
  else await player.signIn();
  await player.sees('Currently in: Home Fjord');

  await player.tap('Adventures');
  await player.startQuest('Mend the Nets');
  await player.sees('More net than hole again.');
  await player.repeatUntil('Level Up!');
  await player.tap('Upgrade (5)');
  await player.sees('Available Skill Points: 5');
  await player.raiseSkill('Energy', 5);
  await player.sees('New Location');
  await player.tap('Close');
  await player.tap('Go Back');

  await player.travelTo('Frost Bay');
  await player.startQuest('Dig Out the Watchman');
  await player.sees('He saw nothing. He is sure of it.');
  await player.repeatUntil('Out of Energy!');
  await player.tap('Use Energy Boost 1/5');
  await player.sees('Drink What You Are Given');
  await player.tap('Ok, got it');
  await player.repeatUntil('Level Up!');

  await player.page.close();
  await player.open();
  await player.tap('Collect Rewards');
  await player.sees('Congratulations!');
  await player.tap('Continue');
  await player.sees('Currently in: Frost Bay');
  await player.tap('Adventures');
  await player.startQuest('Break the Ice Gate');
  await player.sees('Total Cost: 350 coins');
  await player.tap('Buy all items');
  await player.sees('It broke first.');
  expect(player.problems).toEqual([]);
});
