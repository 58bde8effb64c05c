import { expect, test } from 'vitest';
import { chatMessage, openChat, startChat } from '../../../testing/chat';
import { tap, text, texts } from '../../../testing/player';
import { fails, idle } from '../../../testing/server';

const ylva = { profile: { u_id: 7, name: 'Ylva' } };

test('a player can be muted from a message, and unmuted in the list', async () => {
  const { says, heard } = await startChat({
    'load_muted_players/': ({ data }) => ({ p_info: data.ids === '7' ? [ylva] : [] }),
  });
  says('mute_user_list', []);
  await openChat('job');
  says('history', [chatMessage('hi'), chatMessage('ho', { u_id: 8, name: 'Odd' })], 0);
  await tap('.bb-message-more');
  expect(text('#chat_panel_contents h2')).toBe('Ylva');
  await tap('#bb_mute_chat');
  says('chat', chatMessage('still there?'));
  expect([texts('#chat_messages p'), heard().at(-1)]).toEqual([
    ['hi', 'ho'],
    ['mute_user', '7'],
  ]);

  await tap('#chat_settings_button');
  expect(texts('#chat_muted h3')).toEqual(['Ylva']);
  await tap('.unmute-user');
  expect([text('#chat_muted'), heard().at(-1)]).toEqual(['No Muted Players Found', ['unmute_user', '7']]);
  await tap('#chat_back_button');
  expect(heard().at(-1)).toEqual(['get_room_history', 'job']);
});

test('muting and unmuting show an error while the chat is unreachable', async () => {
  const { says } = await startChat({ 'load_muted_players/': { p_info: [ylva] } });
  says('mute_user_list', [7]);
  await openChat();
  says('history', [chatMessage('ho', { u_id: 8, name: 'Odd' })], 0);
  says('disconnect');
  for (const [way, button] of [
    ['.bb-message-more', '#bb_mute_chat'],
    ['#chat_settings_button', '.unmute-user'],
  ] as const) {
    await tap(way);
    tap(button);
    await idle();
    says('connect_error');
    await idle();
    expect(text('.toast')).toContain("can't be reached");
  }
  expect(texts('#chat_muted h3')).toEqual(['Ylva']);
});

test('the list of muted players shows an error if it fails to load', async () => {
  const { says } = await startChat({ 'load_muted_players/': fails(500) });
  says('mute_user_list', [7]);
  await openChat();
  await tap('#chat_settings_button');
  expect(text('#chat_muted')).toContain("can't be reached");
});

test('players in the tavern can leave it on the page of muted players', async () => {
  const { heard } = await startChat();
  await openChat('lounge');
  await tap('#chat_settings_button');
  heard();
  await tap('.bb_lounge_opt_out');
  expect(heard().filter(([event]) => event !== 'chat_handshake')).toEqual([['opt_out_lounge'], ['join_room', 'world']]);
});
