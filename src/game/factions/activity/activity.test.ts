import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { breaksConnection, fails, type GameServer, held, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile, Router } from '../../application';
import { faction } from '../../application/navigation/screens';
import type { GuildAnswer } from '../answers';
import type { BoardMessage, FeedEntry } from './answers';

const BOARD = 'load_faction_msg_board';
const POST = 'post_faction_msg_board';
const EMPTY_BOARD = 'Your Private Message Board is currently empty.';
const EMPTY_FEED = 'Your Feed is currently empty.';
const OWN: GuildAnswer = { f_id: 7, name: 'Oars', tag: 'OAR', is_in_faction: true, recruiting: 1 };

const said = (msg: string, more: Partial<BoardMessage> = {}): BoardMessage => ({
  u_id: 5,
  alias: 'Ylva',
  ts: '2m',
  msg,
  ...more,
});

let server: GameServer;
beforeEach(async () => {
  const user = { u_id: 1001, name: 'Aslak', char_sel: false, lvl: 10 } as const;
  const answers = { 'load_user/': { user }, [BOARD]: { social: [said('Soup!')] }, 'load_feed/7/member': { feed: [] } };
  server = await startGame({ answers: answers as Replies });
});
const answer = (answers: Record<string, unknown>) => Object.assign(server.answers, answers as Replies);
async function open(guild = OWN): Promise<void> {
  faction().render(guild);
  await tap('.bb_faction_activity');
  server.requests.length = 0;
}
const field = () => $('#bb_faction_message_contents');
async function post(words: string): Promise<void> {
  field().val(words).trigger('input');
  await tap('#bb_send_faction_message');
}
const messages = () => texts('.said p');

test("members' messages are shown as plain text, and only the server's links can be tapped", async () => {
  const words = '<img src=x onerror="document.title = 1"><a class="bb_shared_link" data-stub="home">tap</a>';
  const data = { base_string: '<i>%1</i> waits', link_count: 1, a: { stub: '%1', link: 'raid/', txt: 'Olaf' } };
  const boss = { link: true, b_id: 3, uid: 4, ts: `${Math.floor(Date.now() / 1000) - 7200}` };
  answer({
    [BOARD]: {
      social: [
        said(words, { link: '0' }),
        said('', { link: true, data }),
        said('<b>Here</b>', { link: true, stub: 'war/' }),
        said('<b>Dragon</b>', boss),
      ],
    },
    [`do_load_boss_new/3/4/${boss.ts}/`]: {},
  });
  await open();
  expect(messages()).toEqual([words, '<i>Olaf</i> waits', '<b>Here</b>', '<b>Dragon</b>']);
  expect(text('.said:last small')).toBe('2h');
  const follow = vi.spyOn(Router, 'redirectFromStub').mockReturnValue();
  for (const link of $('.bb_shared_link').get()) link.click();
  expect(follow.mock.calls).toEqual([['raid/'], ['war/']]);
  vi.restoreAllMocks();
  await tap('.bb_faction_board_boss');
  expect(requestedPaths()[0]).toBe(`do_load_boss_new/3/4/${boss.ts}/`);
});

test('a new message appears below the pinned ones, and a refused one returns to the input field', async () => {
  answer({ [POST]: { txn: true }, [BOARD]: { social: [said('Rules', { sticky: true }), said('Soup!')] } });
  await open();
  await post('<b>On my way!</b>');
  expect([messages(), field().val()]).toEqual([['Rules', '<b>On my way!</b>', 'Soup!'], '']);
  expect(server.requests[0]?.data).toMatchObject({ msg: '<b>On my way!</b>', sticky: '0' });
  answer({ [POST]: { txn: false, msg: 'Mind your words.' } });
  await post('Dung!');
  expect([field().val(), text('.refusal'), messages().length]).toEqual(['Dung!', 'Mind your words.', 3]);
  await post(' ');
  expect(requestedPaths()).toEqual([POST, POST]);
});

test('a message that is sent while the board is loading appears on it', async () => {
  const slow = held({ social: [said('Soup!')] });
  answer({ [POST]: { txn: true }, [BOARD]: slow });
  const opened = open();
  await expect.poll(() => field().length).toBe(1);
  answer({ [BOARD]: { social: [said('First!'), said('Soup!')] } });
  const sent = post('First!');
  await expect.poll(messages).toEqual(['First!', 'Soup!']);
  slow.release();
  await Promise.all([opened, sent]);
  expect(messages()).toEqual(['First!', 'Soup!']);
});

test('a message whose answer got lost is not sent again if it is on the board', async () => {
  answer({ [POST]: fails(500) });
  await open();
  await post('Soup!');
  expect([field().val(), messages()]).toEqual(['Soup!', ['Soup!']]);
  answer({ [BOARD]: { social: [said('Soup!', { u_id: 1001 }), said('Soup!')] } });
  await post('Soup!');
  expect([field().val(), messages()]).toEqual(['', ['Soup!', 'Soup!']]);
});

test('after a lost connection, the game looks for the message as soon as the phone is online again', async () => {
  const lost = breaksConnection();
  answer({ [POST]: lost });
  await open();
  await post('Soup!');
  answer({ [BOARD]: { social: [said('Soup!', { u_id: 1001 }), said('Soup!')] } });
  await lost.reconnect();
  expect([field().val(), messages()]).toEqual(['', ['Soup!', 'Soup!']]);
});

test('a lost message stays in the input field if the board could not be loaded before', async () => {
  answer({ [POST]: fails(500), [BOARD]: fails(500) });
  await open();
  // This message is from yesterday.
  answer({ [BOARD]: { social: [said('Soup!', { u_id: 1001 })] } });
  await post('Soup!');
  expect(field().val()).toBe('Soup!');
});

test("a message that couldn't be sent is still in the input field after a look at the feed", async () => {
  const lost = held(fails(500));
  answer({ [POST]: lost });
  await open();
  post('Wait for me');
  const read = tap('#faction_feed_button');
  lost.release();
  await read;
  expect(text('.toast')).toBe("Your message wasn't sent.");
  await tap('#faction_msg_button');
  expect([field().val(), messages()]).toEqual(['Wait for me', ['Soup!']]);
});

test('an empty board invites members to recruit friends until the first message', async () => {
  answer({ [BOARD]: { social: [said(EMPTY_BOARD)] }, [POST]: { txn: true } });
  await open({ ...OWN, recruiting: 0 });
  expect([text('.empty'), $('.bb_recruit_faction').length]).toEqual([EMPTY_BOARD, 0]);
  await post('Anybody?');
  expect(text('#factions_activity_content_container')).not.toContain(EMPTY_BOARD);
  await open();
  expect(text('#empty_faction_container h3')).toBe('No Guild Members');
  await post('First!');
  expect([messages(), $('.bb_recruit_faction').length]).toEqual([['First!'], 0]);
});

test('the feed keeps the chosen filter when it is opened again', async () => {
  const joined: FeedEntry = {
    u_id: 5,
    name: 'Ylva',
    raw_msg: 'has joined',
    display_faction: true,
    connected_faction_name: 'Oars',
    ts: '1h',
  };
  const sworn: FeedEntry = {
    type: 'faction_feed',
    f_id: 8,
    u_id: 0,
    name: 'Hogs',
    raw_msg: 'feasts with',
    display_user: 1,
    connected_user_name: 'Odd',
  };
  answer({
    'load_feed/7/member': { feed: [joined] },
    'load_feed/7/enemy': { feed: [sworn] },
    'load_faction/8': { f_id: 8 },
  });
  await open();
  await tap('#faction_feed_button');
  expect([messages(), text('#filter_header_state')]).toEqual([['Ylva has joined Oars'], 'Member']);
  await tap('#filter_header');
  await tap('[data-key="enemy"]');
  expect(messages()).toEqual(['Hogs feasts with Odd']);
  await open();
  await tap('#faction_feed_button');
  expect(text('#filter_header_state')).toBe('Enemy');
  await tap('.said a');
  expect(requestedPaths().at(-1)).toBe('load_faction/8');
});

test.each([
  ['locked', { locked: true, feed: [] }, 'Feed Hidden'],
  ['empty', { feed: [{ empty: true, msg: EMPTY_FEED }] }, EMPTY_FEED],
  ['without an entry', { locked: '0', feed: [] }, EMPTY_FEED],
])('strangers only see the public feed, which may be %s', async (_how, feed, words) => {
  answer({ 'load_feed/7/public': feed });
  await open({ ...OWN, is_in_faction: false });
  expect([texts('.tabs a'), $('.composer, #filter_header').length]).toEqual([['Feed'], 0]);
  expect(text('#factions_activity_content_container')).toContain(words);
});

test("the back button leads from another guild's feed to the player's own board with its input field", async () => {
  const hogs = { f_id: 8, name: 'Hogs', tag: 'HOG' };
  answer({ 'load_faction/8': hogs, 'load_feed/8/public': { feed: [] } });
  await open();
  await open(hogs);
  for (const _page of ['profile', 'board']) {
    OrrinMobile.revertContext();
    await server.idle();
  }
  expect([text('.flagged h3'), messages(), field().length]).toEqual(['[OAR] Oars', ['Soup!'], 1]);
});

test('a late answer is only drawn on its own tab, and removed members see the public profile', async () => {
  const slow = held({ social: [said('Too late.')] });
  answer({ [BOARD]: slow, 'load_feed/7/member': { feed: [{ name: 'Ylva', raw_msg: 'sleeps' }] } });
  const opened = open();
  const read = tap('#faction_feed_button');
  slow.release();
  await Promise.all([opened, read]);
  expect(messages()).toEqual(['Ylva sleeps']);
  answer({ [BOARD]: {}, 'load_faction/7': { ...OWN, is_in_faction: false } });
  await tap('#faction_msg_button');
  expect(text('#faction_membership_action')).toBe('Cancel Request');
  // The way back skips the board and the feed, which only members can open.
  OrrinMobile.revertContext();
  await server.idle();
  expect(OrrinMobile.getCurrentContext()).toBe('home_view');
});
