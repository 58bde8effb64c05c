import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { fails, type GameServer, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { news } from '../../application/navigation/screens';
import type { HistoryEntry } from './answers';

const RAID: HistoryEntry = {
  title: 'Raid',
  msg: '<a id="view_4" class="view-profile-action" onclick="alert(1)">Ylva</a> has taken <b>25 coins</b>.<script></script>',
  ts: Math.floor(Date.now() / 1000) - 7200,
  full_ts: 17,
  u_id: 4,
  tu_id: 4,
  type: 'raid',
  act: { type: 'attack-user' },
};

let server: GameServer;
beforeEach(async () => {
  server = await startGame({
    answers: {
      clear_news_count: {},
      'refresh_user/': {},
      'load_news_new/': { activity: [RAID] },
      'load_social_new/': { social: [] },
      'load_all_news/': { posts: [] },
    },
  });
});
const answer = (answers: Record<string, unknown>) => Object.assign(server.answers, answers as Replies);
const badges = () => texts('#news .badge');
const buttons = () => texts('#news_panel_contents .button');

test('the tabs count their new entries, and opening one marks them as read', async () => {
  const notifications = { history_count: 3, feed_count: '2', updates_count: 0 };
  answer({ 'load_news_new/': { activity: [RAID], notifications } });
  news().render({ social: [], notifications });
  await server.idle();
  expect(badges()).toEqual(['3']);
  server.requests.length = 0;
  await tap('.home-show-activity');
  expect(badges()).toEqual(['2']);
  expect(server.requests.at(-1)).toMatchObject({ path: 'clear_news_count', data: { key: 'history', view: 'history' } });
  await tap('.home-show-news');
  expect([badges(), text('#game_news_list')]).toEqual([[], 'There is no news.']);
});

test('an answer with an empty feed opens the feed, even if it is null', () => {
  news().render({ social: null } as never);
  expect($('#social_feed_list')).toHaveLength(1);
});

test('going back leads to the tab that was open', async () => {
  news().render({ social: [] });
  await tap('.home-show-activity');
  OrrinMobile.setInlineContext('shop_view');
  OrrinMobile.revertContext();
  await server.idle();
  expect(text('#news_collection .label')).toContain('GAME HISTORY');
  await tap('.home-show-social');
  OrrinMobile.setInlineContext('shop_view');
  OrrinMobile.revertContext();
  await server.idle();
  expect($('#social_feed_list')).toHaveLength(1);
});

test('an entry of the history offers its actions, and a tap on a name opens the profile', async () => {
  answer({ 'view_profile/4': { profile: { u_id: 4, name: 'Ylva' } } });
  news().render({ activity: [RAID, { ...RAID, title: 'Boost', type: 'energy_boosts_send', is_own: 1 }] });
  expect(texts('.row > div')).toEqual(['Raid Ylva has taken 25 coins. 2h', 'Boost Ylva has taken 25 coins. 2h']);
  await tap('.row');
  expect(buttons()).toEqual(['Attack Player', 'View Profile', 'Remove From News', 'Cancel']);
  await tap('.bb-close-panel');
  await tap('.row:nth-child(2)');
  expect(buttons()).toEqual(['Use Energy Boosts', 'Remove From News', 'Cancel']);
  await tap('.bb-close-panel');
  await tap('.row .view-profile-action');
  expect([text('#profile_modal_content h2'), buttons()]).toEqual(['Ylva', []]);
});

test('an empty history shows the server\'s message, and a lost answer to "Clear" loads the history again', async () => {
  news().render({ activity: [{ title: 'Empty List', msg: 'Quiet, here.' }] });
  expect([$('.row').length, text('#game_activity_list')]).toEqual([0, 'Quiet, here.']);
  news().render({ activity: [RAID] });
  answer({ 'delete_all_history_messages/': fails(500), 'load_news_new/': { activity: [RAID, RAID] } });
  await tap('#clear_all_history');
  expect(buttons()).toEqual(['Clear All Game History', 'Cancel']);
  await tap('.bb-news-action');
  // The server may have deleted the entries, so the list is loaded again.
  expect($('.row')).toHaveLength(2);
});

test('the result of an earlier action is shown above the history until the player closes it', async () => {
  const response = {
    txn: false,
    msg: 'You fell.',
    hp: 12,
    cash: 40,
    xp: '0',
    action: { id: 'x_4', state: 'view-profile', text: 'Who?' },
  };
  answer({
    'view_profile/4': { profile: { u_id: 4, name: 'Ylva' } },
    'load_news_new/': { activity: [RAID], response },
  });
  news().loadActivity();
  await server.idle();
  expect(text('#home_response')).toBe('You fell. -12+40 Who? CLOSE');
  await tap('.home-view-profile-action');
  expect(text('#profile_modal_content h2')).toBe('Ylva');
  await tap('.home-response-close');
  expect(text('#home_response')).toBe('');
});

test.each([
  [{ social: [], campaign_rewards: { id: 1 } }, 'campaign_reward_modal', 'social_feed_list'],
  [{ activity: [], rewards: { id: 1 } }, 'view_reward', 'game_activity_list'],
  [{ activity: [], rewards: [], campaign_rewards: [], response: [] }, undefined, 'game_activity_list'],
])('news may bring a reward: %j', (brought, card, list) => {
  const cards = OrrinMobile.framework.getPersistentView('inline_card', 'InlineCardView');
  const shown = vi.spyOn(cards || { render() {} }, 'render').mockReturnValue(undefined as never);
  news().render(brought as object);
  expect([shown.mock.calls[0]?.[0], $(`#${list}`).length, text('#home_response')]).toEqual([card, 1, '']);
  shown.mockRestore();
});

test('only real addresses in the posts become links, which open in the browser', async () => {
  const opened = vi.spyOn(OrrinMobile.framework, 'openWebPage').mockReturnValue();
  const msg =
    'See https://a.example/b?c=www.d.example, www.e.example. <i title="www.f.example">Or</i> write to kari@g.example! ' +
    '<a class="news-link" data-link="javascript:alert(1)">x</a>';
  answer({ 'load_all_news/': { posts: [{ title: '<b>Old</b> & new', msg, ts: 0 }] } });
  await news().loadNews();
  await server.idle();
  expect(text('.plate h3')).toBe('Old & new');
  for (const link of $('.news-link').get()) link.click();
  expect(opened.mock.calls.flat()).toEqual([
    'https://a.example/b?c=www.d.example',
    'http://www.e.example',
    'mailto:kari@g.example',
  ]);
  opened.mockRestore();
});

test('the posts can be filtered, which does not mark them as read again', async () => {
  answer({ 'load_mobile_news/': { posts: [{ msg: 'It fits.' }] }, 'load_game_news/': fails(500) });
  await news().loadNews();
  await server.idle();
  server.requests.length = 0;
  for (const kind of ['mobile_news', 'game_news']) {
    tap('#filter_header');
    await tap(`#filter_contents [data-key="${kind}"]`);
  }
  expect(requestedPaths().slice(0, 2)).toEqual(['load_mobile_news/', 'load_game_news/']);
  expect([texts('#game_news_list .plate'), text('#filter_header_state')]).toEqual([['It fits. 1s'], 'App Updates']);
});
