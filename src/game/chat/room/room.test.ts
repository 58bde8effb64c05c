import $ from 'jquery';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { chatMessage, linkMessage, openChat, startChat } from '../../../testing/chat';
import { tap, text, texts } from '../../../testing/player';
import { idle, requestedPaths } from '../../../testing/server';
import { OrrinMobile, player } from '../../application';
import { chat as screen } from '../../application/navigation/screens';
import type { ChatMessage } from '../../shell/chat';
import { chatEngine } from '../screens';

let chat: Awaited<ReturnType<typeof startChat>>;
beforeEach(async () => {
  chat = await startChat();
});
afterEach(() => void vi.useRealTimers());
const says: typeof chat.says = (...event) => chat.says(...event);
const heard = () => chat.heard();

const shown = () => texts('#chat_messages > :not(.hide) p');
const status = () => text('#chat_status');

async function write(words: string) {
  $('#messageInput').val(words).trigger('input');
  await tap('#send');
}

test('opening the current room loads its history, and choosing another one enters it', async () => {
  await openChat();
  expect([heard().at(-1), status()]).toEqual([['world_history'], 'Connecting...']);
  says('history', [chatMessage('one'), chatMessage('two', { flag: 1 }), chatMessage('three')], 0);
  expect([shown(), status()]).toEqual([['one', 'three'], '']);

  tap('#filter_header');
  await tap('#filter_contents [data-key="job"]');
  expect(heard().at(-1)).toEqual(['join_room', 'job']);
  // This message belongs to the previous room.
  says('chat', chatMessage('four'));
  expect(shown()).toEqual([]);
  says('history', [chatMessage('raid?')], chatMessage('and more'));
  expect(shown()).toEqual(['raid?', 'and more']);

  screen().hardClose();
  await openChat();
  expect(heard().at(-1)).toEqual(['get_room_history', 'job']);
  expect(requestedPaths().filter((path) => path.startsWith('set_'))).toEqual(
    ['world', 'job', 'job'].map((room) => `set_chat_room_pref/${room}`),
  );
});

test('messages of muted players are hidden', async () => {
  await openChat();
  says('mute_user_list', [7]);
  says('history', [chatMessage('one'), chatMessage('two', { u_id: 8 })], 0);
  says('chat', chatMessage('three'));
  expect(shown()).toEqual(['two']);
});

test('an empty room says that there are no messages', async () => {
  await openChat();
  says('history', [], 0);
  expect(status()).toBe('No Messages');
  says('chat', chatMessage('one'));
  expect([shown(), status()]).toEqual([['one'], '']);
});

test('new messages do not scroll the page while the player reads older ones', async () => {
  await openChat();
  says(
    'history',
    Array.from({ length: 50 }, (_, n) => chatMessage(`no. ${n}`)),
    0,
  );
  const viewport = $('#chat_viewport');
  const fromEnd = () => viewport.prop('scrollHeight') - viewport.prop('clientHeight') - (viewport.scrollTop() ?? 0);
  expect(fromEnd()).toBeLessThan(1);
  says('chat', chatMessage('follow me'));
  expect(fromEnd()).toBeLessThan(1);
  // The keyboard opens.
  viewport.css({ flex: 'none', height: 150 });
  await vi.waitFor(() => expect(fromEnd()).toBeLessThan(1));
  viewport.scrollTop(200);
  says('chat', chatMessage('stay there'));
  expect(viewport.scrollTop()).toBe(200);
  // The status about the broken connection appears below the messages.
  viewport.scrollTop(viewport.prop('scrollHeight'));
  says('disconnect');
  expect([status(), fromEnd() < 1]).toEqual(['Connecting...', true]);
});

test('a reconnection does not scroll the page while the player reads older messages', async () => {
  await openChat();
  // Wait until the viewport has its final height.
  await new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn)));
  const all = Array.from({ length: 90 }, (_, n) => chatMessage(`no. ${n}`));
  says('history', all.slice(0, 50), 0);
  for (const message of all.slice(50)) says('chat', message);
  const viewport = $('#chat_viewport');
  const place = () => $('.bubble:contains("no. 70")').prop('offsetTop') - (viewport.scrollTop() ?? 0);
  viewport.scrollTop(viewport.prop('scrollHeight') - 1500);
  const before = place();
  says('disconnect');
  await idle();
  chat.socket().welcome();
  says('history', all.slice(-50), 0);
  expect(Math.abs(place() - before)).toBeLessThan(2);
});

test("a message returns to the field if it can't be sent or the server refuses it", async () => {
  await openChat('job');
  says('history', [], 0);
  heard();
  await write(' <b>Ahoy</b> <3 ');
  expect(heard()).toEqual([['chat', 'Ahoy <3']]);
  expect([$('#messageInput').val(), text('.chat-sent')]).toEqual(['', 'Message Sent!']);
  says('display_server_response', 0, 0, 'Please be brief.', 0);
  expect([$('#messageInput').val(), text('#inline_card_container')]).toEqual([' <b>Ahoy</b> <3 ', 'be brief.']);

  says('disconnect');
  await write('Anybody?');
  expect(chat.sockets).toHaveLength(2);
  says('connect_error');
  await idle();
  expect([$('#messageInput').val(), text('.refusal')]).toEqual([
    'Anybody?',
    expect.stringContaining("can't be reached"),
  ]);
  // The chat may also reconnect for another reason.
  chatEngine().qSetup(OrrinMobile.framework);
  await idle();
  chat.socket().welcome();
  says('history', [], 0);
  expect([$('#messageInput').val(), text('.refusal')]).toEqual(['Anybody?', '']);
});

/** Ends the session, signs a player in on the same page and opens the chat. */
async function signInAgain(u_id: number | undefined) {
  OrrinMobile.resetUser();
  player().set({ u_id, is_valid: true });
  await openChat('world');
  chat.socket().welcome();
  says('history', [], 0);
}

test.each([
  ['a text that the player has not sent', () => void $('#messageInput').val('Tell nobody').trigger('input')],
  ['a message that the server has not confirmed', () => write('Tell nobody')],
])('%s is there after the next sign-in, but not for other players', async (_what, act) => {
  const u_id = player().get('u_id');
  await openChat();
  says('history', [], 0);
  await act();
  await signInAgain(1002);
  expect($('#messageInput').val()).toBe('');
  await signInAgain(u_id);
  expect($('#messageInput').val()).toBe('Tell nobody');
});

const own = (msg: string, more = {}) => chatMessage(msg, { u_id: player().get('u_id'), ...more });
/** Breaks the connection. The new one sends this history. */
async function reconnect(...history: ChatMessage[]) {
  says('disconnect');
  await idle();
  chat.socket().welcome();
  says('history', history, 0);
}

test('messages that were lost with the connection return to the field once the new history lacks them', async () => {
  await openChat();
  says('history', [], 0);
  await write('one');
  says('chat', own('one'));
  await write('two');
  await write('three');
  says('disconnect');
  expect($('#messageInput').val()).toBe('');
  $('#messageInput').val('and more').trigger('input');
  await idle();
  chat.socket().welcome();
  says('history', [own('three')], 0);
  expect([$('#messageInput').val(), text('.toast')]).toEqual(['two and more', "Your message wasn't sent."]);
});

test.each([
  ['arrived before the connection broke', ['one'], ''],
  ['is missing there, except for an older one with the same text', [], 'one'],
])('after a reconnection the history decides about a message that %s', async (_what, arrived, left) => {
  const before = own('one');
  await openChat();
  says('history', [before], 0);
  await write('one');
  await reconnect(before, ...arrived.map((msg) => own(msg)));
  expect($('#messageInput').val()).toBe(left);
  // The message must not return a second time.
  await openChat();
  says('history', [], 0);
  expect($('#messageInput').val()).toBe(left);
});

test.each([
  ['stays out of the field if the next history has it', 0, ''],
  ['returns if the next history has only an old one with the same text', 3600, 'one'],
])('a message that was sent before the first history arrived %s', async (_what, age, left) => {
  await openChat();
  await write('one');
  await reconnect(own('one', { ts: Date.now() / 1000 - age }));
  expect($('#messageInput').val()).toBe(left);
});

test('a message that is sent right after a reconnection is sent only once', async () => {
  await openChat();
  says('history', [], 0);
  says('disconnect');
  await idle();
  chat.socket().welcome();
  heard();
  await write('one');
  says('history', [], 0);
  expect([heard(), $('#messageInput').val()]).toEqual([[['chat', 'one']], '']);
});

test('a lost message returns when the player opens its room again', async () => {
  await openChat();
  says('history', [], 0);
  await write('one');
  screen().hardClose();
  says('disconnect');
  await openChat('job');
  chat.socket().welcome();
  says('history', [], 0);
  expect($('#messageInput').val()).toBe('');
  await openChat('world');
  says('history', [], 0);
  expect($('#messageInput').val()).toBe('one');
});

test('the ages of messages are kept up to date', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
  await openChat();
  says('history', [chatMessage('one', { ts: Date.now() / 1000 })], 0);
  vi.advanceTimersByTime(130_000);
  expect(text('.bubble time')).toBe('2m');
});

test('a refused message returns in its own room', async () => {
  await openChat('job');
  says('history', [], 0);
  await write('Anybody?');
  await openChat('world');
  says('display_server_response', 0, 0, 'No.', 0);
  expect($('#messageInput').val()).toBe('');
  await openChat('job');
  expect($('#messageInput').val()).toBe('Anybody?');
});

test('the page reconnects once by itself, and then offers "Try Again"', async () => {
  await openChat();
  says('history', [chatMessage('one')], 0);
  says('disconnect');
  await idle();
  expect([shown(), status()]).toEqual([['one'], 'Connecting...']);
  says('connect_error');
  await idle();
  expect(status()).toBe("The chat can't be reached. Try Again");
  await tap('#chat_try_again');
  chat.socket().welcome();
  expect(heard()).toContainEqual(['join_room', 'world']);
  says('history', [chatMessage('one'), chatMessage('two')], 0);
  expect([shown(), status()]).toEqual([['one', 'two'], '']);
});

test.each([
  ['faction', 'failed_faction', [], 'Join or Create a Guild', '.bb_visit_faction'],
  ['lounge', 'display_lounge_opt', [10, 10], 'Tavern Chat Rules', '.bb_lounge_opt_in'],
  ['lounge', 'display_lounge_opt', [9, 10], 'Tavern Chat Rules', '.button.disabled'],
  ['lounge', 'lounge_closed', [], 'Tavern Chat Closure', '.chat-lounge-close-forum'],
] as const)('%s: the event %s%j shows a notice and disables the field', async (room, event, values, words, button) => {
  await openChat(room);
  says(event, ...values);
  expect(text('#chat_messages')).toContain(words);
  expect($(`#chat_messages ${button}`)).toHaveLength(1);
  expect($('#messageInput').is(':disabled')).toBe(true);
  // Only the guild's refusal means that the player has no guild.
  expect(chatEngine().testIfHasFaction()).toBe(room !== 'faction');
  says('history', [], 0);
  expect($('#messageInput').is(':disabled')).toBe(false);
});

test('the job room filters messages by their links, and remembers the filter', async () => {
  await openChat('job');
  says(
    'history',
    [
      linkMessage('Old Smoke', '/boss/raid/7'),
      linkMessage('Old Smoke (Boss Level 9)', 'boss/a/1/2/3'),
      chatMessage('hi'),
    ],
    0,
  );
  await tap('#filter-raid');
  expect(shown()).toEqual([expect.stringMatching(/^RAID/)]);
  says('chat', linkMessage('Odd needs Help', 'minigame/help_friend/1/2/3'));
  expect(shown()).toHaveLength(1);
  await tap('#filter-help');
  expect([shown().length, $('#noMessagesShowing').is('.hide')]).toEqual([1, true]);
  await tap('#filter-recruit');
  expect([shown(), $('#noMessagesShowing').is('.hide')]).toEqual([[], false]);

  await openChat('world');
  says('history', [chatMessage('hi')], 0);
  expect([shown(), $('#chatFilterContainer').is('.hide')]).toEqual([['hi'], true]);
  await openChat('job');
  expect(text('.bb_filter_option.chosen')).toBe('RECRUIT');
});

test('players with a recruit link can share it once', async () => {
  await openChat('job');
  await tap('#filter-recruit');
  expect($('#shareRecruitLinkContainer').is('.hide')).toBe(true);
  player().set({ invite_url: 'https://a.test/k1' });
  await tap('#filter-recruit');
  heard();
  await tap('#shareRecruitLinkContainer');
  await tap('#shareRecruitLinkContainer');
  expect(heard()).toEqual([['chat', 'https://a.test/k1']]);
  expect(text('#shareRecruitLinkContainer .amount:not(.hide)')).toBe('Link Shared!');
});

test('closing the chat also closes everything over it, and keeps the screen below', async () => {
  OrrinMobile.setInlineContext('quest_list_view');
  const before = requestedPaths().length;
  await openChat();
  expect(OrrinMobile.getCurrentContext()).toBe('chat_view');
  tap('#filter_header');
  OrrinMobile.revertContext();
  expect([$('#chat_modal_wrapper').length, $('#filter_contents').length]).toEqual([1, 0]);
  // Going back from another page leads to the rooms.
  await tap('#groups');
  OrrinMobile.revertContext();
  expect(text('.title-bar > h1:first')).toBe('Chat');
  tap('#filter_header');
  await tap('#chat_close_button');
  expect([$('#chat_modal_wrapper').length, OrrinMobile.getCurrentContext()]).toEqual([0, 'quest_list_view']);
  expect(
    requestedPaths()
      .slice(before)
      .every((path) => path.startsWith('set_chat')),
  ).toBe(true);
});
