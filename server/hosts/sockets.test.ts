import { expect, onTestFinished, test, vi } from 'vitest';
import { connectSocket } from '../../src/platform/socket-client';
import { startWorld } from '../testing';
import { SOCKETS } from '../traffic';

const EVENTS = ['connect', 'connect_error', 'disconnect', 'auth_success', 'auth_failure'];

/** Connects to an address and collects the events that arrive. */
function connect(address: string) {
  const socket = connectSocket(address);
  onTestFinished(() => socket.close());
  const heard: string[] = [];
  for (const event of EVENTS) socket.on(event, () => heard.push(event));
  return { socket, heard };
}

test('the chat identifies players by their handshake and refuses all others', async () => {
  const { server, player } = await startWorld();
  const handshake = player.record().encoded_handshake;
  const chat = connect(server.url);
  for (const known of ['guessed', undefined, handshake]) chat.socket.emit('authenticate', known);
  await expect.poll(() => chat.heard).toEqual(['connect', 'auth_failure', 'auth_failure', 'auth_success']);
});

test('a malformed message is ignored and does no other harm', async () => {
  const { server, player } = await startWorld();
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const nonsense = { toString: 1 };
  const match = connect(`${server.url}/royale`);
  match.socket.emit('auth_user', nonsense);
  const chat = connect(server.url);
  chat.socket.on('mute_user_list', () => chat.heard.push('muted'));
  chat.socket.emit('authenticate', player.record().encoded_handshake);
  for (const event of ['chat', 'group_join', 'mute_user']) chat.socket.emit(event, nonsense);
  await expect.poll(() => log.mock.calls.length).toBe(4);
  chat.socket.emit('unmute_user', 7);
  await expect.poll(() => chat.heard).toEqual(['connect', 'auth_success', 'muted', 'muted']);
  expect(match.heard).toEqual(['connect']);
});

test('tests can cut connections, and refuse or delay new ones', async () => {
  const { server } = await startWorld();
  const first = connect(server.url);
  await expect.poll(() => first.heard).toEqual(['connect']);
  server.traffic.cutConnections();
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
