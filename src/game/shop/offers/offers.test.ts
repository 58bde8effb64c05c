import $ from 'jquery';
import { expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { type GameServer, type Replies, timesOut } from '../../../testing/server';
import { shop } from '../../application/navigation/screens';
import type { OfferedItem, OffersAnswer } from './answers';

const item = (id: string, more: Partial<OfferedItem>): OfferedItem => ({
  id,
  name: id,
  type: 'weapon',
  src: '/thing.png',
  own: '0',
  cost: { price_num: 5, icon: 'credit', name_short: 'FP' },
  ...more,
});
const ITEMS = [
  item('reduced', { save: 20 }),
  item('last', { rem: 2 }),
  item('soon', { exp: 'Ends soon', save: '0', rem: 3, e_ts: 65 }),
  item('sooner', { exp: 'Ends soon', e_ts: '5' }),
  item('later', { exp: 'Ends later', save: 0, e_ts: 600 }),
  item('gone', { rem: false }),
];
const VITALS = [{ target: 'do_offer_accept/7/1', type: 'energy', name: 'Energy', cost: 10 }] as const;
const OFFERS = { items: ITEMS, vitals: [...VITALS], discount_range: { low: 10, high: '30' } };

async function open(answer: unknown, more?: Replies): Promise<GameServer> {
  const user = { u_id: 1001, lvl: 10, char_sel: false, offer_num: 1348 } as const;
  return startGame({ answers: { 'load_user/': { user }, 'load_offers_new/': answer as OffersAnswer, ...more } });
}
const idsOf = (selector: string) => [...document.querySelectorAll(selector)].map(({ id }) => id);
const sections = () => idsOf('#shop_content > details');
const itemsIn = (list: string) => idsOf(`#${list} > li > div`).map((id) => id.replace('inventory_list_entry_', ''));

test("each offer is in its section, in the server's order", async () => {
  const server = await open({ offers: OFFERS });
  shop().showOffers();
  await server.idle();
  expect(['limited_time_container', 'limited_qty_container', 'sale_item_container'].map(itemsIn)).toEqual([
    ['soon', 'later'],
    ['last', 'gone'],
    ['reduced', 'sooner'],
  ]);
  expect(text('#remaining_offer_items > summary')).toBe('Sale items(10 - 30% off)');
  expect(text('#inventory_list_entry_soon')).toContain('1:05');
  expect(text('#inventory_list_entry_gone')).toContain('Sold Out!');
  expect(text('#offer_items')).toBe('Energy 10 FP');
});

test('new offers replace expired ones, and empty sections disappear', async () => {
  const timed = (id: string) => item(id, { exp: 'Ends soon', save: 0, e_ts: 1 });
  const server = await open({ offers: { items: [timed('soon'), item('last', { rem: 2 })] } });
  shop().showOffers();
  await server.idle();
  server.answers['load_offers_new/'] = { offers: { items: [timed('next')] } };
  await vi.waitFor(() => expect(itemsIn('limited_time_container')).toEqual(['next']));
  server.answers['load_offers_new/'] = { offers: { items: [] } };
  await vi.waitFor(() => expect(sections()).toEqual(['vitals_header_container', 'limited_qty_offer_items']));
  expect(itemsIn('limited_qty_container')).toEqual(['last']);
});

test('the section that the player came for is at the top', async () => {
  const server = await open({ offers: OFFERS });
  shop().showLimitedQtyOffers();
  await server.idle();
  expect(sections()[0]).toBe('limited_qty_offer_items');
  shop().showOffers();
  await server.idle();
  expect(sections()[0]).toBe('limited_time_offer_items');
});

test.each([
  ['brings the new balance', {}, { offer_num: 1343 }],
  ['brings only the price', { purchase_type: 'offer' as const, cost: 5 }, undefined],
])('a purchase updates the item and the balance if the answer %s', async (_how, paid, user) => {
  const bought = { response: { txn: true, own: 1, rem: false as const, ...paid }, user };
  const server = await open({ offers: OFFERS }, { 'do_item_buy_new/last/1': bought });
  shop().showOffers();
  await server.idle();
  expect(text('.purse')).toBe('You have1,348 FP');
  await tap('#inventory_list_entry_last .item-action');
  await vi.waitFor(() => expect(text('#fp_header_num')).toBe('1,343'));
  expect(text('#inventory_list_entry_last')).toMatch(/x1 .*Sold Out!/);
});

test.each([
  ['a lost answer', timesOut],
  ['a refusal', { response: { txn: false, msg: 'Somebody has bought it: you, on the other phone.' } }],
])('the page is refreshed after %s', async (_what, answer) => {
  const bundle = (owns_item: boolean) => ({
    name: 'Faces',
    type: 0,
    time_left: 60,
    reward_data: [{ rb_id: 1, cost: 25, owns_item }],
  });
  const server = await open(
    { offers: OFFERS, reward_bundle_sale: bundle(false) },
    { 'do_item_buy_new/last/1': answer, 'refresh_user/': {} },
  );
  shop().showOffers();
  await server.idle();
  const items = [item('last', { rem: false, own: 1 })];
  const vitals = [{ ...VITALS[0], cost: 15 }];
  server.answers['load_offers_new/'] = { offers: { items, vitals }, reward_bundle_sale: bundle(true) };
  await tap('#inventory_list_entry_last .item-action');
  expect(text('#inventory_list_entry_last')).toMatch(/x1 .*Sold Out!/);
  expect(text('.bundle')).toBe('Owned');
  expect(text('#offer_items')).toBe('Energy 15 FP');
  expect(itemsIn('sale_item_container')).toEqual(['reduced', 'sooner']);
});

test.each([
  [{}, []],
  [{ offers: {} }, ['vitals_header_container']],
  [{ offers: { items: null, vitals: '', generals: {} } }, ['vitals_header_container']],
  [{ offers: {}, battle_pass: [], piggy_bank: {}, reward_bundle_sale: [] }, ['vitals_header_container']],
])('the page shows the balance and the tabs if the server answers %j', async (answer, shown) => {
  const server = await open(answer);
  shop().showOffers();
  await server.idle();
  expect([text('#fp_header_num'), sections(), $('.tabs > a').length]).toEqual(['1,348', shown, 4]);
  expect($('.show-piggybank, #shop_content > .contents > *')).toHaveLength(0);
});
