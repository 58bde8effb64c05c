import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../../testing/game';
import { tap, text, texts } from '../../../../testing/player';
import { type GameServer, held, type Replies, requestedPaths } from '../../../../testing/server';
import { OrrinMobile } from '../../../application';
import { openPanel } from '../../../shell';
import { type NewsPanelArgs, showActionResult } from './news-panel-view';

const RAID: NewsPanelArgs = {
  type: 'history',
  button_id: '17_1002',
  action_type: 'raid',
  ts: 17,
  u_id: 1002,
  tu_id: 1002,
};

let server: GameServer;
const refresh = vi.fn();
beforeEach(async () => {
  server = await startGame({ answers: { 'refresh_user/': {} } });
  OrrinMobile.setInlineContext('news_view');
  $('#game_content').html('<ul id="game_activity_list"><li class="row" id="17_1002"></li><li class="row"></li></ul>');
  refresh.mockClear();
});
const answer = (answers: Record<string, unknown>) => Object.assign(server.answers, answers as Replies);
const open = (entry: NewsPanelArgs) =>
  openPanel('news_panel_view', 'NewsPanelView', (panel) => panel.render(), {
    options: { ...entry, feed_view: { refresh } },
  });
const buttons = () => texts('#news_panel_contents .button');
const entries = () => $('#game_activity_list > .row').length;
const told = () => text('#panel_contents');

test.each<[string, NewsPanelArgs, string[]]>([
  [
    "an enemy's raid",
    { ...RAID, button_class: 'attack-user-action' },
    ['Attack Player', 'View Profile', 'Remove From News'],
  ],
  ['a new ally', { ...RAID, button_class: 'view-profile-action' }, ['View Profile', 'Remove From News']],
  [
    'a boost',
    { ...RAID, button_class: 'boost-action', action_type: 'stamina_boosts_send', is_own: true },
    ['Use Stamina Boosts', 'Remove From News'],
  ],
  ['an entry of an unknown type', { ...RAID, button_class: 'dance-action' }, ['View Profile', 'Remove From News']],
  [
    'all of the history',
    { type: 'history', button_class: 'clear-all-action', clear_all: true },
    ['Clear All Game History'],
  ],
  ['a player in the feed', { type: 'social', button_class: 'view-profile-action', u_id: 5 }, ['View Profile']],
  ['an expired entry', { ...RAID, button_class: 'quest-help-action', disabled: true }, []],
])('the panel offers the actions for %s', (_what, entry, offered) => {
  open(entry);
  expect(buttons()).toEqual([...offered, 'Cancel']);
});

test('an entry disappears after the server has deleted it, and a refusal shows the reason', async () => {
  answer({ 'delete_history_message/log/raid/17': { txn: false, msg: 'It is carved in stone.' } });
  open(RAID);
  await tap('.bb-remove-post');
  expect([entries(), text('#attribute_response_panel_contents')]).toEqual([2, 'It is carved in stone. Continue']);
  answer({ 'delete_history_message/log/raid/17': { txn: true }, 'delete_all_history_messages/': {} });
  open(RAID);
  await tap('.bb-remove-post');
  expect(entries()).toBe(1);
  open({ type: 'history', button_class: 'clear-all-action', clear_all: true });
  await tap('.bb-news-action');
  expect(entries()).toBe(0);
});

test('helping an ally shows the reward, or the reason for a refusal', async () => {
  const call = { type: 'history', button_class: 'quest-help-action', button_id: '17_1002_12' } as const;
  const response = { txn: true, msg: 'You have carried the&nbsp;anchor.', cash: 40, xp: 1 };
  answer({ 'do_quest_help/1002/12/1': { response } });
  open(call);
  await tap('.bb-news-action');
  expect(told()).toBe('You have carried the anchor. +40+1 XP Continue');
  expect([text('#inline_card_container'), refresh.mock.calls.length]).toEqual(['Help successful!', 1]);
  answer({ 'do_quest_help/1002/12/1': { response: { txn: false, msg: 'Somebody was faster.' } } });
  open(call);
  await tap('.bb-news-action');
  expect(told()).toBe('Somebody was faster. Continue');
  server.requests.length = 0;
  open({ ...call, button_id: '17_1002' });
  await tap('.bb-news-action');
  expect([text('#attribute_response_panel_contents'), requestedPaths()]).toEqual([
    'This feed item has expired. Continue',
    [],
  ]);
});

test('players who have left the screen see the result as a toast', async () => {
  const slow = held({ response: { txn: true, msg: 'Done.' } });
  answer({ 'do_punch_help/5/6': slow });
  open({ button_class: 'punch-help-action', button_id: 'x_5_6' });
  const helped = tap('.bb-news-action');
  OrrinMobile.setInlineContext('shop_view');
  slow.release();
  await helped;
  expect([$('#news_panel_success').length, text('.toast')]).toEqual([0, 'Done.']);
});

test("the ally's name is highlighted in the result, and scripts in the message are removed", () => {
  const msg = '<i title="A.B">A.B</i> thanks you, AxB does not. <img src=x onerror="alert(1)">';
  showActionResult('Success', 'boost', { response: { txn: true, msg }, alias: 'A.B' });
  expect(texts('#news_panel_msg_content b')).toEqual(['A.B']);
  expect($('#news_panel_msg_content img')).toHaveLength(0);
  showActionResult('Failure', 'gift', {});
  expect(told()).toBe("You can't do that right now. Continue");
  expect($('#news_panel_success')).toHaveLength(0);
});
