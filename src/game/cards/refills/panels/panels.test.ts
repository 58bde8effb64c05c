import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../../testing/game';
import { tap, text, texts } from '../../../../testing/player';
import { type GameServer, held, requestedPaths } from '../../../../testing/server';
import { OrrinMobile, player } from '../../../application';
import type { PlayerRecord } from '../../../models/player-record';

let server: GameServer;
/** Events sent on the channel "app_user". */
let sentEvents: string[];

beforeEach(async () => {
  server = await startGame({ answers: { 'refresh_user/': {}, 'do_get_stamina_cost/': { oid: 'r8' } } });
  sentEvents = [];
  OrrinMobile.framework.subscribe({ handleEvent: (...[event]) => void sentEvents.push(event) }, 'app_user');
});

const panel = () => text('#panel_contents');
const notice = () => text('#attribute_response_panel_contents');

test.each<[string, Partial<PlayerRecord>, string, boolean]>([
  ['below the limit', { lvl: 11, en: 5, en_curr: 90 }, '5/20 (more in 1:30)', true],
  ['above the limit', { lvl: 11, en: 6, en_curr: 90 }, 'until your Energy is less than 5', false],
  ['of a beginner', { lvl: 10, en: 19, en_curr: 90 }, 'will recharge over time', true],
  ['at its maximum', { lvl: 1, en: 20, en_curr: 0 }, '20/20 You cannot refill', false],
])(
  'the panel for energy %s shows its value, and offers a refill if one is sold',
  async (_what, record, text, isSold) => {
    server.answers['do_get_energy_cost/'] = { oid: 'r7', en_curr: record.en_curr };
    server.answers['do_get_energy_cost_and_boosts/'] = {};
    player().set({ en_max: 20, en_cutoff: 5, en_step: 180, ...record });
    tap('#bb_header_energy');
    await server.idle();
    expect(panel()).toContain(text);
    $('.bb_energy_panel_buy:not(.disabled)').trigger('click');
    await server.idle();
    expect($('#bb_buy_energy_inline_card').length === 1).toBe(isSold);
    expect($('#panel_contents').length === 0).toBe(isSold);
  },
);

test('an open panel shows new points as they arrive', async () => {
  server.answers['do_get_energy_cost/'] = { oid: 'r7', en_curr: 1 };
  player().set({ lvl: 11, en: 5, en_max: 20, en_cutoff: 5, en_step: 180, en_curr: 1 });
  tap('#bb_header_energy');
  await vi.waitFor(() => expect(panel()).toContain('5/20 (more in 0:01)'));
  server.answers['do_get_energy_cost/'] = { oid: 'r7', en_curr: 180 };
  await vi.waitFor(() => expect(panel()).toContain('6/20 (more in 3:00)'));
  expect(panel()).toContain('until your Energy is less than 5');
});

test.each([
  ['the player', () => tap('#panel_contents .bb_close_panel')],
  ['another screen', () => $('#bb_bottom_panel_container').remove()],
])('a panel that %s closed while it was loading can be opened again', async (_who, close) => {
  server.answers['do_get_energy_cost/'] = { oid: 'r7' };
  player().set({ en: 5, en_max: 20 });
  tap('#bb_header_energy');
  close();
  await server.idle();
  expect(panel()).toBe('');
  tap('#bb_header_energy');
  await server.idle();
  expect(panel()).toContain('5/20');
});

test("a late answer for a closed panel doesn't close the next one", async () => {
  const [late, current] = [held({ oid: 'r7' }), held({ oid: 'r7' })];
  player().set({ en: 5, en_max: 20 });
  server.answers['do_get_energy_cost/'] = late;
  tap('#bb_header_energy');
  tap('#panel_contents .bb_close_panel');
  server.answers['do_get_energy_cost/'] = current;
  tap('#bb_header_energy');
  late.release();
  current.release();
  await server.idle();
  expect(panel()).toContain('5/20');
});

test("a late refusal for a closed panel isn't shown and doesn't close the next one", async () => {
  const late = held({ response: { txn: false, msg: 'Too late' } });
  player().set({ en: 5, en_max: 20, st: 1, st_max: 5 });
  server.answers['do_get_energy_cost/'] = late as never;
  tap('#bb_header_energy');
  tap('#panel_contents .bb_close_panel');
  tap('#bb_header_stamina');
  late.release();
  await server.idle();
  expect([panel(), notice()]).toEqual([expect.stringContaining('1/5'), '']);
});

test.each([
  [{ response: { txn: false, msg: 'The healer sleeps.' } }, 'The healer sleeps.'],
  [{}, "You can't do that right now."],
  [() => null, "You can't do that right now."],
])("a panel closes with the reason if its data can't be loaded: %j", async (answer, words) => {
  server.answers['do_get_heal_cost/'] = answer as never;
  await tap('#bb_header_heal');
  expect([notice(), $('#panel_contents').length]).toEqual([expect.stringContaining(words), 0]);
});

test('the stamina panel leads to fights, bosses and a refill', async () => {
  const paths = ['load_battle_list/', 'load_bosses_new/coop', 'do_get_stamina_cost_and_boosts/'] as const;
  const buttons = ['.bb_stamina_panel_go_to_battle', '.bb_stamina_panel_go_to_bosses', '.bb_stamina_panel_buy'];
  player().set({ st: 0, st_max: 5, st_cutoff: 1 });
  for (const [index, path] of paths.entries()) {
    server.answers[path] = {};
    tap('#bb_header_stamina');
    await server.idle();
    tap(buttons[index] ?? '');
    await server.idle();
    expect(requestedPaths()).toContain(path);
    expect($('#panel_contents').length).toBe(0);
  }
});

const HEALING = {
  cost: 40,
  formatted_cost: '40',
  canPHeal: true,
  raw_p_cost: 120,
  formatted_p_cost: '120',
  raw_cash_flow: 120,
  hp_curr: 0,
  hp_code: 'a7',
  medic_enabled: false,
};

test.each([
  ['who can pay for both', 120, 10, 'Boss Fights!', ['Heal for 40', 'Power Heal for 120']],
  ["who can't pay for a power heal", 99, 10, 'to Power Heal until you have at least 120', ['Heal for 40']],
  ["who can't pay for either", 39, 10, 'to Heal until you have at least 40 Coins', []],
  ['who is healthy', 120, 26, 'until your Health is less than 25', []],
])(
  'a player %s sees their options, and the reason for what is missing',
  async (_who, raw_cash_flow, hp, words, offers) => {
    server.answers['do_get_heal_cost/'] = { ...HEALING, raw_cash_flow };
    player().set({ hp, hp_max: 100, hp_cutoff: 25 });
    tap('#bb_header_heal');
    await server.idle();
    expect(panel()).toContain(words);
    expect(texts('#panel_contents button:not(.disabled, .grey)')).toEqual(offers);
  },
);

test.each([
  ['healed', '', { response: { txn: true }, user: { hp: 100 } }, ['health_earned', 'health_purchased'], ''],
  ['refused', '/1', { response: { txn: false, msg: 'The healer sleeps.' } }, [], 'The healer sleeps.'],
])('the health panel closes when the player is %s', async (_outcome, kind, answer, events, text) => {
  server.answers['do_get_heal_cost/'] = HEALING;
  server.answers[`do_heal_user/a7${kind}`] = answer;
  player().set({ hp: 10, hp_max: 100, hp_cutoff: 25, hp_code: 'a7' });
  tap('#bb_header_heal');
  await server.idle();
  tap(kind ? '.bb_health_panel_power_heal' : '.bb_health_panel_heal');
  await server.idle();
  expect(sentEvents.filter((event) => event.startsWith('health'))).toEqual(events);
  expect(notice()).toContain(text);
  expect($('#panel_contents').length).toBe(0);
});
