import $ from 'jquery';
import { beforeEach, expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { fails, type GameServer, garbled, held, type Replies } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import type { User } from '../../models';
import type { PlayerRecord } from '../../models/player-record';
import type { InlineCardView } from '../inline-card-view';

let server: GameServer;
/** The events of the channel "app_user". */
let heard: string[];

beforeEach(async () => {
  server = await startGame({ answers: { 'refresh_user/': {}, 'do_get_energy_cost/': { oid: 'r7' } } });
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

async function runOut(quote: Quote, record: Partial<PlayerRecord> = { lvl: 9 }): Promise<void> {
  player().set(record);
  server.answers['do_get_energy_cost_and_boosts/'] = quote;
  (OrrinMobile.framework.fetchView('inline_card') as InlineCardView).render('no_energy');
  await expect.poll(() => container().find('#inline_card_out_of_attribute').length).toBe(1);
}

const cost = { cost: 10 };
const boost = (boost_id: number) => ({ boost_id, from_user_id: 5 });

test.each<[string, Quote, object, string[]]>([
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
])('who runs out of energy is offered %s', async (_what, quote, record, offers) => {
  await runOut(quote, { lvl: 9, ...record });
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
  ['free', { free_refill: true }, 'do_offer_accept/r7/1/1'],
  ['paid', { cost }, 'do_offer_accept/r7/1'],
] as const)('however often it is tapped, one %s refill is bought at a time', async (_kind, quote, path) => {
  const answer = held({ offer_response: { txn: true }, user: { en: 20 } });
  server.answers[path] = answer;
  await runOut(quote);
  tap('#bb_buy_energy_inline_card');
  tap('#bb_buy_energy_inline_card');
  await expect.poll(purchases).toEqual([path]);
  await runOut(quote);
  tap('#bb_buy_energy_inline_card');
  answer.release();
  await server.idle();
  expect(purchases()).toEqual([path]);
  expect(heard.filter((event) => event.startsWith('energy'))).toEqual(['energy_earned', 'energy_purchased']);
  expect(container().length).toBe(0);
});

test.each<[string, number, Replies[`do_offer_accept/${string}`], string]>([
  ['too few favor points', 3, { offer_response: { txn: false } }, 'You need 7 more.'],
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

test('a boost is used for the one who sent it', async () => {
  server.answers['use_boost/2/5'] = fails(500);
  await runOut({ boosts: { energy: [boost(2)] } });
  tap('.bb_use_boost');
  await server.idle();
  expect($('.toast').text()).toContain('Unable to use Energy Boost');
});
