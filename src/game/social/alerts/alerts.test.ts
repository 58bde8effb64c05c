/*
 * Runs the alerts screen against a fake server and reads the result from the page and from the
 * requests. Before each test a new game starts with one alert of each type, and the tests then
 * swap single answers to get refusals, lost answers or shorter lists. Where an action makes the
 * screen load its alerts again, the new list has to be set before the tap, or the old alerts would
 * come back.
 */
import $ from 'jquery';
import { beforeEach, expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { alerts } from '../../application/navigation/screens';
import type { GameAlert } from './answers';

/**
 * The message contains markup that has to take effect, while the name of the boost's sender below
 * has to appear literally, tags included.
 */
const INVITE: GameAlert = { type: 'invite', u_id: 4, raw_ts: 1, ts: '1h', name: 'Ylva', msg: '<b>Ylva</b> asks.' };
const BOOST: GameAlert = { type: 'boost', u_id: 5, raw_ts: 2, ts: '2h', name: '<i>Odd</i>', b_id: '2' };
const TOVE = { uid: 6, val: 20, name: 'Tove' };
/**
 * The count is two although only one earner is listed: the summary row uses the count, the
 * filtered list the earners.
 */
const EARNED: GameAlert = { type: 'earnings', u_id: 1, raw_ts: 3, val: 12_500, count: 2, top_earn: [TOVE] };
const ALL = [INVITE, BOOST, EARNED, { type: 'gift', u_id: 7, raw_ts: 4 } as GameAlert];
/**
 * These numbers differ from the list on purpose: two boosts are counted but one is listed, which
 * shows that the badges come from here. One count is a string, as numbers may arrive in either
 * form.
 */
const COUNTS = { invite_count: 1, earn_count: '1', boost_count: 2 };

let server: GameServer;
beforeEach(async () => {
  server = await startGame({
    answers: { 'refresh_user/': {}, 'load_new_alerts/': { alerts: ALL, pending_gifts: '3', notifications: COUNTS } },
  });
  OrrinMobile.setInlineContext('quest_list_view');
});
/**
 * Replaces the answers for the given paths as a whole and keeps those for the others.
 */
const answer = (answers: Record<string, unknown>) => Object.assign(server.answers, answers as Replies);
/**
 * Empties the log of requests after loading, so that a test sees just the requests that its own
 * taps cause.
 */
const open = async (kind?: 'boost') => {
  alerts().render(kind);
  await server.idle();
  server.requests.length = 0;
};
const rows = () => texts('#game_alert_contents li > div:not([class])');
const chosen = () => text('#filter_header_state');
/**
 * Opens the filter first, then returns the tap on the entry, so that callers can wait for it.
 */
const choose = (kind: string) => {
  tap('#filter_header');
  return tap(`#filter_contents [data-key="${kind}"]`);
};

test('the alerts list everything that is pending, except gifts, which are only counted', async () => {
  await open();
  expect(rows()).toEqual([
    'Clan Invite 1h Ylva asks.',
    'Pending Boost 2h <i>Odd</i> Sent you a Stamina Boost',
    'Earnings You have 12.5 Thousand in earnings from 2 Inner Circle members.',
  ]);
  expect([text('#alerts_gift_badge'), OrrinMobile.getCurrentContext()]).toEqual(['3', 'game_alerts_view']);
  tap('#filter_header');
  // The first badge is the sum, 1 + 1 + 2 = 4. The gift adds nothing to it.
  expect(texts('#filter_contents .tag')).toEqual(['4', '1', '1', '2']);
});

test.each<[kind: 'boost' | undefined, alerts: unknown, words: string]>([
  ['boost', [INVITE], 'You currently have no Boosts to accept. Send Boosts'],
  [undefined, null, 'You currently have no new Alerts. Grow Clan'],
])('an empty list offers a way to get more: %s', async (kind, list, words) => {
  // Without pending_gifts in the answer, the link to the gifts must have no badge.
  answer({ 'load_new_alerts/': { alerts: list, notifications: null } });
  await open(kind);
  expect([text('#game_alert_contents'), $('#alerts_gift_badge').length]).toEqual([words, 0]);
});

test('the player can answer several alerts at once, and each row shows its own result', async () => {
  // Held back until released, so that the second row can be answered while the first still waits.
  const slow = held({ response: { acc: true, msg: 'Allies!' }, notifications: { ...COUNTS, invite_count: 0 } });
  answer({ 'do_accept_invite/4': slow, 'do_accept_boost/2/5': { txn: true }, 'send_boosts/2': { txn: true } });
  await open();
  $('.bb_alert_accept').eq(0).trigger('click');
  // Both are buttons of the tapped row. The other rows stay usable.
  expect($('.disabled').length).toBe(2);
  $('.bb_alert_accept').eq(1).trigger('click');
  slow.release();
  await server.idle();
  expect(rows().slice(0, 2)).toEqual([
    'Invite Accepted 1h Allies!',
    'Boost Received 2h <i>Odd</i> Sent you a Stamina Boost',
  ]);
  // The path of a boost names its type first and then its sender.
  expect(requestedPaths()).toEqual(['do_accept_invite/4', 'do_accept_boost/2/5']);
  await tap('.bb_send_boost_back');
  expect([text('#panel_contents'), $('.bb_send_boost_back').length]).toEqual(['Stamina Boost sent! Continue', 0]);
  expect(server.requests.at(-1)?.data).toMatchObject({ 'target_ids[]': ['5'] });
});

test('a row shows its result even if the list was redrawn in the meantime', async () => {
  const slow = held({ response: { acc: true, msg: 'Allies!' } });
  answer({ 'do_accept_invite/4': slow });
  await open();
  tap('.bb_alert_accept');
  // Redraws the list while the answer is on its way, so the row that was tapped no longer exists
  // and its successor must show the result.
  choose('invite');
  slow.release();
  await server.idle();
  expect(rows()).toEqual(['Invite Accepted 1h Allies!']);
  tap('#filter_header');
  // The answer brought no new counts, so the badges keep their numbers.
  expect(texts('#filter_contents .tag')).toEqual(['4', '1', '1', '2']);
});

test('an empty answer counts as success', async () => {
  answer({ do_accept_earnings: {} });
  await open();
  await tap('#game_alert_contents li:last-child .bb_alert_accept');
  expect(rows()[2]).toMatch('Earnings Accepted');
});

test('a refused alert shows the reason and stays pending', async () => {
  answer({ 'do_accept_boost/2/5': { txn: false, msg: 'Your bag is full.' } });
  await open('boost');
  await tap('.bb_alert_accept');
  expect(text('#attribute_response_panel_contents')).toBe('Your bag is full. Continue');
  // The row stays, and its button can be tapped again.
  expect([rows().length, $('.bb_alert_accept:not(.disabled)').length, chosen()]).toEqual([1, 1, 'Boosts']);
});

test('collected earnings disappear from all lists, and the filter stays as it was', async () => {
  answer({ do_accept_earnings: { msg: 'Paid.', notifications: { ...COUNTS, earn_count: 0 } } });
  await open();
  await choose('earnings');
  expect(rows()).toEqual(['Earnings You have earned 20 from having Tove in your Inner Circle']);
  // Accepting loads the list again, and this one no longer has the earnings.
  answer({ 'load_new_alerts/': { alerts: [INVITE, BOOST] } });
  await tap('.bb_alert_accept_all');
  expect([text('#game_alert_actions'), rows(), chosen()]).toEqual(['Paid. Send Back To All', [], 'Earnings']);
  await choose('all');
  expect(rows()).toHaveLength(2);
});

test('"Accept All" accepts boosts by type and sender, except those without room, and offers gifts in return', async () => {
  // The types are a string in one boost and a number in the other. Both must end up as keys of the
  // request.
  const more = { ...BOOST, u_id: 8, b_id: 1 };
  answer({ 'load_new_alerts/': { alerts: [BOOST, more] }, 'do_accept_boost_all/': { response: { txn: true } } });
  await open('boost');
  // The boost that is still in this list is the one for which there was no room.
  answer({ 'load_new_alerts/': { alerts: [more] } });
  await tap('.bb_alert_accept_all');
  // The first request since opening is the one that accepts. The reload comes after it.
  expect(server.requests[0]?.data).toMatchObject({ 'user_id_array[1][]': ['8'], 'user_id_array[2][]': ['5'] });
  expect(text('#game_alert_actions')).toBe('All Pending Boosts have been accepted Send Back To All');
  expect(rows()).toHaveLength(1);
  // The gift with an error must not appear among the results.
  const gifts = { 5: { msg: 'Sent the Axe to', alias: 'Odd' }, 8: { msg: 'No.', alias: 'Tove', error: true } };
  answer({ 'send_all_gifts/': { gifts } });
  await tap('.bb_send_all_gifts');
  expect(rows()).toEqual(['Gift Sent Sent the Axe to Odd']);
});

test.each<[string, unknown, string, number]>([
  ['refused', { response: { txn: false, msg: 'They knock on.' } }, 'They knock on.', 1],
  ['done', { response: { txn: true, msg: 'Quiet.' } }, 'Quiet.', 0],
])('the player has to confirm before all invites are ignored: %s', async (_how, reply, words, left) => {
  await open();
  await choose('invite');
  answer({ 'do_ignore_invite_all/': reply, 'load_new_alerts/': { alerts: left ? [INVITE] : [] } });
  await tap('.bb_alert_ignore_all');
  await tap('#bb_confirm_ignore');
  expect([text('.toast'), rows().length, $('#card_container').length]).toEqual([words, left, 0]);
});

test('a lost answer to "Ignore All" closes the card and shows the invites that are left', async () => {
  answer({ 'do_ignore_invite_all/': fails(500) });
  await open();
  await choose('invite');
  // As if the server had ignored the invites although its answer got lost.
  answer({ 'load_new_alerts/': { alerts: [] } });
  await tap('.bb_alert_ignore_all');
  await tap('#bb_confirm_ignore');
  expect([rows(), $('#card_container').length]).toEqual([[], 0]);
});

test('after a lost answer the alerts stay, and are loaded again', async () => {
  answer({ do_accept_invite_all: fails(500) });
  await open();
  await choose('invite');
  await tap('.bb_alert_accept_all');
  // The log was emptied after opening, so this load must come from the lost answer.
  expect([rows().length, chosen(), requestedPaths()]).toEqual([
    1,
    'Invites',
    expect.arrayContaining(['load_new_alerts/']),
  ]);
});

test('a tap on a name in an invite opens the profile', async () => {
  // The link names player 9, the invite itself player 4. The link must win.
  const msg = '<a class="bb-profile-link" data-uid="9">Ketil</a> sends for you.';
  answer({
    'load_new_alerts/': { alerts: [{ ...INVITE, msg }] },
    'view_profile/9': { profile: { u_id: 9, name: 'Ketil' } },
  });
  await open();
  await tap('.bb-profile-link');
  expect(text('#profile_modal_content h2')).toBe('Ketil');
});

test('going back from a profile leads to the alerts, and then to the screen before them', async () => {
  answer({ 'view_profile/6': { profile: { u_id: 6, name: 'Tove' } }, 'load_quest/': { quests: [] } });
  await open();
  await choose('earnings');
  await tap('.bb-profile-link');
  expect(text('#profile_modal_content h2')).toBe('Tove');
  OrrinMobile.revertContext();
  await server.idle();
  // One row means that the earnings filter survived, since the full list has three.
  expect([OrrinMobile.getCurrentContext(), rows().length]).toEqual(['game_alerts_view', 1]);
  OrrinMobile.revertContext();
  await server.idle();
  expect(OrrinMobile.getCurrentContext()).toBe('quest_list_view');
});
