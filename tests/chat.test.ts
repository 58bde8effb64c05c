import { expect } from 'vitest';
import { connectSocket } from '../src/platform/socket-client';
import { type Player, test } from './player';

test('the line above the footer shows new messages of the world chat, also after the connection was lost', async ({
  newPlayer,
}) => {
  const player = await newPlayer();
  await player.open();
  await player.signIn();
  await player.sees('raid is open, need 20 more axes at the gate');

  const { server } = player;
  const [tove] = server.world.neighbours;
  server.traffic.cutConnections();
  const friend = connectSocket(server.url);
  friend.emit('authenticate', tove?.record().encoded_handshake);
  friend.emit('chat', 'Ægir is <b>awake</b> 🐟', 'world');
  await player.sees('Ægir is <b>awake</b>');
  friend.close();
  expect(player.problems).toEqual([]);
});

test('on a large phone, players see what they write above the keyboard', async ({ newPlayer }) => {
  const player = await newPlayer();
  await player.openAtSize(430, 932);
  await player.signIn();
  await player.press('#chat_footer_contents');
  await player.sees('who has seen my kettle?');
  await player.resizeTo(430, 932, 500);
  await say(player, 'I have eaten out of it.');
  await player.sees('I have eaten out of it.');
  expect(player.problems).toEqual([]);
});

test('two players chat after a lost connection and from the background, until one mutes the other', async ({
  newPlayer,
}) => {
  const kari = await newPlayer('android');
  const leif = await newPlayer(undefined, undefined, kari);
  for (const [player, email] of [
    [kari, 'kari@example.com'],
    [leif, 'leif@example.com'],
  ] as const) {
    await player.open();
    await player.signIn(email);
    await player.press('#chat_footer_contents');
    await player.sees('who has seen my kettle?');
  }
  await say(kari, 'Þórr, is that your goat?');
  await leif.sees('Þórr, is that your goat?');
  await say(leif, 'It was. 🐐');
  await kari.sees('It was.');

  kari.server.traffic.cutConnections();
  await say(kari, 'Is it still?');
  await leif.sees('Is it still?');

  await kari.page.evaluate(() => window.emulator.pause());
  await say(leif, 'It is on your roof now.');
  await kari.page.evaluate(() => window.emulator.resume());
  await kari.sees('It is on your roof now.');
  await kari.press('#chat_footer_contents');
  await kari.sees('It was.');

  await leif.press(leif.find('.bubble', { hasText: 'is that your goat' }).locator('.bb-message-more'));
  await leif.tap('Mute Player');
  await say(kari, 'Baa!');
  await say(leif, 'What a quiet evening.');
  await kari.sees('What a quiet evening.');
  await leif.sees('What a quiet evening.');
  expect(await leif.find('.bubble', { hasText: 'Baa!' }).count()).toBe(0);
  expect([...kari.problems, ...leif.problems]).toEqual([]);
});

async function say(player: Player, text: string): Promise<void> {
  await player.page.getByPlaceholder('Type message here.').fill(text);
  await player.tap('Send');
}
