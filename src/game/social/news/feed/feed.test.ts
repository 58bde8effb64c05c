import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../../testing/game';
import { tap, text, texts } from '../../../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../../../testing/server';
import { OrrinMobile, Router } from '../../../application';
import { now } from '../../../application/formatting/clock';
import { news, socialFeed } from '../../../application/navigation/screens';
import type { FeedEntry } from '../answers';

const ylva = (more: Partial<FeedEntry>): FeedEntry => ({
  u_id: 4,
  alias: 'Ylva',
  ts: now() - 720,
  msg: 'calls.',
  act: {},
  ...more,
});
const KINDS = ['all', 'quest_help', 'share'];

let server: GameServer;
beforeEach(async () => {
  server = await startGame({ answers: { clear_news_count: {}, 'refresh_user/': {} } });
});
const answer = (answers: Record<string, unknown>) => Object.assign(server.answers, answers as Replies);
const open = async (social: FeedEntry[], more: object = {}) => {
  news().render({ social, filter_events: KINDS, ...more });
  await server.idle();
  server.requests.length = 0;
};
const rows = () => texts('.feed-entry p');
const chosen = () => text('#filter_header_state');
const told = () => text('#panel_contents');
const choose = (kind: string) => {
  tap('#filter_header');
  return tap(`#filter_contents [data-key="${kind}"]`);
};

test.each<[type: string, id: string, path: string, reply: object]>([
  ['quest-help', 'x_4_12', 'do_quest_help/4/12/1', { response: { txn: true, msg: 'Done' } }],
  ['punch-help', 'x_9_4', 'do_punch_help/9/4', { response: { txn: true, msg: 'Done' } }],
  ['contract-help', 'x_4', 'do_contract_help/4', { response: { msg: 'Done' } }],
  ['minigame-help', 'x_1_2_3', 'do_minigame_help/1/2/3', { response: { txn: 1, msg: 'Done' } }],
  ['gift-send', 'x_axe_4', 'send_single_gift/axe/4', { txn: true, msg: 'Done' }],
  ['boost', 'x', 'use_boost/attack/4', { result: true, value: 'Done' }],
  ['request-boost', 'x', 'send_boosts/1', { txn: true }],
])('a tap on an entry of the type %s helps once', async (type, id, path, reply) => {
  await open([ylva({ type, id })]);
  answer({ [path]: reply });
  await tap('.feed-entry .button');
  expect([requestedPaths(), told()]).toEqual([[path], expect.stringMatching(/^(Done|Energy Boost sent!) Continue$/)]);
  await tap('.feed-entry');
  expect([requestedPaths(), told()]).toEqual([[path], 'View Profile Cancel']);
});

test('an entry can open the profile of another player than its author', async () => {
  answer({ 'view_profile/9': { profile: { u_id: 9, name: 'Odd' } } });
  await open([ylva({ type: 'view-profile', id: 'x_9' })]);
  await tap('.feed-entry .button');
  await tap('.bb-news-action');
  expect(text('#profile_modal_content h2')).toBe('Odd');
});

test.each<[string, unknown, string, boolean]>([
  ['refused', { response: { txn: false, msg: 'Somebody was faster.' } }, 'Somebody was faster. Continue', true],
  ['lost', fails(500), '', false],
])('after a request for help is %s, the feed is refreshed', async (_how, reply, words, isOver) => {
  await open([ylva({ type: 'quest-help', id: 'x_4_12' })]);
  const fresh = held({ social: [ylva({ msg: 'is fine.' })], filter_events: KINDS });
  answer({ 'do_quest_help/4/12/1': reply, 'load_social_new/personal/all': fresh });
  $('.feed-entry .button').trigger('click');
  await vi.waitFor(() => expect(requestedPaths()).toContain('load_social_new/personal/all'));
  expect([told(), $('.is-over').length > 0]).toEqual([words, isOver]);
  fresh.release();
  await server.idle();
  expect(rows()).toEqual(['is fine.']);
});

test('the feed is refreshed after the answer to a boost got lost', async () => {
  await open([ylva({ type: 'request-boost', act: { key: 'energy' } })]);
  answer({ 'send_boosts/1': fails(500), 'load_social_new/personal/all': { social: [ylva({ msg: 'is fine.' })] } });
  await tap('.feed-entry .button');
  expect(rows()).toEqual(['is fine.']);
});

test('an accepted boost offer stays marked for a day and a half, a refused one does not', async () => {
  const offers = [
    ylva({ type: 'boost', event: 'boost_share' }),
    ylva({ type: 'boost', event: 'boost_share', u_id: 5 }),
  ];
  answer({ 'use_boost/attack/4': { result: true }, 'use_boost/attack/5': { result: false, value: 'Too late.' } });
  answer({ 'load_social_new/personal/all': { social: offers } });
  await open(offers);
  await tap('.feed-entry .button');
  await tap('.feed-entry .button');
  expect(told()).toBe('Too late. Continue');
  await open(structuredClone(offers).map((offer) => ({ ...offer, act: {} })));
  expect($('.feed-entry.is-over')).toHaveLength(1);
  vi.setSystemTime(Date.now() + 130_000_000);
  for (const _look of ['the last', 'the next']) await open(offers.map((offer) => ({ ...offer, act: {} })));
  expect($('.feed-entry.is-over')).toHaveLength(0);
  vi.useRealTimers();
});

test('the feed opens with the kind of events that was chosen last, and loads it once', async () => {
  answer({ 'load_social_new/personal/share': { social: [ylva({ msg: 'shares.' })] } });
  await open([ylva({ msg: 'all' })]);
  await choose('share');
  expect([rows(), chosen(), requestedPaths()]).toEqual([
    ['shares.'],
    'Shares (Boosts)',
    ['load_social_new/personal/share'],
  ]);
  const slow = held({ social: [{ u_id: 0, alias: '', msg: 'Your Feed is currently empty.' }] });
  answer({ 'load_social_new/personal/share': slow });
  news().render({ social: [ylva({ msg: 'all' })], filter_events: KINDS });
  expect([rows(), chosen()]).toEqual([[], 'Shares (Boosts)']);
  slow.release();
  await server.idle();
  expect(text('#social_feed_list')).toBe('No events to display. Grow Clan');
  expect(requestedPaths().filter((path) => path.startsWith('load_social'))).toHaveLength(2);
});

test.each<[string, string[], unknown]>([
  ['fails to load', KINDS, fails(500)],
  ['no longer exists', ['all'], undefined],
])('the feed shows all events if the chosen kind %s', async (_how, kinds, reply) => {
  OrrinMobile.framework.writeString('social_pref', 'share');
  if (reply) answer({ 'load_social_new/personal/share': reply });
  await open([ylva({ msg: 'all' })], { filter_events: kinds });
  expect([rows(), chosen()]).toEqual([['all'], 'All Events']);
});

test('a kind of events that fails to load leaves the previous one', async () => {
  answer({ 'load_social_new/personal/share': fails(500) });
  await open([ylva({ msg: 'all' })]);
  await choose('share');
  expect([rows(), chosen(), OrrinMobile.framework.getString('social_pref')]).toEqual([['all'], 'All Events', false]);
});

test('texts of players are escaped, links work, and a tap on a face offers the profile', async () => {
  const msg = { base_string: '<i>%1</i> waits', link_count: 1, a: { stub: '%1', link: 'raid/', txt: '<b>Olaf</b>' } };
  const entries = [ylva({ type: 'quest-help', id: 'x_4_12', msg }), ylva({ msg: '<img src=x>', ts: 'soon' })];
  answer({ 'load_social_new/personal/all': { social: entries } });
  await open(entries);
  await choose('all');
  expect(rows()).toEqual(['<i><b>Olaf</b></i> waits', '<img src=x>']);
  expect(texts('.feed-entry small')).toEqual(['12m', '1s']);
  server.requests.length = 0;
  const follow = vi.spyOn(Router, 'redirectFromStub').mockReturnValue();
  await tap('.bb_shared_link');
  expect(follow).toHaveBeenCalledWith('raid/');
  follow.mockRestore();
  await tap('.feed-entry > b');
  expect([requestedPaths(), told()]).toEqual([[], 'View Profile Cancel']);
  answer({ 'view_profile/4': { profile: { u_id: 4, name: 'Ylva' } } });
  await tap('.bb-news-action');
  expect(text('#profile_modal_content')).toContain('Ylva');
});

test("a call to a boss opens the battle or says why it can't, and going back leads to the feed", async () => {
  await open([ylva({ type: 'boss-view', id: 'x_3_4_99' })]);
  answer({ 'do_load_boss_new/3/4/99/': {} });
  await tap('.feed-entry .button');
  expect(told()).toBe("You can't do that right now. Continue");
  answer({ 'do_load_boss_new/3/4/99/': { response: { txn: false, msg: 'It got away.' } } });
  await tap('.feed-entry .button');
  expect([told(), OrrinMobile.getCurrentContext()]).toEqual(['It got away. Continue', 'news_view']);
  answer({ 'do_load_boss_new/3/4/99/': { boss: { id: 3, u_id: 4, s_ts: 99, name: 'Dragon' } } });
  await tap('.feed-entry .button');
  expect(OrrinMobile.getCurrentContext()).toBe('boss_battle_news_response_view');
  answer({ 'load_social_new/': { social: [], filter_events: KINDS } });
  OrrinMobile.revertContext('boss_battle_news_response_view');
  await server.idle();
  expect([OrrinMobile.getCurrentContext(), rows()]).toEqual(['news_view', []]);
});

test('a second tap does nothing while the first waits for its answer', async () => {
  const slow = held({ txn: true });
  answer({ 'send_boosts/1': slow });
  await open([ylva({ type: 'request-boost', act: { key: 'energy' } })]);
  server.requests.length = 0;
  for (const _tap of [1, 2]) $('.feed-entry').trigger('click');
  slow.release();
  await server.idle();
  expect([requestedPaths(), told()]).toEqual([['send_boosts/1'], 'Energy Boost sent! Continue']);
});

test('the result of helping through a link is shown over any screen', () => {
  socialFeed().parseResponse('punch', { response: { txn: true, msg: 'Kari heard it.' } }, 'Kari');
  expect([told(), text('#news_panel_msg_content b')]).toEqual(['Kari heard it. Continue', 'Kari']);
});
