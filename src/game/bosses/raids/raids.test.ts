import $ from 'jquery';
import { expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { fails, type GameServer, held, type Replies } from '../../../testing/server';
import { Router } from '../../application';
import type { BossListAnswer } from '../answers';
import type { RaidBounty } from './bounties/answers';
import type { RaidTotalizer } from './totalizer/answers';

let server: GameServer;
async function open(list: BossListAnswer, answers: Replies = {}): Promise<void> {
  const shown = { bosses: [], ...list };
  server = await startGame({ answers: { 'load_bosses_new/raid': shown, ...answers } });
  Router.redirect({ init_type: 'raid', ...shown });
  await server.idle();
}

const bounty = (type: RaidBounty['type'], can_collect: boolean): RaidBounty => ({
  type,
  can_collect,
  tier_name: 'bronze',
  title: type,
  desc: '',
  complete_desc: '',
  progress_percent: can_collect ? 100 : 0,
});
const BOUNTIES = [bounty('attack', false), bounty('heal', true), bounty('kill', true)];

test('a bounty can be collected once, and those that can be collected come first', async () => {
  const result = { txn: true, msg: 'Well healed.', tier: 'bronze' };
  const raid_bounty = { has_bounty_collect: false, types: [BOUNTIES[0], bounty('heal', false), BOUNTIES[2]] };
  await open(
    { raid_bounty: { has_bounty_collect: false, types: BOUNTIES } },
    { 'raid_bounty_collect/heal': { result, raid_bounty } as object },
  );
  expect(texts('.raid-bounties h3')).toEqual(['attack', 'heal', 'kill']);
  await tap('[data-type="heal"]');
  expect(texts('.raid-bounties h3')).toEqual(['kill', 'attack', 'heal']);
  expect(text('#item_purchase_response_results')).toContain('Well healed.');

  server.answers['raid_bounty_collect/kill'] = { result: { msg: 'Nobody owes you anything.' } };
  await tap('[data-type="kill"]');
  expect(text('#item_purchase_response_results.ember')).toBe('Nobody owes you anything.');
});

test('the last bounty shows its task, and that there is no harder one', async () => {
  const last = { ...bounty('kill', false), last_bounty: true, desc: 'Kill 90 raids.', over_desc: 'Nothing harder.' };
  await open({ raid_bounty: { has_bounty_collect: false, types: [last] } });
  expect(text('.raid-bounties')).toContain('Nothing harder. kill Kill 90 raids.');
});

test.each(['raid_bounty', 'raid_games', 'faction_raids', 'totalizer', 'event_reward', 'raid_shop', 'active_count'])(
  'the bosses are listed even if the server sends an empty %s',
  async (part) => {
    const raid = { id: 7, u_id: 1, s_ts: 9, type: 'raid', name: 'Old Smoke' } as const;
    for (const empty of [[], {}, null]) {
      await open({ bosses: [raid], [part]: empty });
      expect([texts('.boss-entry h3'), $('#raid_events').children().length]).toEqual([['Old Smoke'], 0]);
    }
  },
);

const LANG = {
  title: 'Kills',
  raids_completed: 'have fallen',
  empty_checkpoints: 'None yet',
  empty_checkpoints_over: 'None at all',
};
const TOTALS: RaidTotalizer = {
  lang: LANG,
  kills: 7,
  goal: 10,
  goal_percent: '70%',
  personal_kills: 2,
  state: 'Go on',
};

test('panels of raid events are closed unless there is something to collect', async () => {
  const of = (...types: RaidBounty[]) => ({ raid_bounty: { has_bounty_collect: false, types } });
  const lang = { ...LANG, mobile_icon: 'icon-axe' };
  await open({ ...of(bounty('attack', false)), totalizer: { ...TOTALS, lang } });
  expect($('.raid-event .icon-axe').length).toBeGreaterThan(0);
  expect(texts('.raid-event[open] h3')).toEqual([]);
  Router.redirect({ bosses: [], init_type: 'raid', ...of(bounty('heal', true)), totalizer: TOTALS });
  expect(texts('.raid-event[open] > summary h3')).toEqual(['Raid Bounties']);
});

test.each<[string, BossListAnswer, string]>([
  ['with several goals', { totalizer: TOTALS }, '7 have fallen'],
  ['with one', { totalizer: { ...TOTALS, is_multi_goal: false } }, 'Total Raid Kills 7 / 10 (70%)'],
  ['that lacks some parts', { totalizer: { ...TOTALS, dots: null, bar_numbers: null } } as object, '7 have fallen'],
  ['that is over', { totalizer: { ...TOTALS, expired: 0 } }, 'None at all'],
  [
    'with a reward to collect',
    { totalizer: TOTALS, event_reward: { is_totalizer_reward: true, can_collect: true } },
    'Collect Rewards',
  ],
  [
    'whose goal was missed',
    { totalizer: TOTALS, event_reward: { is_totalizer_prereq: true, collect_title: 'Kills' } },
    'You did not meet the boss kill goal.',
  ],
])('the panel of a totalizer %s', async (_which, list, words) => {
  await open(list);
  expect(text('#boss_items')).toContain(words);
});

test('a reward can be collected again after a lost answer or a refusal', async () => {
  const event_reward = { is_totalizer_reward: true, can_collect: true };
  await open({ totalizer: TOTALS, event_reward }, { 'collect_raid_event/': fails(500), 'refresh_user/': {} });
  await tap('.totalizer-collect-reward');
  expect($('.totalizer-collect-reward')).toHaveLength(1);
  server.answers['collect_raid_event/'] = { txn: false, msg: 'Not yet.' } as object;
  await tap('.totalizer-collect-reward');
  expect([$('.totalizer-collect-reward').length, $('#inline_card_container').length]).toEqual([1, 0]);
  server.answers['collect_raid_event/'] = { completed_checkpoints: 2, collect: [] };
  await tap('.totalizer-collect-reward');
  expect($('.totalizer-collect-reward')).toHaveLength(0);
  expect(text('#inline_card_container')).toContain('You completed 2');
});

test.each<[string, BossListAnswer, string, string]>([
  ['bounty', { raid_bounty: { types: BOUNTIES } as never }, '[data-type="kill"]', 'raid_bounty_collect/kill'],
  [
    'old key',
    { has_turn_in: true, raid_keys_enabled: true, turn_in_reward: { num: 1, reward: 5 } },
    '.bb-turn-in-raid-keys',
    'turn_in_raid_keys/',
  ],
  [
    'totalizer',
    { totalizer: TOTALS, event_reward: { is_totalizer_reward: true, can_collect: true } },
    '.totalizer-collect-reward',
    'collect_raid_event/',
  ],
])('the %s disappears after it was collected, even if the answer got lost', async (_what, list, button, path) => {
  const answers = { [path]: fails(502), 'refresh_user/': {}, 'load_bosses_new/raid': { bosses: [] } };
  await open(list, answers as Replies);
  await tap(button);
  expect($(button)).toHaveLength(0);
});

test.each([
  ['comes', undefined],
  ['gets lost', fails(502)],
])('the banner shows the remaining tokens if the shop was closed before the answer %s', async (_how, lost) => {
  const offer = { offer_id: 1, offer_type: 'item', cost: 5, can_buy: true, item: { title: 'Oar', image: 'oar.png' } };
  const raid_shop = { time_rem: 3600, tokens: 7, banner_bg: '', tiers: [{ tier: 1, offers: [offer] }] };
  const left = { raid_shop: { ...raid_shop, tokens: 2 } };
  const answer = held(lost ?? left);
  await open({ raid_shop }, { 'raid_shop_purchase/item/1': answer, 'refresh_user/': {}, 'load_bosses_new/raid': left });
  await tap('.raid-shop-banner');
  tap('.raid-shop-offer-buy-button');
  tap('#inline_card_container .alert-close');
  answer.release();
  await server.idle();
  await vi.waitFor(() => expect(text('.raid-shop-tokens')).toBe('2'));
  expect($('#inline_card_container')).toHaveLength(0);
});

test.each([
  ['#bb_faction_raid_leaderboard_preview_container', 'get_faction_raids_leaderboard'],
  ['#bb_faction_raid_reward_info_modal_button', 'get_faction_raids_reward_info_modal'],
  ['#raid_leaderboard_reward_info', 'get_raid_leader_reward_info/3'],
  ['#raid_games_help_modal', 'get_raid_games_help_modal'],
  ['#raid_games_switch_team_modal_button', 'get_raid_games'],
])('a refusal after a tap on %s shows the reason and opens nothing', async (door, path) => {
  const totalizer = { ...TOTALS, is_multi_goal: false, boss_id: 3 };
  const raid_games = { is_main_event: true, team_data: [], user_data: { can_switch_team: true } };
  const faction_raids = { leaderboard_preview_data: [{ rank: 1, f_id: 5, f_name: 'Crow Oars', kills: 9 }] };
  await open({ totalizer, raid_games, faction_raids });
  Object.assign(server.answers, { [path]: { txn: false, msg: 'Closed until spring.' } });
  await tap(door);
  expect(text('#game_container')).toContain('Closed until spring.');
  expect([$('#boss_items').length, $('#inline_card_container').length]).toEqual([1, 0]);
});

test('the countdown of the raid shop goes on while the shop is closed', async () => {
  const raid_shop = { time_rem: 3600, tokens: 3, banner_bg: '' };
  await open({ raid_shop });
  const start = Date.now();
  vi.spyOn(Date, 'now').mockReturnValue(start + 1_800_000);
  await tap('.raid-shop-banner');
  expect(text('#raid_shop_modal_timer_countdown')).toMatch(/^(30:00|29:5\d)$/);
  vi.restoreAllMocks();
});
