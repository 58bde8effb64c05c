import $ from 'jquery';
import { expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths, timesOut } from '../../../testing/server';
import { OrrinMobile, player, Router } from '../../application';
import { shop } from '../../application/navigation/screens';
import { drawRows } from '../../shell';
import type { InventoryStats, ShopItem } from './answers';
import { createWareModel, type OfferKind } from './ware';

const gold = (price_num: number) => ({ price: `${price_num}`, price_num, icon: 'cash', name_short: 'Gold' });
const points = (price_num: number) => ({ price_num, icon: 'credit', name_short: 'FP' });
const AXE: ShopItem = {
  id: 'axe',
  name: 'Bearded <b>Axe</b>',
  type: 'weapon',
  src: '/axe.png',
  att: '4 Attack',
  def: 0,
  own: '0',
  upkeep: '0',
  sell: true,
  cost: gold(200),
};
const COUSIN: ShopItem = { ...AXE, id: 'cousin', name: 'Cousin', type: 'soldier', own: 2, cost: gold(500) };
const STATS: InventoryStats = { user_item_count: '2', max_items: 100, user_armed_count: 0, slot_count: 4 };

let server: GameServer;

async function open(items: ShopItem[] = [AXE, COUSIN], answers?: Replies): Promise<void> {
  const user = { u_id: 1001, char_sel: false, offer_num: 20 } as const;
  server = await startGame({ answers: { 'load_user/': { user }, 'load_inventory_new/': {}, ...answers } });
  Router.redirect({ inventory: { items }, stats: STATS });
  server.requests.length = 0;
}
/** Draws the row of an item in a list of offers. */
async function offer(item: Partial<ShopItem>, kind: OfferKind, answers?: Replies): Promise<void> {
  await open([], answers);
  drawRows(shop(), '#offer_items', 'InventoryItemView', [{ model: createWareModel({ ...AXE, ...item }), kind }]);
}
const choose = (id: string, number: number) => $(`#buy_qty_${id}`).val(`${number}`).trigger('change');
const row = (id: string) =>
  text(`#inventory_list_entry_${id}`).replace('1510 2550100 ', '').replace('15102550100 ', '');
const NOTICE = '#attribute_response_panel_contents';
const RESULT = '#item_purchase_response_results';

test('buying 25 items updates the row and the totals, also after filtering', async () => {
  const stats = { ...STATS, user_item_count: '1,000', max_items: '1,000' };
  await open(undefined, {
    'do_item_buy_new/axe/25': { response: { txn: true, msg: 'Yours.', own: 25, cost: 5000 }, stats },
  });
  expect(row('axe')).toBe('Bearded <b>Axe</b> 4 0 Upkeep: 0 Sell 200');
  choose('axe', 25);
  expect(row('axe')).toContain('5,000');
  tap('#inventory_list_entry_axe .item-action');
  await tap('#inventory_list_entry_axe .item-action');
  expect(requestedPaths()).toEqual(['do_item_buy_new/axe/25']);
  expect(text(RESULT)).toBe('Yours. -5,000');
  expect(row('axe')).toContain('x25');
  expect($('#buy_qty_axe').val()).toBe('25');
  expect(text('#bb_inventory_callout .text-amber')).toBe('1,000 / 1,000');

  const filter = OrrinMobile.framework.fetchView('filter_view');
  if (filter) filter.setActiveByKey('soldier');
  expect([row('axe'), row('cousin')]).toEqual(['', expect.stringContaining('Cousin')]);
  if (filter) filter.setActiveByKey('weapon');
  expect(row('axe')).toContain('x25');
});

test.each<[string, Partial<ShopItem>, number]>([
  ['can only be sold', { cost: undefined }, 1],
  ['can only be bought', { sell: undefined }, 1],
  ['can be neither bought nor sold', { cost: undefined, sell: undefined }, 0],
])('an item that %s has a choice of quantities only if it needs one', async (_what, item, choices) => {
  await open([{ ...AXE, ...item }]);
  expect($('#offer_items select')).toHaveLength(choices);
});

test('players can only sell items that they own', async () => {
  await open(undefined, { 'do_item_remove/cousin/1': { response: { txn: true, own: '0' } } });
  for (const id of ['axe', 'cousin', 'cousin']) {
    $(`#inventory_list_entry_${id} .item-remove:not(.disabled)`).trigger('click');
    await server.idle();
  }
  expect(requestedPaths()).toEqual(['do_item_remove/cousin/1']);
});

const NO_POINTS = 'You need more Favor Points.';

test.each<[string, Replies['do_item_buy_new/axe/1'], string, string]>([
  ['too few favor points', { response: { msg: NO_POINTS } }, NOTICE, 'You need 25 more.'],
  ['too little gold', { response: { txn: false, diff: 80 } }, NOTICE, 'NOT ENOUGH GOLD! You need 80 more.'],
  ['any other reason', { response: { txn: 0, msg: 'Closed.' } }, `${RESULT}.ember`, 'Closed.'],
  ['half an answer', {}, `${RESULT}.ember`, "You can't do that right now."],
  ['a reason beside an empty result', { response: null, msg: 'Closed.' } as object, `${RESULT}.ember`, 'Closed.'],
  ['no answer', fails(500), NOTICE, 'We lost the connection'],
])('a purchase that fails because of %s says so and changes nothing', async (_reason, answer, place, words) => {
  await open([{ ...AXE, cost: points(45) }], {
    'do_item_buy_new/axe/1': answer,
    'refresh_user/': {},
  });
  const before = row('axe');
  await tap('.item-action');
  expect($(place)).toHaveLength(1);
  expect(text(place)).toContain(words);
  expect(row('axe')).toBe(before);
});

test('a purchase updates the list even if it was drawn again in the meantime', async () => {
  const slow = held({ response: { txn: true, own: 1, cost: 200 } });
  await open(undefined, { 'do_item_buy_new/axe/1': slow });
  tap('#inventory_list_entry_axe .item-action');
  Router.redirect({ inventory: { items: [AXE, COUSIN] }, stats: STATS });
  slow.release();
  await server.idle();
  expect(row('axe')).toContain('x1');
});

test('the list is refreshed after a lost answer', async () => {
  const inventory = { items: [{ ...AXE, own: 1 }] };
  const stats = { ...STATS, user_item_count: 3 };
  const answers = {
    'do_item_buy_new/axe/1': timesOut,
    'refresh_user/': {},
    'load_inventory_new/': { inventory, stats },
  };
  await open(undefined, answers);
  await tap('.item-action');
  expect(text(NOTICE)).toContain('We lost the connection');
  // The new list has no "cousin": the player owns none.
  expect([row('axe'), row('cousin')]).toEqual([expect.stringMatching(/^x1/), expect.stringMatching(/^Cousin/)]);
  expect(text('#bb_inventory_callout')).toContain('3 / 100');
});

test.each([
  { txn: true, msg: 'Yours.', own: 1 },
  { txn: false, msg: 'Closed.' },
])('players who have left the page see the result in a toast: %j', async (response) => {
  const answer = held({ response });
  await open(undefined, { 'do_item_buy_new/axe/1': answer, 'load_offers_new/': { offers: {} } });
  tap('.item-action');
  shop().showOffers();
  await vi.waitFor(() => expect(OrrinMobile.getCurrentContext()).toBe('shop_view'));
  answer.release();
  await server.idle();
  expect([text('.toast'), $(`${RESULT}, ${NOTICE}`).length]).toEqual([expect.stringContaining(response.msg), 0]);
});

test("the server's refusal is shown if the player seems to have enough favor points", async () => {
  await open([{ ...AXE, cost: points(5) }], { 'do_item_buy_new/axe/1': { response: { txn: false, msg: NO_POINTS } } });
  await tap('.item-action');
  expect(text(NOTICE)).toContain(NO_POINTS);
});

test.each<[string, Partial<ShopItem>, OfferKind, string]>([
  ['with a limited quantity', { rem: 3, cost: points(45) }, 'qty', 'Only 3 left! 45 FP'],
  ['that is sold out', { rem: false }, 'qty', 'Sold Out!'],
  ['that ends soon ignores its stock', { rem: '0' }, 'time', '200'],
  ['without a currency', { cost: { price_num: 45 } }, 'sale', '45 FP'],
  ['at a discount', { save: 30, own: 1 }, 'sale', 'x1 -30% Bearded'],
  ['with a tag', { lt_type: 'singleton', disc_tag: 'Last one' }, 'time', 'Last one'],
  ['that needs a higher level', { locked: true, level: 9 }, 'sale', 'Unlocks at level 9'],
  ['that has expired', { e_ts: 0 }, 'time', 'Expired!'],
  ['that ends within an hour', { e_ts: '3595' }, 'time', '59:'],
])('the row of an offer %s', async (_what, item, kind, shown) => {
  await offer(item, kind);
  expect(row('axe')).toContain(shown);
  expect($('#offer_items select')).toHaveLength(0);
});

test.each([
  [{ price: '$500' }, '5,000'],
  [{ price: '1.2M', icon: 'credit', name_short: 'FP' }, '12.00m FP'],
  [{ price: '1.2T' }, '12.00t'],
])('ten items cost ten times %j', async (cost, sum) => {
  await open([{ ...AXE, cost }]);
  choose('axe', 10);
  expect(text('.item-action')).toBe(sum);
});

test('items that cost loyalty points cannot be sold', async () => {
  await open([{ ...AXE, own: 2, is_loyalty: true, cost: 7 }]);
  expect([text('.item-action'), $('.item-remove').length]).toEqual(['7 LP', 0]);
});

test('an item that is listed twice shows its new count in both rows', async () => {
  await open([AXE, { ...AXE, sale_type: 'sale' }], { 'do_item_buy_new/axe/1': { response: { txn: true, own: 3 } } });
  await tap('.item-action');
  expect(texts('.item-own-count-axe')).toEqual(['x3', 'x3']);
});

test('an offer is sold out after its last item was bought', async () => {
  await offer({ rem: 1 }, 'qty', { 'do_item_buy_new/axe/1': { response: { txn: true, own: 1, rem: 0 } } });
  await tap('.item-action');
  expect(row('axe')).toContain('Sold Out!');
  expect($('.item-action')).toHaveLength(0);
});

test('an offer expires while the player looks at it', async () => {
  await offer({ e_ts: 2 }, 'time');
  await vi.waitFor(() => expect(row('axe')).toContain('Expired!'));
});

const CARD = '#generic_modal_container';
const INFO = {
  item_stats: { ...AXE, att: 4, def: 0, att_diff: 4, def_diff: '2', def_diff_neg: true },
  player_stats: { pers_att: 5, pers_def: 5, type_strength: [], total_att: 9, total_def: 8 },
};
async function openCard(number: number, answers: Replies): Promise<void> {
  await open(undefined, { 'get_inventory_item_info/axe': INFO, ...answers });
  choose('axe', number);
  await tap('#inventory_list_entry_axe .item-info');
}

test("an item's card shows its strength and buys the quantity that was chosen in the list", async () => {
  await openCard(5, {
    'do_item_buy_new/axe/5': { response: { txn: true, own: 5 }, stats: { ...STATS, user_item_count: 7 } },
  });
  expect(text(`${CARD} .strengths`)).toBe('Personal 5 5 Total 9 +4 8 -2');
  expect(text(`${CARD} footer`)).toBe('1,000 for 5Arm Item');
  expect($('#inventory_item_info_go_to_arming').hasClass('disabled')).toBe(true);
  await tap('#inventory_item_info_buy_item');
  expect(text(`${CARD} .slot`)).toBe('x5 +5');
  expect($('#inventory_item_info_go_to_arming').hasClass('disabled')).toBe(false);
  expect(row('axe')).toContain('x5');
  expect(text('#bb_inventory_callout')).toContain('7 / 100');
  expect($(RESULT)).toHaveLength(0);
});

const BOOTS = { type: 'Boots', att: 2, def: 3 };

test.each([
  ['a list', [BOOTS]],
  ['a list with gaps', { 2: BOOTS }],
  ['a single record', BOOTS],
])('the card shows the strength of each type, which the server sends as %s', async (_, type_strength) => {
  const player_stats = { ...INFO.player_stats, type_strength };
  await openCard(1, { 'get_inventory_item_info/axe': { ...INFO, player_stats } as object });
  expect(text(`${CARD} .strengths`)).toContain('Boots 2 3');
});

test.each([
  ['too little gold', { diff: 300 }, 'You need: 300', 0],
  ['too little income', { error_code: '2' }, 'You need: more income!', 0],
  ['too few favor points', { msg: NO_POINTS }, 'You need: 180', 0],
  ['another reason', { txn: undefined, msg: 'Closed.' }, '', 1],
])('the card explains a purchase that failed because of %s', async (_reason, refusal, obstacle, buttons) => {
  await openCard(1, { 'do_item_buy_new/axe/1': { response: { txn: false, ...refusal } } });
  await tap('#inventory_item_info_buy_item');
  expect(text(`${CARD} .sunk`)).toBe(obstacle);
  expect($('#inventory_item_info_buy_item')).toHaveLength(buttons);
  expect(text(NOTICE)).toContain(buttons ? 'Closed.' : '');
});

test('the card can still buy after its list was drawn again', async () => {
  await openCard(1, { 'do_item_buy_new/axe/1': { response: { txn: true, own: 1 } } });
  Router.redirect({ inventory: { items: [AXE] }, stats: STATS });
  await tap('#inventory_item_info_buy_item');
  expect([text(`${CARD} .slot`), row('axe')]).toEqual(['x1 +1', expect.stringContaining('x1')]);
});

test.each([0, '0', '', null])('an item outside of the offers does not expire with an end time of %j', async (e_ts) => {
  await open([{ ...AXE, e_ts } as ShopItem], {
    'get_inventory_item_info/axe': { ...INFO, item_stats: { ...INFO.item_stats, e_ts } } as object,
  });
  expect(row('axe')).toMatch(/200$/);
  await tap('.item-info');
  expect(text(`${CARD} footer`)).toContain('200');
});

test('the card stops selling when the offer expires', async () => {
  await openCard(1, { 'get_inventory_item_info/axe': { ...INFO, item_stats: { ...INFO.item_stats, e_ts: 1 } } });
  await vi.waitFor(() => expect(text(`${CARD} .sunk`)).toBe('Expired!'));
  expect($('#inventory_item_info_buy_item')).toHaveLength(0);
});

test('the card is refreshed after a lost answer', async () => {
  const inventory = { items: [{ ...AXE, own: 1 }] };
  await openCard(1, {
    'do_item_buy_new/axe/1': timesOut,
    'refresh_user/': {},
    'load_inventory_new/': { inventory },
  });
  await tap('#inventory_item_info_buy_item');
  expect(text(`${CARD} .slot`)).toBe('x1');
  expect($('#inventory_item_info_go_to_arming').hasClass('disabled')).toBe(false);
});

test('a beginner sees the card of the first weapon, and can close it after a refusal', async () => {
  const user = { u_id: 1001, char_sel: false, ftue_key: 'inventory_go_to_arm' } as const;
  server = await startGame({
    answers: {
      'load_user/': { user },
      'load_inventory_new/1': { inventory: { items: [COUSIN, AXE, { ...AXE, id: 'bow' }] } },
      'load_inventory_new/': {},
      'get_inventory_item_info/axe': INFO,
      'do_item_buy_new/axe/1': { response: { txn: false, diff: 5 } },
    },
  });
  expect($('#offer_items .ftue-yellow-glow-highlight').attr('id')).toBe('inventory_list_entry_axe');
  expect(text(`${CARD} h2`)).toBe('Item Strength');
  expect($(`${CARD} .alert-close`)).toHaveLength(0);
  await tap('#inventory_item_info_buy_item');
  expect($(`${CARD} .alert-close`)).toHaveLength(1);
});

test('a beginner who already owns the weapon is led to equip it instead of buying another', async () => {
  const user = { u_id: 1001, char_sel: false, ftue_key: 'inventory_go_to_arm' } as const;
  const item_stats = { ...INFO.item_stats, own: 1 };
  await startGame({
    answers: {
      'load_user/': { user },
      'load_inventory_new/1': { inventory: { items: [AXE] } },
      'get_inventory_item_info/axe': { ...INFO, item_stats },
    },
  });
  expect($(`${CARD} .ftue-yellow-glow-highlight`).attr('id')).toBe('inventory_item_info_go_to_arming');
});

test.each([
  ['#bb_inv_upgrade', 'do_inventory_upgrade/axe'],
  ['#bb_quick_upgrade_inv', 'do_inventory_quick_upgrade/axe'],
] as const)('the button %s upgrades an item and refreshes the list', async (button, path) => {
  const level = (n: number) => ({ src: '/axe.png', level: n, atk: 4 * n, def: 0 });
  await open();
  server.answers[path] = { response: { txn: true, msg: 'Sharper.' } };
  server.answers['load_inventory_new/'] = { inventory: { items: [{ ...AXE, att: 8 }] } };
  const cost = { kit_qty: 3, kits_required: 1, cash_cost: 12_345_678, fp_cost: 5, duration: 60 };
  shop().renderInventoryUpgradeModal({
    ...cost,
    inv_id: 'axe',
    type: 'weapon',
    name: 'Axe',
    current: level(1),
    next: level(2),
  });
  expect(text(`${CARD} .facts`)).toBe('1:00Build time 12.35mCoins 3 / 1Weapon parts');
  await tap(button);
  expect(text(RESULT)).toBe('Sharper.');
  expect(row('axe')).toContain('8');
});

test.each([
  [{ txn: true, msg: 'Full&nbsp;again!' }, `${RESULT}.moss`, 'Full again!', 1],
  [{ msg: 'Full&nbsp;already.' }, `${RESULT}.ember`, 'Full already.', 0],
  [{ msg: 'You need&nbsp;more Favor Points.' }, NOTICE, 'You need 10 more. Continue', 0],
])('buying a refill shows the result: %j', async (offer_response, place, words, icons) => {
  await open([], { 'do_offer_accept/7/1': { offer_response: { ...offer_response, offer_id: '6' } as never } });
  player().set({ offer_num: 0 });
  const shop = OrrinMobile.framework.fetchView('shop_view');
  const vital = {
    target: 'do_offer_accept/7/1',
    type: 'stamina',
    name: 'Stamina',
    desc: 'Get 9 now',
    cost: 10,
  } as const;
  if (shop) drawRows(shop, '#offer_items', 'VitalItemView', [{ vital }]);
  expect(text('#offer_items')).toBe('Stamina Get 9 now 10 FP');
  await tap('.vital-action');
  expect([text(place), $(`${RESULT} .icon-stamina`).length]).toEqual([expect.stringContaining(words), icons]);
});
