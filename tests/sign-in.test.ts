import { expect } from 'vitest';
import { test } from './player';

test('a player stays signed in after a restart, and signs in again when the session has ended', async ({
  newPlayer,
}) => {
  const player = await newPlayer();
  await player.open();
  await player.signIn();
  await player.sees('Currently in:');

  await player.page.reload();
  await player.sees('Currently in:');

  player.disturb('load_quest', { text: '{"invalid": true}' });
  await player.tap('Adventures');
  await player.signIn();
  await player.sees('Currently in:');
  expect(player.problems).toEqual([]);
});
