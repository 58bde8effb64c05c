import $ from 'jquery';
import { beforeEach, expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { fails, type GameServer, garbled, held, type Replies } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import type { User } from '../../models';
import type { PlayerRecord } from '../../models/player-record';
import type { InlineCardView } from '../inline-card-view';

/** Energy costs more than stamina here. */
const OFFERS = { 'do_get_energy_cost/': { oid: 'r7', cost: 12 }, 'do_get_stamina_cost/': { oid: 'r8', cost: 10 } };

let server: GameServer;
/** The events of the channel "app_user". */
let heard: string[];

beforeEach(async () => {
  server = await startGame({ answers: { 'refresh_user/': {}, ...OFFERS } });
  heard = [];
  OrrinMobile.framework.subscribe({ handleEvent: (...[event]) => void heard.push(event) }, 'app_user');
});

const container = () => $('#inline_card_container');
const tap = (selector: string) => document.querySelector<HTMLElement>(selector)?.click();
const purchases = () => server.requests.map(({ path }) => path).filter((path) => path.startsWith('do_offer_accept/'));
const plain = (text: string | null) => text?.replace(/\s+/g, ' ').trim();
const notice = () => plain($('#attribute_response_panel_contents').text());
const player = () => OrrinMobile.framework.fetchObject('user') as User;

type Quote = Replies['do_get_energy_cost_and_boosts/'];
type Kind = 'energy' | 'stamina';

async function runOut(quote: Quote, record: Partial<PlayerRecord> = { lvl: 9 }, kind: Kind = 'energy'): Promise<void> {
  player().set(record);
  server.answers[`do_get_${kind}_cost_and_boosts/`] = quote;
  (OrrinMobile.framework.fetchView('inline_card') as InlineCardView).render(`no_${kind}`);
  await expect.poll(() => container().find('#inline_card_out_of_attribute').length).toBe(1);
}

const cost = { cost: 10 };
const boost = (boost_id: number) => ({ boost_id, from_user_id: 5 });

test.each<[string, Quote, Partial<PlayerRecord>, string[], Kind?]>([
  ['a refill', { cost }, { st: 3 }, ['Refill Energy 10 FP']],
  ['a free one, or a fight', { cost, free_refill: true }, { st: 3 }, ['Refill Energy', 'Battle Chieftains']],
  [
    'challenges without stamina',
    { cost, show_tips: true, can_do_challenge: true },
    { st: 0 },
    ['Refill Energy 10 FP', 'Do Challenges'],
  ],
  ['the last boost', { cost, boosts: { energy: [boost(1), boost(2)] } }, { st: 3 }, ['Use Energy Boost 2/5']],
  [
    'no blocked boost',
    { cost, boosts: { energy: [boost(1)], energy_blocked: true } },
    { st: 3 },
    ['Refill Energy 10 FP'],
  ],
  [
    'adventures without stamina',
    { cost, show_tips: true },
    { en: 3 },
    ['Refill Stamina 10 FP', 'Do Quests'],
    'stamina',
  ],
  [
    'a boost of stamina',
    { cost, boosts: { energy: [boost(1)], stamina: [boost(2)], energy_blocked: true } },
    {},
    ['Use Stamina Boost 1/5'],
    'stamina',
  ],
])('who runs out is offered %s', async (_what, quote, record, offers, kind) => {
  await runOut(quote, { lvl: 9, ...record }, kind);
  const buttons = container().find('button').not('.grey');
  expect(buttons.map((_, { textContent }) => plain(textContent)).get()).toEqual(offers);
});

test('an explanation of favor points shows once, when refills begin to cost something', async () => {
  for (const [lvl, shown] of [
    [9, 0],
    [10, 1],
    [11, 0],
  ]) {
    await runOut({ cost }, { lvl });
    expect(container().find('.refill-tutorial').length).toBe(shown);
  }
});

test.each([
  ['free', 'energy', { free_refill: true }, 'do_offer_accept/r7/1/1'],
  ['paid', 'stamina', { cost }, 'do_offer_accept/r8/1'],
] as const)(
  'however often it is tapped, one %s refill of %s is bought at a time',
  async (_price, kind, quote, path) => {
    const answer = held({ offer_response: { txn: true }, user: { en: 20 } });
    const buy = () => tap(`#bb_buy_${kind}_inline_card`);
    server.answers[path] = answer;
    await runOut(quote, { lvl: 9 }, kind);
    buy();
    buy();
    await expect.poll(purchases).toEqual([path]);
    await runOut(quote, { lvl: 9 }, kind);
    buy();
    answer.release();
    await server.idle();
    expect(purchases()).toEqual([path]);
    expect(heard.filter((event) => event.startsWith(kind))).toEqual([`${kind}_earned`, `${kind}_purchased`]);
    expect(container().length).toBe(0);
  },
);

test('who closes the card before the price is there buys nothing', async () => {
  const offer = held(OFFERS['do_get_energy_cost/']);
  server.answers['do_get_energy_cost/'] = offer;
  await runOut({ cost });
  tap('#bb_buy_energy_inline_card');
  tap('#inline_card_container .bb_close_inline_card');
  offer.release();
  await server.idle();
  expect(purchases()).toEqual([]);
});

test.each<[string, number, Replies[`do_offer_accept/${string}`], string]>([
  ['too few favor points', 3, { offer_response: { txn: false } }, 'You need 9 more.'],
  ['another reason', 50, { offer_response: { txn: false, msg: 'The well is dry.' } }, 'The well is dry.'],
  ['enough energy', 3, { offer_response: { txn: false, msg: 'Your Energy is too high to accept.' } }, 'is too high'],
  ['no answer', 50, fails(500), 'The answer got lost'],
  ['a spoilt answer', 50, garbled('<html>'), 'The answer got lost'],
])('the player hears of a refill that fails for %s, and can try again', async (_why, offer_num, answer, text) => {
  for (const times of [1, 2]) {
    server.answers['do_offer_accept/r7/1'] = answer;
    await runOut({ cost }, { lvl: 9, offer_num });
    tap('#bb_buy_energy_inline_card');
    await server.idle();
    expect(notice()).toContain(text);
    expect(purchases().length).toBe(times);
  }
  expect(heard).not.toContain('energy_purchased');
});

test('who is refused a free refill needs no favor points', async () => {
  server.answers['do_offer_accept/r7/1/1'] = { offer_response: { txn: false, msg: 'The well is dry.' } };
  await runOut({ free_refill: true }, { lvl: 9, offer_num: 3 });
  tap('#bb_buy_energy_inline_card');
  await server.idle();
  expect(notice()).toContain('The well is dry.');
});

test.each<[string, Partial<PlayerRecord>, string, boolean]>([
  ['that is short', { lvl: 11, en: 5, en_curr: 90 }, '5/20 (more in 1:30)', true],
  ['that will do', { lvl: 11, en: 6, en_curr: 90 }, 'until your Energy is less than 5', false],
  ['of a beginner', { lvl: 10, en: 19, en_curr: 90 }, 'will recharge over time', true],
  ['that is full', { lvl: 1, en: 20, en_curr: 0 }, '20/20 You cannot refill', false],
])('the header tells of energy %s, and leads to a refill where one is sold', async (_what, record, text, isSold) => {
  server.answers['do_get_energy_cost/'] = { oid: 'r7', en_curr: record.en_curr };
  server.answers['do_get_energy_cost_and_boosts/'] = { cost };
  player().set({ en_max: 20, en_cutoff: 5, en_step: 180, ...record });
  tap('#bb_header_energy');
  await server.idle();
  expect(plain($('#panel_contents').text())).toContain(text);
  tap('.bb_energy_panel_buy:not(.disabled)');
  await server.idle();
  expect(container().find('#bb_buy_energy_inline_card').length === 1).toBe(isSold);
  expect($('#panel_contents').length === 0).toBe(isSold);
});

test('stamina leads to fights, to bosses once they are open, and to a refill', async () => {
  const paths = ['load_battle_list/', 'load_bosses_new/coop', 'do_get_stamina_cost_and_boosts/'] as const;
  const buttons = ['.bb_stamina_panel_go_to_battle', '.bb_stamina_panel_go_to_bosses', '.bb_stamina_panel_buy'];
  player().set({ st: 0, st_max: 5, st_cutoff: 1 });
  for (const [index, path] of paths.entries()) {
    server.answers[path] = {};
    tap('#bb_header_stamina');
    await server.idle();
    tap(buttons[index] ?? '');
    await server.idle();
    expect(server.requests.at(-1)?.path).toBe(path);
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
  ['with coins for both', 120, 10, 'Boss Fights!', ['Heal for 40', 'Power Heal for 120']],
  ['with too few for a power heal', 99, 10, 'to Power Heal until you have at least 120', ['Heal for 40']],
  ['with too few', 39, 10, 'to Heal until you have at least 40 Coins', []],
  ['who is well', 120, 26, 'until your Health is less than 25', []],
])('a player %s sees why they can heal or not', async (_who, raw_cash_flow, hp, text, offers) => {
  server.answers['do_get_heal_cost/'] = { ...HEALING, raw_cash_flow };
  player().set({ hp, hp_max: 100, hp_cutoff: 25 });
  tap('#bb_header_heal');
  await server.idle();
  expect(plain($('#panel_contents').text())).toContain(text);
  const open = $('#panel_contents button').not('.disabled, .grey');
  expect(open.map((_, { textContent }) => plain(textContent)).get()).toEqual(offers);
});

test.each([
  ['healed', '', { response: { txn: true }, user: { hp: 100 } }, ['health_earned', 'health_purchased'], ''],
  ['refused', '/1', { response: { txn: false, msg: 'The healer sleeps.' } }, [], 'The healer sleeps.'],
])('who is %s sees it without the panel over it', async (_outcome, kind, answer, events, text) => {
  server.answers['do_get_heal_cost/'] = HEALING;
  server.answers[`do_heal_user/a7${kind}`] = answer;
  player().set({ hp: 10, hp_max: 100, hp_cutoff: 25, hp_code: 'a7' });
  tap('#bb_header_heal');
  await server.idle();
  tap(kind ? '.bb_health_panel_power_heal' : '.bb_health_panel_heal');
  await server.idle();
  expect(heard.filter((event) => event.startsWith('health'))).toEqual(events);
  expect(notice()).toContain(text);
  expect($('#panel_contents').length).toBe(0);
});

test.each<[string, Replies[`use_boost/${string}`], string, number]>([
  ['used', { txn: true }, '', 2],
  ['refused', { txn: false, msg: 'One an hour.' }, 'One an hour.', 0],
  ['refused without a word', { txn: false }, 'Unable to use Stamina Boost', 0],
  ['lost', fails(500), 'The answer got lost', 0],
])('a boost that is %s', async (_how, answer, text, events) => {
  server.answers['use_boost/2/5'] = answer;
  await runOut({ boosts: { stamina: [boost(2)] } }, {}, 'stamina');
  tap('.bb_use_boost');
  await server.idle();
  expect(notice()).toContain(text);
  expect(heard.filter((event) => event.startsWith('stamina')).length).toBe(events);
});
