import $ from 'jquery';
import { expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { inlineCard, shop } from '../../application/navigation/screens';
import type { CrateList, CrateResult } from './answers';

const OLD = { crate_id: 7, crate_name: 'Novice <b>Crate</b>', open_date: 'May 1', items: [] };
const LIST: CrateList = { '1_cost': 5, '3_cost': '25', '6_cost': 60, crate_history: { a: OLD } };
const NEXT = { crate_1_id: 3, crate_1_cost: 25, crate_1_qty: 1, crate_2_id: 6, crate_2_cost: 60, crate_2_qty: 3 };
const item = (name: string, rarity: string) => ({ name, rarity, src: '/x.png', type: 'weapon', att: 0, def: 2 });
const WON: CrateResult = {
  txn_result: true,
  crate_month: 'May',
  crate_name: 'Master',
  payout: [{ ...item('Rune', 'Legendary'), class: 'orange' }, item('<i>Ring</i>', 'Rare'), item('Rope', 'hide')],
  ...NEXT,
};

let server: GameServer;

async function open(answers: Replies, list = LIST): Promise<void> {
  const user = { u_id: 1001, char_sel: false, offer_num: 40, gen_friend: 1, gen_max_friend: 1 } as const;
  server = await startGame({ answers: { 'load_user/': { user }, 'get_crate_list/': list, ...answers } });
  shop().showCrateShop();
  await server.idle();
  server.requests.length = 0;
}
const CARD = '#generic_modal_container';
const HISTORY = '#item_crate_history_content';
const NOTICE = '#attribute_response_panel_contents';

test('the contents of a new crate are shown with the rarest in the middle, and join the history', async () => {
  const crate_history = { b: { ...OLD, crate_id: 8, crate_name: 'Master Crate' }, a: OLD };
  await open({ 'buy_crate/6': { response: { ...WON, crate_history } }, 'buy_crate/3': { ...WON, payout: [] } });
  tap('.buy-crate[data-offer="6"]');
  await tap('.buy-crate[data-offer="6"]');
  expect(requestedPaths()).toEqual(['buy_crate/6']);
  expect(text(`${CARD} p`)).toContain('May Master Crate');
  const prizes = $(`${CARD} .prize`).get();
  expect(prizes.map((prize) => text(`.prize:eq(${prizes.indexOf(prize)}) h3`))).toEqual([
    '<i>Ring</i>',
    'Rune',
    'Rope',
  ]);
  expect($('.prize.best.legendary').index()).toBe(1);
  expect(text('.prize:last p')).toContain('hide');
  expect($(`${HISTORY} .open-crate-history`)).toHaveLength(2);
  await tap(`${CARD} .buy-crate`);
  expect(requestedPaths()).toEqual(['buy_crate/6', 'buy_crate/3']);
});

test.each<[string, Replies['buy_crate/6'], string]>([
  ['too few favor points', { txn_result: false, msg: 'No.' }, 'NOT ENOUGH FP! You need 20 more.'],
  ['half an answer', {}, 'You need 20 more.'],
  ['a lost answer', fails(500), 'We lost the connection'],
])('%s leaves the crate closed and the history unchanged', async (_reason, answer, words) => {
  await open({ 'buy_crate/6': answer, 'refresh_user/': {} });
  await tap('.buy-crate[data-offer="6"]');
  expect(text(NOTICE)).toContain(words);
  expect($(CARD)).toHaveLength(0);
  expect(text(HISTORY)).toContain('Novice <b>Crate</b>');
});

test('an empty history says so, even if the server sends none', async () => {
  await open({}, { '1_cost': 5 });
  expect(text(HISTORY)).toBe('You have no recent Item Crate purchases');
});

test('the card of a refused crate closes and shows the reason', async () => {
  await open({});
  inlineCard().render('crate_purchase_response', { txn_result: 'false', msg: 'Your chest is full.' });
  expect([$('#inline_card_container').length, text(NOTICE)]).toEqual([0, expect.stringContaining('chest is full')]);
});

test('players who have left the page see the contents of their crate in a toast', async () => {
  const answer = held(WON);
  await open({ 'buy_crate/3': answer, 'load_offers_new/': { offers: {} } });
  tap('.buy-crate[data-offer="3"]');
  shop().showOffers();
  await vi.waitFor(() => expect(OrrinMobile.getCurrentContext()).toBe('shop_view'));
  answer.release();
  await server.idle();
  expect([text('.toast'), $(CARD).length]).toEqual([expect.stringContaining('Rune, Ring, Rope'), 0]);
});

test('the card with the possible contents also sells the crate', async () => {
  const tiers = [{ class: 'epic', title: 'Epic', items: [{ ...item('Drum', ''), owned: true, own_qty: 2 }] }];
  const info = { crate_title: 'Master', tiers, ...NEXT };
  await open({ 'get_crate_items/3/6': info, 'get_crate_items/1/1': { crate_title: '' }, 'buy_crate/6': WON });
  await tap('.open-crate[data-crate="1"]');
  expect([text(NOTICE), $(CARD).length]).toEqual([expect.stringContaining("can't do that"), 0]);
  await tap('.open-crate[data-crate="6"]');
  expect(text(`${CARD} .arm`)).toBe('Drum 0 2 You own 2');
  await tap(`${CARD} .buy-crate[data-offer="6"]`);
  expect(text(`${CARD} h2`)).toBe('Congratulations!');
});

test('the history shows the contents of each crate', async () => {
  await open(
    {},
    {
      ...LIST,
      crate_history: {
        a: { ...OLD, items: [{ ...item('Rope', ''), img: '<img src="/r.png">', title: 'Epic', sub_title: 'Weapon' }] },
      },
    },
  );
  await tap('.open-crate-history');
  expect(text(`${CARD} .row`)).toBe('Rope 0 2 Epic · Weapon Arm Item');
});

test('a reward from a link is shown over the page', async () => {
  await open({}, { ...LIST, rewards: { response: { msg: 'For you' } } });
  expect([$('.crate').length, $(CARD).length]).toEqual([3, 1]);
});
