import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../../testing/game';
import { tap, text } from '../../../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../../../testing/server';
import { OrrinMobile, Router } from '../../../application';
import { BossModel } from '../../boss-model';
import type { BossBattleData } from '../../record';
import { partyOf } from '../../testing';
import type { BossFeed, BossMessage } from '../answers';

const FEED = 'do_get_boss_feed/1001/7';
const SUMMARY = 'do_get_boss_summary_and_info/1001/7/99';
const REWARDS = 'do_get_boss_rewards/1001/7';
const BOARD = 'post_boss_msg_board';
const BOSS: BossBattleData = { id: 7, u_id: 1001, s_ts: 99, type: 'coop', name: 'Old Smoke', lvl: 'Level 12' };

const said = (msg: BossMessage['msg'], more: Partial<BossMessage> = {}): BossMessage => ({
  u_id: 1005,
  alias: 'Sigrun',
  ts: '2m',
  msg,
  ...more,
});
const feed = (...messages: BossMessage[]): BossFeed => ({ txn: true, feed: messages, user_ids: [1001, 1005] });

let server: GameServer;
beforeEach(async () => {
  const user = { u_id: 1001, name: 'Aslak', char_sel: false, lvl: 10 } as const;
  server = await startGame({ answers: { 'load_user/': { user }, [FEED]: feed(said('Bring axes.')) } as Replies });
  OrrinMobile.setFullscreenContext('boss_battle_response_view');
  server.requests.length = 0;
});

async function open(tab?: string, boss: BossBattleData = BOSS): Promise<void> {
  const { framework } = OrrinMobile;
  const view = framework.getPersistentView('boss_battle_activity_view', 'BossBattleActivityView');
  if (view) view.render(new BossModel(boss), undefined, tab);
  await server.idle();
}
const answer = (answers: Replies) => Object.assign(server.answers, answers);
const page = () => text('#boss_activity_content');
const chosen = () => text('#boss_battle_overlay .chosen');
const field = () => $('#boss_activity_content input');
const type = (words: string) => field().val(words).trigger('input');
const post = () => tap('#bb_send_boss_message');

test('each answer is drawn only under its own tab, and so are failures', async () => {
  const slow = held(feed(said('Too late.')));
  answer({ [FEED]: slow, [REWARDS]: { txn: false, msg: 'Not for you.' } });
  open();
  const seen = tap('[data-type="rewards"]');
  await expect.poll(page).toBe('Not for you.');
  slow.release();
  await seen;
  expect([chosen(), page()]).toEqual(['Rewards', 'Not for you.']);
  answer({ [SUMMARY]: fails(500) });
  await tap('[data-type="summary"]');
  expect([chosen(), page()]).toEqual(['Summary', "The server can't be reached. Please try again."]);
});

test('messages are shown as plain text, except for links from the server', async () => {
  const link = {
    base_string: '<i>%1</i> is here',
    link_count: 1,
    a: { stub: '%1', link: 'boss/view/1/2/3', txt: 'Olaf' },
  };
  const words = '<img src=x onerror="document.title = 1"><a class="bb_shared_link" data-stub="home">tap</a>';
  answer({ [FEED]: feed(said(words, { alias: '<b>X</b>' }), said(link)) });
  await open();
  expect(text('#boss_feed')).toContain(words);
  expect($('#boss_feed .bb_shared_link')).toHaveLength(1);
  const follow = vi.spyOn(Router, 'redirectFromStub').mockReturnValue();
  await tap('.bb_shared_link');
  expect(follow.mock.calls).toEqual([['boss/view/1/2/3']]);
  follow.mockRestore();
});

test('a new message is added at the top, and a refused one returns to the input field', async () => {
  answer({ [BOARD]: { txn: true } });
  await open();
  type('<b>On my way!</b>');
  expect(text('.composer small')).toBe('183 characters left');
  await post();
  expect(server.requests.at(-1)?.data).toMatchObject({ msg: '<b>On my way!</b>', boss_id: '7', boss_user_id: '1001' });
  expect([text('.said:first'), field().val()]).toEqual(['A Aslak 1s <b>On my way!</b>', '']);

  answer({ [BOARD]: { txn: false, msg: 'The board is closed.' } });
  type('Wait for me');
  await post();
  expect([field().val(), text('.refusal')]).toEqual(['Wait for me', 'The board is closed.']);

  // A text that was typed during the request is kept, also after a change of tabs.
  const lost = held(fails(500));
  answer({ [BOARD]: lost, [SUMMARY]: { boss_summary: { txn: true } } });
  $('#bb_send_boss_message')[0]?.click();
  type('Where are you?');
  lost.release();
  await server.idle();
  await tap('[data-type="summary"]');
  await tap('[data-type="feed"]');
  expect([field().val(), $('.said').length]).toEqual(['Where are you?', 1]);
});

test('a message that arrived is shown as sent even if the answer got lost', async () => {
  await open();
  // The server may escape what players type.
  answer({ [BOARD]: fails(500), [FEED]: feed(said('I&#39;m coming!', { u_id: 1001 }), said('Bring axes.')) });
  type("I'm coming! ");
  await post();
  expect([text('.said:first'), field().val()]).toEqual(["A Aslak 1s I'm coming!", '']);
  // The feed has no second message with this text.
  type("I'm coming!");
  await post();
  expect([$('.said').length, field().val()]).toEqual([2, "I'm coming!"]);
});

test("players who fight alone are asked to invite friends, without the owner's settings", async () => {
  answer({ [FEED]: { txn: true, feed: [], user_ids: [1001] } });
  await open();
  expect(text('#boss_feed_empty_message')).toContain('No Friend Activity');
  await tap('.bb_invite_players');
  expect([$('#bb_share_boss_link').length, $('#bb_share_settings').length]).toEqual([1, 0]);
});

test('only the owner of a raid can share it', async () => {
  answer({ [FEED]: { txn: true, feed: [], user_ids: [1001] } });
  const raid: BossBattleData = { ...BOSS, type: 'raid', raid_object: partyOf(), is_owner: false };
  await open('feed', raid);
  await tap('.bb_invite_players');
  expect([$('#boss_share_panel_contents').length, text('.toast')]).toEqual([
    0,
    'Only the owner of a Boss can share it.',
  ]);
  await open('feed', { ...raid, is_owner: 'true' });
  await tap('.bb_invite_players');
  expect($('#raid_share_public_toggle')).toHaveLength(1);
});

test("a raid has a help page instead of information, and 99.96 percent don't count as full", async () => {
  const rewards = { txn: true, reward_chance: { text: 'Low', color: 'red' }, min_actions_percent_progress: '99.96' };
  const min_lvl_invt = [true, false].map((valid) => ({ valid, item: { path: '/oar.png' } }));
  answer({ [REWARDS]: { ...rewards, min_lvl_kill_rwrd_txt: 'For your level', min_lvl_invt } });
  await open('rewards', { ...BOSS, type: 'raid', raid_object: partyOf() });
  expect([chosen(), text('#boss_activity_content .bar'), $('#boss_activity_content .moss').length]).toEqual([
    'Rewards',
    '100%',
    0,
  ]);
  expect($('#boss_activity_content .arm')).toHaveLength(1);
  const slow = held(feed(said('Too late.')));
  answer({ [FEED]: slow });
  $('[data-type="feed"]').trigger('click');
  server.requests.length = 0;
  $('[data-type="help"]').trigger('click');
  slow.release();
  await server.idle();
  expect([page().slice(0, 12), requestedPaths()]).toEqual(['BOSS REWARDS', []]);
});

test('a profile opens in the overlay, and going back to the battle sends no request', async () => {
  vi.spyOn(OrrinMobile.framework, 'currentTarget').mockReturnValue('android');
  answer({ 'view_profile/1005': { profile: { u_id: 1005 } } });
  await open();
  await tap('.bb_profile');
  expect($('#boss_profile_container').hasClass('hide')).toBe(false);
  await tap('.inline-close');
  expect($('#boss_profile_container').hasClass('hide')).toBe(true);
  server.requests.length = 0;
  OrrinMobile.revertContext();
  await server.idle();
  expect([OrrinMobile.getCurrentContext(), $('#boss_battle_overlay').length, requestedPaths()]).toEqual([
    'boss_battle_response_view',
    0,
    [],
  ]);
});

test('going back from another screen leads to the battle, not to its closed overlay', async () => {
  await open();
  OrrinMobile.setInlineContext('quest_list_view');
  OrrinMobile.revertContext();
  expect(OrrinMobile.getCurrentContext()).toBe('boss_battle_response_view');
});
