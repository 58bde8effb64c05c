import $ from 'jquery';
import { afterEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile, Router } from '../../application';
import { inlineCard } from '../../application/navigation/screens';
import type { BossListAnswer } from '../answers';
import type { BossBattleData } from '../record';
import { partyOf } from '../testing';

const BOSS: BossBattleData = {
  id: 7,
  u_id: 1001,
  s_ts: 5,
  type: 'coop',
  action: 'attack',
  name: 'The Drain',
  lvl: 'Level 3',
};
const RAID: BossBattleData = { ...BOSS, type: 'raid', raid_object: partyOf({ user_id: 8 }) };
const KEY = { title: 'Key', subtitle: 'Frost Bay', category: 'key', path: '/key.png' };

let server: GameServer;
let cards: unknown[][];

async function open(list: Partial<BossListAnswer>, answers: Replies = {}): Promise<void> {
  server = await startGame({ answers });
  server.requests.length = 0;
  cards = [];
  vi.spyOn(inlineCard(), 'render').mockImplementation((...card) => void cards.push(card));
  Router.redirect({ bosses: [BOSS], init_type: 'coop', ...list });
}
afterEach(() => void vi.restoreAllMocks());

const names = () => texts('.boss-entry h3');

test('each tab shows how many bosses are waiting', async () => {
  const active_count = { coop: { count: 0, can_start: true }, raid: { count: '3', event: true }, ally: { count: 1 } };
  await open({ active_count });
  expect(text('.boss-tab-bar')).toBe('Coop Boss!World BossRaid Boss3Ally Boss1');
  expect(text('.boss-tab-bar .chosen')).toBe('Coop Boss!');
});

test('the tab that was tapped last is shown and remembered', async () => {
  const slow = held<BossListAnswer>({ bosses: [{ ...BOSS, name: 'Winter' }] });
  const allies = { bosses: [{ ...BOSS, name: 'Friend' }] };
  await open({}, { 'load_bosses_new/world': slow, 'load_bosses_new/squad': allies });
  tap('[data-type=world]');
  tap('[data-type=squad]');
  await vi.waitFor(() => expect(names()).toEqual(['Friend']));
  slow.release();
  await server.idle();
  expect([names(), text('.boss-tab-bar .chosen')]).toEqual([['Friend'], 'Ally Boss']);
  expect(OrrinMobile.framework.getString('last_boss_type')).toBe('squad');
});

test('a refused tab shows the reason and leaves the list unchanged', async () => {
  await open({}, { 'load_bosses_new/world': { msg: 'Winter sleeps.' } });
  await tap('[data-type=world]');
  expect([names(), text('.boss-tab-bar .chosen')]).toEqual([['The Drain'], 'Coop Boss']);
  expect(document.body.textContent).toContain('Winter sleeps.');
});

test.each<[string, Partial<BossBattleData>, string]>([
  [
    'with a running battle',
    { owner: 'Ylva', is_owner: 'false', ts: '2h' },
    'The Drain Ylva’s Coop Boss Time Left to Defeat Boss 2h Battle',
  ],
  ['without a time limit', { timer: {}, ts: '' }, 'The Drain Level 3 Battle'],
  ['with texts of its theme', { theme_lang: { attack_string: 'Scrub' } }, 'The Drain Level 3 Scrub'],
  ['that was beaten', { action: 'collect', rate: 2, rate_limit: 5 }, 'The Drain Level 3 2/5 Collect'],
  ['that an ally has lost', { action: 'disabled', is_owner: 0, owner: 'Ylva' }, 'The Drain Ylva’s Coop Boss Expired'],
  [
    'with missing requirements',
    { action: 'disabled', locked: [KEY] },
    'The Drain Level 3 View Requirements (1) Locked',
  ],
  [
    'that waits for another fight',
    { action: 'disabled', locked: ['Boss Locked'] },
    'The Drain You have a Coop Boss fight started Locked',
  ],
  ['without an action', { action: undefined, type: 'world' }, 'The Drain Level 3 Locked'],
])('a boss %s', async (_state, more, words) => {
  await open({ bosses: [{ ...BOSS, ...more }] });
  expect(text('.boss-entry')).toBe(words);
});

test.each([
  [99.96, '100%'],
  ['33.333', '33.3%'],
])('a participation of %s percent is shown as %s', async (min_actions_percent_progress, percent) => {
  await open({ bosses: [{ ...RAID, min_actions_percent_progress, reward_chance: { text: '', color: '' } }] });
  expect(text('.drop_chance_help b')).toBe(percent);
});

test.each<[string, Partial<BossBattleData>, string]>([
  ['a boss', {}, 'do_load_boss_new/7/1001/5'],
  ['a boss without an owner', { u_id: undefined }, 'do_load_boss_new/7/0/5'],
  ["a boss that hasn't been started", { action: 'start' }, 'do_start_boss_new/7/1001'],
  ['a raid', { ...RAID }, 'do_load_boss_new/7/1001/5'],
  ['a dead raid', { ...RAID, raid_object: partyOf({ user_id: 8, dead: 'true' }) }, 'do_view_collect_raid/7/8/9/77'],
])('%s opens its battle, or shows the reason on its row', async (_boss, more, path) => {
  const answers: object[] = [
    { response: { txn: 1, msg: 'Not today.' } },
    { response: { txn: true }, boss: { ...BOSS, lvl: 'Level 4' } },
  ];
  await open({ bosses: [{ ...BOSS, ...more }] }, { [path]: () => answers.shift() ?? {} } as Replies);
  await tap('.boss-entry .button:last-child');
  expect(text('.boss-refusal b')).toBe('Not today.');
  await tap('.response-close');
  expect($('.boss-refusal')).toHaveLength(0);
  await tap('.boss-entry .button:last-child');
  expect(requestedPaths()).toEqual([path, path]);
  expect(OrrinMobile.getCurrentContext()).toBe('boss_battle_response_view');
});

test.each<[string, Partial<BossBattleData>, unknown[][]]>([
  ['a boss', { locked: [KEY] }, [['boss_requirements', [KEY]]]],
  ['a raid', { type: 'raid', locked: [KEY] }, [['raid_boss']]],
  ['a world boss', { type: 'world', locked: [KEY] }, []],
  ["an ally's lost boss", { is_owner: 'false', locked: [KEY] }, []],
])('the grey button shows the requirements of %s', async (_boss, more, expected) => {
  await open({ bosses: [{ ...BOSS, action: 'disabled', ...more }] });
  $('.boss-entry .button:last-child:not(.disabled)').trigger('click');
  await server.idle();
  expect(cards).toEqual(expected);
});

// --- raids

test.each<[string, Partial<BossListAnswer>, string[], string[]]>([
  ['are listed with the others', {}, [], ['Drake', 'Wyrm']],
  [
    'have their own panel if the server sends one',
    { faction_raids: { leaderboard_preview_data: [] } },
    ['Drake'],
    ['Wyrm'],
  ],
])('guild raids %s', async (_where, more, guild, others) => {
  const bosses = [
    { ...RAID, name: 'Drake', is_faction_raid_boss: true },
    { ...RAID, name: 'Wyrm' },
  ];
  await open({ init_type: 'raid', bosses, ...more });
  expect([texts('#faction_raid_container h3'), texts('#raid_collection h3')]).toEqual([guild, others]);
});

test('raids and their tab are hidden when raids are disabled', async () => {
  await open({});
  OrrinMobile.framework.setConfig('raids_enabled', false);
  Router.redirect({ bosses: [RAID, { ...BOSS, name: 'Winter' }] });
  expect([names(), text('.boss-tab-bar')]).toEqual([['Winter'], 'Coop BossWorld BossAlly Boss']);
});

const PASS = { raid_pass_enabled: true, raid_pass_cost: '0', can_buy_pass: true, can_use_pass: false };

test.each([
  ['bought on another device', { response: { txn: false, msg: 'You have one.' } }],
  ['bought by a request whose answer got lost', fails(502)],
])('a raid pass that was %s can be used', async (_how, answer) => {
  const closed: BossBattleData = { ...BOSS, type: 'raid', action: 'disabled' };
  const list: Partial<BossListAnswer> = { init_type: 'raid', bosses: [closed] };
  await open({ ...list, ...PASS }, {
    buy_raid_pass: answer,
    'refresh_user/': {},
    'load_bosses_new/raid': { ...list, ...PASS, can_buy_pass: false, can_use_pass: true },
  } as Replies);
  vi.restoreAllMocks();
  await tap('.pass-button');
  await tap('.raid-pass-button');
  expect($('.raid-pass-use-button')).toHaveLength(1);
  expect($('.pass-button, #inline_card_container')).toHaveLength(0);
});

test('a raid pass is bought on its card, and a refusal changes nothing', async () => {
  const answers = [
    { response: { txn: false, msg: 'Too poor.' } },
    { bosses: [{ ...BOSS, type: 'raid', name: 'Opened' }] },
  ];
  const closed: BossBattleData = { ...BOSS, type: 'raid', action: 'disabled' };
  const replies = { buy_raid_pass: () => answers.shift(), 'load_bosses_new/raid': {} } as Replies;
  await open({ init_type: 'raid', bosses: [closed], ...PASS }, replies);
  expect(text('.pass-button')).toBe('Free Raid Pass');
  await tap('.pass-button');
  expect(cards).toMatchObject([['raid_pass_modal', PASS]]);
  const hub = OrrinMobile.framework.fetchView('battle_sub_view');
  const card = inlineCard();
  const dismissed = vi.spyOn(card, 'dismissCard');
  if (hub) await hub.buyRaidPass(card);
  expect([names(), dismissed.mock.calls.length]).toEqual([['The Drain'], 0]);
  if (hub) await hub.buyRaidPass(card);
  expect([names(), dismissed.mock.calls.length]).toEqual([['Opened'], 1]);
});

test('leftover keys are traded in once', async () => {
  const answers = [{ msg: 'No keys.' }, { raid: { xp: 60 } }];
  const list = { has_turn_in: true, raid_keys_enabled: true, turn_in_reward: { num: 3, reward: 60 } };
  const replies = { 'turn_in_raid_keys/': () => answers.shift(), 'load_bosses_new/coop': { bosses: [], ...list } };
  await open(list, replies as Replies);
  await tap('.bb-turn-in-raid-keys');
  expect($('.bb-turn-in-raid-keys')).toHaveLength(1);
  await tap('.bb-turn-in-raid-keys');
  expect($('.bb-turn-in-raid-keys')).toHaveLength(0);
  expect(cards).toEqual([['key_turn', { xp: 60 }]]);
});

test('the card for a new event opens only if no other card is open', async () => {
  const raid_intro = { enabled: true, key: 'raid_shop' } as const;
  await open({ raid_intro, rewards: { fp: 1 } });
  expect(cards).toEqual([['view_reward', { fp: 1 }]]);
  Router.redirect({ bosses: [], raid_intro });
  expect(cards[1]).toEqual(['render_raid_intro_modal', 'raid_shop']);
  Router.redirect({ bosses: [], raid_intro: { enabled: true, key: 'raid_feast' as 'raid_shop' } });
  server.answers['load_bosses_new/raid'] = { bosses: [], raid_intro };
  $('#game_container').append('<div id="inline_card_container"></div>');
  await tap('[data-type=raid]');
  expect(cards).toHaveLength(2);
});
