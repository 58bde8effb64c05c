import { expect } from 'vitest';
import { test } from './player';

test('a player signs in, is known at the next start, and signs in again when the session has ended', async ({
  newPlayer,
}) => {
  const player = await newPlayer();
  await player.open();
  await player.signIn();
  await player.sees('Currently in:');

  await player.page.reload();
  await player.sees('Currently in:');

  player.spoil('load_quest', { text: '{"invalid": true}' });
  await player.tap('Adventures');
  await player.signIn();
  await player.sees('Currently in:');
  expect(player.complaints).toEqual([]);
});
