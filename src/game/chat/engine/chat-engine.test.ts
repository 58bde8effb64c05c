import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { openChat, serveChat } from '../../../testing/chat';
import { startGame } from '../../../testing/game';
import { idle, type Replies } from '../../../testing/server';
import { OrrinMobile, player } from '../../application';
import * as screens from '../../application/navigation/screens';
import type { PlayerRecord } from '../../models/player-record';
import type { ChatEngine } from './chat-engine';
import type { ReceiverEvent } from './receivers';

const KARI: Partial<PlayerRecord> = {
  u_id: 1001,
  name: 'Kari',
  src: 'kari.png',
  lvl: 10,
  install: 7,
  invite_code: 'K1',
  encoded_handshake: 'secret',
  char_sel: false,
};

let chat: ReturnType<typeof serveChat>;
let engine: ChatEngine;
/** Events that a screen has received. */
let received: ReceiverEvent[];
const screen = { chatEvent: (...event: ReceiverEvent) => void received.push(event) };

/** Starts the game up to the home screen, where the chat begins to connect. */
beforeEach(async () => {
  chat = serveChat();
  received = [];
  const answers: Replies = {
    'load_user/': { user: KARI },
    'load_home_new/': { chat: { room: 'job' } },
    'do_load_mobile_chat/': {},
    'set_chat_room_pref/faction': {},
  };
  await startGame({ device: chat.device, answers });
  engine = OrrinMobile.framework.fetchObject('chat_engine') as ChatEngine;
  engine.registerReceiver(screen);
});
afterEach(() => {
  vi.useRealTimers();
  engine.disconnect();
});

const signOut = () => {
  player().set('is_valid', false);
  chat.socket().says('connect');
};
const setUp = () => engine.qSetup(OrrinMobile.framework);
/** Returns the requests that the server received after the login. */
const heard = () => chat.socket().heard.filter(([event]) => event !== 'authenticate');

test('after the home screen the game signs in to the chat and enters the room that the server named', async () => {
  expect(chat.socket().address).toBe(`${location.origin}/`);
  chat.socket().welcome();
  await idle();
  expect(chat.socket().heard).toEqual([
    ['authenticate', 'secret', 1001, 'Kari', 7, 'K1', 'kari.png', 10, 1, false, 3, 'myspace', true],
    ['join_room', 'job'],
  ]);
  engine.joinRoom('job');
  engine.joinDefaultRoom();
  expect(heard()).toEqual([
    ['join_room', 'job'],
    ['join_room', 'world'],
  ]);
});

test('a room that was chosen before the login is entered after it', async () => {
  engine.joinRoom('faction');
  chat.socket().says('connect');
  chat.socket().says('auth_success', null);
  await idle();
  expect(heard()).toEqual([['join_room', 'faction']]);
});

test('a game that starts offline connects to the chat later', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  chat.socket().says('connect_error');
  await idle();
  vi.advanceTimersByTime(6000);
  await idle();
  chat.socket().says('connect_error');
  await idle();
  vi.advanceTimersByTime(12_000);
  await idle();
  chat.socket().welcome();
  expect([chat.sockets.length, heard()]).toEqual([3, [['join_room', 'job']]]);
});

test('several requests for a connection share one', async () => {
  const answers = Promise.all([setUp(), setUp()]);
  chat.socket().welcome();
  expect(await answers).toEqual([true, true]);
  expect([await setUp(), chat.sockets.length]).toEqual([true, 1]);
});

test.each<[string, () => void]>([
  ["the server can't be reached", () => chat.socket().says('connect_error')],
  ['the connection breaks before the login', () => chat.socket().says('disconnect')],
  ['the server does not answer in time', () => vi.advanceTimersByTime(20_000)],
  ['the player has signed out', () => signOut()],
  ['the game goes to the background', () => engine.disconnect()],
])('connecting fails and closes the socket when %s', async (_when, happens) => {
  engine.disconnect();
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const answer = setUp();
  await idle();
  happens();
  expect(await answer).toBe(false);
  expect(chat.sockets.every(({ isClosed }) => isClosed)).toBe(true);
});

test('a refused login is tried five more times, each on a new connection', async () => {
  const answer = setUp();
  for (let refusals = 1; refusals <= 6; refusals++) {
    expect(chat.sockets).toHaveLength(refusals);
    chat.socket().says('connect');
    chat.socket().says('auth_failure');
    await idle();
  }
  expect(await answer).toBe(false);
  expect(chat.sockets.map(({ isClosed }) => isClosed)).toEqual(Array(6).fill(true));
});

test('connecting fails at once on a device without sockets, or in a build without chat', async () => {
  engine.disconnect();
  OrrinMobile.framework.setConfig('env', 'dev');
  OrrinMobile.framework.setConfig('framework_settings', { disable_chat: 'true' });
  expect(await setUp()).toBe(false);
  OrrinMobile.framework.setConfig('env', 'prod');
  window.deviceShell = undefined;
  expect(await setUp()).toBe(false);
  expect(chat.sockets).toHaveLength(1);
});

test('a message that is sent while offline arrives after the reconnection', async () => {
  chat.socket().welcome();
  await idle();
  chat.socket().says('disconnect');
  expect(received.at(-1)).toEqual(['connection_lost', [false]]);
  // The player enters this room while there is no connection.
  engine.joinRoom('faction');
  const left = engine.postMessage('Anybody?');
  await idle();
  chat.socket().welcome();
  expect(await left).toBe(true);
  expect(heard()).toEqual([
    ['join_room', 'faction'],
    ['chat', 'Anybody?'],
  ]);
  expect(chat.sockets).toHaveLength(2);
});

test('a message that waits for a connection is not sent to another room that the player has entered since', async () => {
  chat.socket().welcome();
  await idle();
  chat.socket().says('disconnect');
  const left = engine.postMessage('Only for you');
  await idle();
  engine.joinRoom('world');
  chat.socket().welcome();
  expect(await left).toBe(false);
  expect(heard()).toEqual([['join_room', 'world']]);
});

test('a reconnection enters the open group again', async () => {
  chat.socket().welcome();
  await idle();
  engine.current_room = 'groups';
  chat.socket().says('groups_history', null, 0, 'Oars', 'g7', 3, true, false);
  expect(received).toEqual([
    ['history', [[], 0]],
    ['groups_history', [[], 0, 'Oars', 'g7', 3, true, false]],
  ]);
  chat.socket().says('disconnect');
  setUp();
  await idle();
  chat.socket().welcome();
  expect(heard()).toEqual([['group_switch', 'g7']]);
});

test('the caller learns that a message was not sent', async () => {
  engine.disconnect();
  expect(() => engine.postDirect('[boss]', 'world')).toThrow();
  const left = engine.postMessage('Anybody?');
  await idle();
  chat.socket().says('connect_error');
  expect(await left).toBe(false);
});

test("players without a guild can't write in its room, but can share links to other rooms", async () => {
  chat.socket().welcome();
  await idle();
  chat.socket().says('handshake_callback', '0');
  engine.postDirect('[boss]', 'faction');
  engine.joinRoom('faction');
  expect(await engine.postMessage('Anybody?')).toBe(false);
  engine.postDirect('[raid]', 'job');
  expect(await engine.postMessage('Hello!', 'world')).toBe(true);
  chat.socket().says('handshake_callback', true);
  expect(await engine.postMessage('Anybody?')).toBe(true);
  expect(heard().filter(([event]) => event === 'chat')).toEqual([
    ['chat', '[boss]', 'faction'],
    ['chat', '[raid]', 'job'],
    ['chat', 'Hello!', 'world'],
    ['chat', 'Anybody?'],
  ]);
});

test('the chat server is told when another player accepts the player into a guild', async () => {
  chat.socket().welcome();
  await idle();
  player().set({ in_faction: true });
  player().set({ in_faction: true, lvl: 11 });
  expect(heard().slice(1)).toEqual([['chat_handshake', 'secret']]);
});

test('players who leave their guild also leave its room, but only when the chat is closed', async () => {
  chat.socket().welcome();
  await idle();
  engine.joinRoom('faction');
  chat.socket().says('handshake_callback', false);
  expect([engine.getRoom(), heard().at(-1)]).toEqual(['world', ['join_room', 'world']]);
  await openChat('faction');
  chat.socket().says('handshake_callback', false);
  expect(engine.getRoom()).toBe('faction');
  screens.chat().hardClose();
  expect(engine.getRoom()).toBe('world');
});

test('the server sends the list of muted players, and muting one adds them to it', async () => {
  chat.socket().welcome();
  await idle();
  await engine.muteUser(7);
  expect([engine.getMutedUserList(), engine.isMuted(7)]).toEqual([false, false]);
  chat.socket().says('mute_user_list', [7]);
  await engine.muteUser(7);
  await engine.muteUser(8);
  expect([engine.getMutedUserList(), engine.isMuted('8')]).toEqual([['7', '8'], true]);
  expect(heard().slice(1)).toEqual(['7', '7', '8'].map((id) => ['mute_user', id]));
});

test.each<[says: [event: string, ...values: unknown[]], hears: ReceiverEvent | unknown[]]>([
  [
    ['history', undefined, 0],
    ['history', [[], 0]],
  ],
  [
    ['history', {}, 0],
    ['history', [[], 0]],
  ],
  [
    ['display_lounge_opt', 10, 10],
    ['lounge_opt', []],
  ],
  [
    ['display_lounge_opt', '9', '10'],
    ['lounge_opt_invalid', []],
  ],
  [
    ['build_group_settings_page', [], 'g7', 3, 4, '[]'],
    ['group_settings', [[], 'g7', 4, '[]']],
  ],
  [
    ['build_group_edit_page', { _id: 'g7', u_id: 5, private: 1, name: 'Oars' }],
    ['group_edit', ['g7', 5, 1, 'Oars']],
  ],
])('the event %j reaches the screens as %j', (says, hears) => {
  chat.socket().says(...says);
  expect(received).toEqual([hears]);
});
