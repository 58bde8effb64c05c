import { expect } from 'vitest';
import { test } from './player';

test('a guest secures the account, signs out, and finds the same character with Tessel Play', async ({ newPlayer }) => {
  const player = await newPlayer('android');
  await player.open();
  await player.tap('Play now');
  await player.sees('Currently in:');
  const hero = () => player.page.locator('#server_settings_content .row').first().innerText();

  await player.tap('More');
  await player.tap('My Account');
  await player.sees('Your account is insecure.');
  const name = await hero();
  await player.tap('Secure Your Account');
  await player.page.getByPlaceholder('Email').fill('liv@example.com');
  for (const field of ['Password', 'Verify Password'])
    await player.page.getByPlaceholder(field, { exact: true }).fill('fjord');
  await player.tap('Submit');
  await player.tap('Continue');
  await player.sees('Check Your Email!');
  await player.tap('Logout of All Accounts');

  await player.signIn('liv@example.com');
  await player.sees('Currently in:');
  await player.tap('More');
  await player.tap('My Account');
  await player.sees('Other Accounts');
  expect(await hero()).toBe(name);
  expect(player.problems).toEqual([]);
});
