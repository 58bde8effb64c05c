import { expect, onTestFinished, test } from 'vitest';
import { connectSocket } from '../../src/platform/socket-client';
import { startWorld } from '../testing';
import { SOCKETS } from '../traffic';

const EVENTS = ['connect', 'connect_error', 'disconnect', 'auth_success', 'auth_failure'];

/** What it hears is in `heard`. */
function connect(address: string) {
  const socket = connectSocket(address);
  onTestFinished(() => socket.close());
  const heard: string[] = [];
  for (const event of EVENTS) socket.on(event, () => heard.push(event));
  return { socket, heard };
}

test('the chat learns from the handshake who is there, and lets nobody else in', async () => {
  const { server, player } = await startWorld();
  const handshake = player.record().encoded_handshake;
  const chat = connect(server.url);
  for (const known of ['guessed', undefined, handshake]) chat.socket.emit('authenticate', known);
  await expect.poll(() => chat.heard).toEqual(['connect', 'auth_failure', 'auth_failure', 'auth_success']);
});

test('a line can break, and a new one be refused or late', async () => {
  const { server } = await startWorld();
  const first = connect(server.url);
  await expect.poll(() => first.heard).toEqual(['connect']);
  server.traffic.cutLines();
  await expect.poll(() => first.heard).toEqual(['connect', 'disconnect']);

  server.traffic.disturb(SOCKETS, { status: 503 });
  let admit = () => {};
  const delay = new Promise<void>((resolve) => {
    admit = resolve;
  });
  const refused = connect(server.url);
  await expect.poll(() => refused.heard).toEqual(['connect_error']);
  const isHeldUp = server.traffic.disturb(SOCKETS, { delay });
  const late = connect(server.url);
  await isHeldUp;
  const next = connect(server.url);
  await expect.poll(() => next.heard).toEqual(['connect']);
  expect(late.heard).toEqual([]);
  admit();
  await expect.poll(() => late.heard).toEqual(['connect']);
});
