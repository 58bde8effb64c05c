import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { fails, type GameServer, garbled, held, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile, player } from '../../application';
import type { PlayerRecord } from '../../models/player-record';
import type { InlineCardView } from '../inline-card-view';

/** The two prices differ, so that a mix-up shows. */
const OFFERS = { 'do_get_energy_cost/': { oid: 'r7', cost: 12 }, 'do_get_stamina_cost/': { oid: 'r8', cost: 10 } };

let server: GameServer;
/** Events sent on the channel "app_user". */
let sentEvents: string[];

beforeEach(async () => {
  server = await startGame({ answers: { 'refresh_user/': {}, ...OFFERS } });
  sentEvents = [];
  OrrinMobile.framework.subscribe({ handleEvent: (...[event]) => void sentEvents.push(event) }, 'app_user');
});

const card = () => OrrinMobile.framework.fetchView('inline_card') as InlineCardView;
const container = () => $('#inline_card_container');
const purchases = () => requestedPaths().filter((path) => path.startsWith('do_offer_accept/'));
const notice = () => text('#attribute_response_panel_contents');

type Quote = Replies['do_get_energy_cost_and_boosts/'];
type Key = 'no_energy' | 'no_energy_raid' | 'no_stamina' | 'power_attack_stamina';

async function runOut(quote: Quote, record: Partial<PlayerRecord> = { lvl: 9 }, key: Key = 'no_energy'): Promise<void> {
  player().set(record);
  server.answers['do_get_energy_cost_and_boosts/'] = quote;
  server.answers['do_get_stamina_cost_and_boosts/'] = quote;
  card().render(key);
  await expect.poll(() => container().find('#inline_card_out_of_attribute').length).toBe(1);
}

const cost = { cost: 10 };
const boost = (boost_id: number) => ({ boost_id, from_user_id: 5 });

test.each<[string, Quote, Partial<PlayerRecord>, string[], Key?]>([
  ['a refill', { cost }, { st: 3 }, ['Refill Energy 10 FP']],
  ['a free refill, or a battle', { cost, free_refill: true }, { st: 3 }, ['Refill Energy', 'Battle Chieftains']],
  [
    'challenges if there is no stamina either',
    { cost, show_tips: true, can_do_challenge: true },
    { st: 0 },
    ['Refill Energy 10 FP', 'Do Challenges'],
  ],
  ['the latest boost', { cost, boosts: { energy: [boost(1), boost(2)] } }, { st: 3 }, ['Use Energy Boost 2/5']],
  [
    'no boost if the server sends a record for an empty list',
    { cost, boosts: { energy: {} as never } },
    { st: 3 },
    ['Refill Energy 10 FP'],
  ],
  [
    'no boost while boosts are blocked',
    { cost, boosts: { energy: [boost(1)], energy_blocked: true } },
    { st: 3 },
    ['Refill Energy 10 FP'],
  ],
  [
    'adventures when out of stamina',
    { cost, show_tips: true },
    { en: 3 },
    ['Refill Stamina 10 FP', 'Do Quests'],
    'no_stamina',
  ],
  [
    'a stamina boost',
    { cost, boosts: { energy: [boost(1)], stamina: [boost(2)], energy_blocked: true } },
    {},
    ['Use Stamina Boost 1/5'],
    'no_stamina',
  ],
  [
    'a paid refill in a raid, even as a beginner',
    { cost, free_refill: true },
    { st: 3 },
    ['Refill Energy 10 FP'],
    'no_energy_raid',
  ],
  [
    'another attack type',
    { cost, free_refill: true },
    { en: 3 },
    ['Refill Stamina 10 FP', 'Swap Power Attack'],
    'power_attack_stamina',
  ],
])('the card offers %s', async (_what, quote, record, offers, key) => {
  await runOut(quote, { lvl: 9, ...record }, key);
  expect(texts(container().find('button').not('.grey'))).toEqual(offers);
});

test('the card suggests no other activity during the tutorial', async () => {
  vi.spyOn(player(), 'isInFtue').mockReturnValue(true);
  await runOut({ cost, free_refill: true }, { lvl: 2, st: 3 });
  expect(texts(container().find('button').not('.grey'))).toEqual(['Refill Energy']);
});

test.each([
  ['if there is one', {}, true],
  ['unless a boost is offered instead', { boosts: { energy: [boost(1)] } }, false],
])('the card mentions the free refill %s', async (_when, more, promised) => {
  await runOut({ free_refill: true, ...more });
  expect(text(container()).includes('free until level 10')).toBe(promised);
});

test('favor points are explained once, when refills are no longer free', async () => {
  for (const [lvl, shown] of [
    [9, 0],
    [10, 1],
    [11, 0],
  ]) {
    await runOut({ cost: { cost: 20 } }, { lvl });
    expect(container().find('.refill-tutorial:contains("20 FP")').length).toBe(shown);
  }
});

test.each([
  ['free', 'energy', { free_refill: true }, 'do_offer_accept/r7/1/1'],
  ['paid', 'stamina', { cost, free_refill: '0' as never }, 'do_offer_accept/r8/1'],
] as const)('several taps buy a single %s refill of %s', async (_price, kind, quote, path) => {
  const answer = held({ offer_response: { txn: true }, user: { en: 20 } });
  const buy = () => tap(`#bb_buy_${kind}_inline_card`);
  server.answers[path] = answer;
  await runOut(quote, { lvl: 9 }, `no_${kind}`);
  buy();
  buy();
  await expect.poll(purchases).toEqual([path]);
  await runOut(quote, { lvl: 9 }, `no_${kind}`);
  buy();
  answer.release();
  await server.idle();
  expect(purchases()).toEqual([path]);
  expect(sentEvents.filter((event) => event.startsWith(kind))).toEqual([`${kind}_earned`, `${kind}_purchased`]);
  expect(container().length).toBe(0);
});

test('closing the card before the offer arrives cancels the refill', async () => {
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
  ['another reason', 50, { offer_response: { msg: 'The well is dry.' } }, 'The well is dry.'],
  ['enough energy', 3, { offer_response: { txn: false, msg: 'Your Energy is too high to accept.' } }, 'is too high'],
  ['no answer', 50, fails(500), 'We lost the connection'],
  ['an unreadable answer', 50, garbled('<html>'), 'We lost the connection'],
])(
  'a refill that fails because of %s shows the reason and can be tried again',
  async (_why, offer_num, answer, text) => {
    for (const times of [1, 2]) {
      server.answers['do_offer_accept/r7/1'] = answer;
      await runOut({ cost }, { lvl: 9, offer_num });
      tap('#bb_buy_energy_inline_card');
      await server.idle();
      expect(notice()).toContain(text);
      expect(purchases().length).toBe(times);
    }
    expect(sentEvents).not.toContain('energy_purchased');
  },
);

test.each([
  [{ txn: false, msg: 'The well is dry.' }, 'The well is dry.'],
  [{}, "You can't do that right now."],
])('nothing is bought if the server makes no offer: %j', async (offer, words) => {
  await runOut({ cost });
  server.answers['do_get_energy_cost/'] = offer as never;
  await tap('#bb_buy_energy_inline_card');
  expect([notice(), purchases()]).toEqual([expect.stringContaining(words), []]);
});

test("a refused free refill doesn't ask for favor points", async () => {
  server.answers['do_offer_accept/r7/1/1'] = { offer_response: { txn: false, msg: 'The well is dry.' } };
  await runOut({ free_refill: true }, { lvl: 9, offer_num: 3 });
  tap('#bb_buy_energy_inline_card');
  await server.idle();
  expect(notice()).toContain('The well is dry.');
});

test.each<[string, Replies[`use_boost/${string}`], string, number]>([
  ['used', { txn: true }, '', 2],
  ["used, with only the player's record in the answer", { user: { st: 5 } }, '', 2],
  ['refused', { txn: false, msg: 'One an hour.' }, 'One an hour.', 0],
  ['refused without a reason', { txn: false }, 'Unable to use Stamina Boost', 0],
  ['lost', fails(500), 'We lost the connection', 0],
])('a boost that is %s tells the player and the game', async (_how, answer, text, events) => {
  server.answers['use_boost/2/5'] = answer;
  await runOut({ boosts: { stamina: [boost(2)] } }, {}, 'no_stamina');
  tap('.bb_use_boost');
  await server.idle();
  expect(notice()).toContain(text);
  expect(sentEvents.filter((event) => event.startsWith('stamina')).length).toBe(events);
});

test('the swap button closes the card and changes the attack type', async () => {
  const chosen = vi.fn();
  const { framework } = OrrinMobile;
  framework.listenFor('swap_attack_type', framework.newCallback({ fn: chosen, scope: card(), args: [] }));
  await runOut({ cost }, {}, 'power_attack_stamina');
  tap('#bb_change_attack_type_card');
  expect([container().length, chosen.mock.calls.length]).toEqual([0, 1]);
});

test('the card for too little health heals the player and closes', async () => {
  server.answers['do_get_heal_cost/'] = { formatted_cost: '1,040' } as never;
  server.answers['do_heal_user/a7'] = { response: { txn: true }, user: { hp: 100 } };
  player().set({ hp_code: 'a7' });
  card().render('no_health');
  await server.idle();
  expect(text(container().find('.amber'))).toBe('Heal for 1,040');
  tap('#bb_buy_health_inline_card');
  await server.idle();
  expect(container().length).toBe(0);
});

test('the card for missing keys opens their shop', () => {
  const opened: string[] = [];
  OrrinMobile.framework.subscribe({ handleEvent: (...[event]) => void opened.push(event) }, 'minigame');
  card().render('no_keys', { bottom: 52 });
  tap('#bb_buy_keys_inline_card');
  expect([opened, container().css('bottom')]).toEqual([['render_shop'], '52px']);
});
