import { expect } from 'vitest';
import { connectSocket } from '../src/platform/socket-client';
import { test } from './player';

test('the strip over the footer says what is said in the world, also after the line has broken', async ({
  newPlayer,
}) => {
  const player = await newPlayer();
  await player.open();
  await player.signIn();
  await player.sees('raid is open, need 20 more axes at the gate');

  const { server } = player;
  const [tove] = server.world.neighbours;
  server.traffic.cutLines();
  const friend = connectSocket(server.url);
  friend.emit('authenticate', tove?.record().encoded_handshake);
  friend.emit('chat', 'Ægir is <b>awake</b> 🐟', 'world');
  await player.sees('Ægir is <b>awake</b>');
  friend.close();
  expect(player.complaints).toEqual([]);
});
