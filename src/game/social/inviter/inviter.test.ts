import $ from 'jquery';
import { beforeEach, expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile, player } from '../../application';
import { gifts } from '../../application/navigation/screens';

const FIRST = 'load_gift_support_squad/1/alias';
const friends = (count: number, more?: object) =>
  Array.from({ length: count }, (_, id) => ({ u_id: id + 1, name: `Friend ${id + 1}.`, can_gift: '1', ...more }));

let server: GameServer;
const reply = (answers: Record<string, unknown>) => Object.assign(server.answers, answers as Replies);
beforeEach(async () => {
  server = await startGame({ answers: { 'refresh_user/': {} } });
  reply({
    'view_gift_send/': { tiers: [{ id: 1, title: 'Harbour', gifts: [{ id: 'net', name: 'Net' }] }] },
    [FIRST]: { alliance: [...friends(3), { u_id: 9, name: 'Served', can_gift: '0' }] },
  });
});

async function open(answer?: object): Promise<void> {
  if (answer) reply({ [FIRST]: answer });
  gifts().render('share');
  await server.idle();
  await tap('.share_gift');
  server.requests.length = 0;
}
async function choose(option: string): Promise<void> {
  await tap('.dropdown-group');
  await tap(`[data-key="${option}"]`);
}
const search = (words: string) => $('#search_friends_val').val(words).trigger('input');
const listed = () => texts('#in_game_friends_container > :not(.hide) h3');
const chosen = () => $('#in_game_friends_container .chosen').length;
const context = () => OrrinMobile.getCurrentContext();

test('at most fifty allies can be selected, and the selection survives the card that says so', async () => {
  await open({ alliance: friends(60) });
  await tap('#select_all_friends');
  expect([chosen(), text('.bb_send_gifts .amount'), text('#card_container')]).toEqual([
    50,
    '50/50',
    'You can only invite 50 users at a time',
  ]);
  await tap('#card_container .alert-close');
  expect([chosen(), context()]).toEqual([50, 'friend_inviter_active_view']);
  await tap('#user_friend_60');
  await tap('#card_container .alert-close');
  await tap('#user_friend_1');
  await tap('#user_friend_60');
  expect([chosen(), $('#card_container').length]).toEqual([50, 0]);
  await tap('#deselect_all_friends');
  expect([chosen(), $('.bb_send_gifts').is(':disabled')]).toEqual([0, true]);
});

test('fifty allies can all be selected without a card about the limit', async () => {
  await open({ alliance: friends(50) });
  await tap('#select_all_friends');
  expect([chosen(), $('#card_container').length]).toEqual([50, 0]);
});

test('the search filters by name, and "Select All" selects only what it finds', async () => {
  await open();
  expect(listed()).toEqual(['Friend 1.', 'Friend 2.', 'Friend 3.']);
  search('D 2.');
  await tap('#select_all_friends');
  search('');
  expect([listed().length, chosen()]).toEqual([3, 1]);
  search('(');
  expect([listed(), text('#nobody_found:not(.hide)')]).toEqual([[], 'No ally by that name.']);
  $('#search_friends_val').trigger('focus');
  expect([listed().length, text('#nobody_found:not(.hide)')]).toEqual([3, '']);
});

test('the server sorts and filters, and selected allies stay selected', async () => {
  player().set({ faction_id: 7 });
  await open();
  await tap('#user_friend_2');
  reply({
    'load_gift_support_squad/1/a_ts': { alliance: friends(2), p_curr: '1', p_max: '2' },
    'load_gift_support_squad/2/a_ts': fails(500),
    'load_gift_support_squad/1/': { alliance: [] },
  });
  await choose('sort_a_ts');
  expect([listed().length, text('.chosen h3')]).toEqual([2, 'Friend 2.']);
  await tap('#bb_in_game_load_more');
  expect([listed().length, $('#bb_in_game_load_more:not(.disabled)').length]).toEqual([2, 1]);
  await choose('filter_faction');
  expect(server.requests.map(({ path, data }) => [path, data.mobile_filter])).toEqual([
    ['load_gift_support_squad/1/a_ts', ''],
    ['load_gift_support_squad/2/a_ts', ''],
    ['load_gift_support_squad/1/', 'faction'],
  ]);
  expect(text('#in_game_friends_container')).toContain('Grow Clan');
});

test('allies who got a gift today are not listed, and only the last page says that all of them did', async () => {
  const served = friends(2, { can_gift: false });
  await open({ alliance: served, p_curr: 1, p_max: 3 });
  const rows = () => texts('#in_game_friends_container > li');
  expect(rows()).toEqual(["You've already sent these allies a gift today.", 'Load More']);
  reply({ 'load_gift_support_squad/2/alias': { alliance: served, p_curr: 2, p_max: 2 } });
  await tap('#bb_in_game_load_more');
  expect(rows()).toEqual(["You've already sent everyone here a gift today."]);
  reply({
    [FIRST]: { alliance: served, p_curr: 1, p_max: 2 },
    'load_gift_support_squad/2/alias': { alliance: friends(1) },
  });
  await choose('filter_all');
  await choose('sort_alias');
  await tap('#bb_in_game_load_more');
  expect([listed(), $('#in_game_friends_container > *').length]).toEqual([['Friend 1.'], 1]);
});

test('an ally stays in the list after a failed gift', async () => {
  await open({ alliance: friends(1) });
  reply({ 'send_multi_gifts/net': { txn: false, msg: 'Too late.' } });
  await tap('#user_friend_1');
  await tap('.bb_send_gifts');
  expect([text('.toast'), listed(), chosen()]).toEqual(['Too late.', ['Friend 1.'], 0]);
});

test('the result of sending gifts is shown once, above the gifts to share', async () => {
  await open();
  const answer = held({ txn: true, msg: 'On their <b>way</b>.' });
  reply({ 'send_multi_gifts/net': answer });
  await tap('#select_all_friends');
  tap('.bb_send_gifts');
  tap('.bb_send_gifts');
  answer.release();
  await server.idle();
  expect(server.requests[0]?.data['target_ids[]']).toEqual(['1', '2', '3']);
  expect([requestedPaths(), context(), text('#gifts_action_content')]).toEqual([
    ['send_multi_gifts/net', 'view_gift_send/'],
    'gifts_share_view',
    'On their way.',
  ]);
  await tap('.show-share');
  expect(text('#gifts_action_content')).toBe('');
  OrrinMobile.revertContext();
  expect(context()).toBe('home_view');
});

test.each([
  [{ txn: false, msg: 'Too late.' }, 'Too late.', 2],
  [{}, 'Unable to Send Gift(s)', 2],
  [fails(500), '', 3],
])('a failed gift shows the reason: %j', async (answer, words, left) => {
  await open();
  reply({ 'send_multi_gifts/net': answer });
  await tap('#user_friend_2');
  await tap('.bb_send_gifts');
  expect([text('.toast'), listed().length, context()]).toEqual([words, left, 'friend_inviter_active_view']);
});
