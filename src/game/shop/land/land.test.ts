import $ from 'jquery';
import { afterEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { fails, type GameServer, type Replies } from '../../../testing/server';
import { OrrinMobile, player, Router } from '../../application';
import type { CashFlow, LandUnit, UpgradeCost } from './answers';

const FARM: LandUnit = {
  id: 'farm',
  name: 'Goat <b>Farm</b>',
  src: '/1.png',
  own: '2',
  cost: '1,500',
  inc: 30,
  up: true,
};
const TOWER: LandUnit = { ...FARM, id: 'tower', name: 'Tower', own: '0', up: false, locked: true, level: 9 };
const FLOW: CashFlow = { total_income: 4800, upkeep: 600, adjusted_income: 4200 };
const at = (level: number) => ({ src: `/${level}.png`, level, income: level * 15 + 15 });
const COST: UpgradeCost = {
  land_id: 'farm',
  name: 'Goat Farm',
  current: at(1),
  next: at(2),
  kit_qty: '0',
  kits_required: '1',
  cash_cost: 3000,
  fp_cost: 25,
  duration: 600,
};

let server: GameServer;
afterEach(() => void vi.useRealTimers());

async function open(answers: Replies = {}): Promise<void> {
  const user = { u_id: 1001, char_sel: false, offer_num: 20 } as const;
  server = await startGame({ answers: { 'load_user/': { user }, ...answers } });
  Router.redirect({ land: { units: [FARM, TOWER] }, cashflow: FLOW });
  server.requests.length = 0;
}
const row = (id: string) => text(`#land_list_entry_${id}`).replace(/1\s?5\s?10 /, '');
const NOTICE = '#attribute_response_panel_contents';
const RESULT = '#item_purchase_response_results';
const CARD = '#generic_modal_container';

test('buying several buildings raises the income', async () => {
  const response = {
    txn: true,
    msg: 'Yours.',
    unit: { ...FARM, own: '1,007' },
    cashflow: { ...FLOW, adjusted_income: 4350 },
  };
  await open({ 'do_land_buy_new/farm/5': { response } });
  await vi.waitFor(() => expect(text('#shop_income')).toBe('4,200'));
  expect(row('farm')).toBe('x2 Goat <b>Farm</b> +30 an hour Upgrade 1,500');
  expect(row('tower')).toBe('Tower +30 an hour Unlocks at level 9');
  $('#buy_qty_farm').val('5').trigger('change');
  expect(row('farm')).toContain('7,500');
  await tap('.land-action');
  expect(text(RESULT)).toBe('Yours.');
  expect(row('farm')).toContain('x1,007');
  expect($('#buy_qty_farm').val()).toBe('5');
  await vi.waitFor(() => expect(text('#shop_income')).toBe('4,350'));
});

test('a purchase counts as successful if the answer contains the land but no `txn`', async () => {
  await open({ 'do_land_buy_new/farm/1': { response: { msg: 'Yours.', unit: { ...FARM, own: '3' } } } });
  await tap('.land-action');
  expect([text(`${RESULT}:not(.ember)`), row('farm')]).toEqual(['Yours.', expect.stringContaining('x3')]);
});

test('the result of an upgrade that takes time shows both levels', async () => {
  const unit = { ...FARM, lvl: 1, next: { src: '/2.png', lvl: 2, inc: 45 }, time: '10 minutes' };
  await open({
    'get_land_upgrade_cost/farm': COST,
    'do_land_upgrade/farm': { response: { txn: true, cost: 3000, unit, cashflow: FLOW } },
  });
  await tap('.land-upgrade-cost');
  expect(text(`${CARD} .facts`)).toBe('10:00Build time 3,000Coins 0 / 1Land parts');
  await tap('#bb_land_upgrade');
  expect($(CARD)).toHaveLength(0);
  expect(text(RESULT)).toBe(
    'Your builders are at work! Goat <b>Farm</b>, Level 2 +45 an hour From level 1 to 2 · 3,000 · 10 minutes',
  );
  expect(row('farm')).toBe('x2 Goat <b>Farm</b> +45 an hour View 1,500');
});

test('the list is refreshed if the answer to an upgrade does not contain the land', async () => {
  await open({
    'get_land_upgrade_cost/farm': COST,
    'do_land_upgrade/farm': { response: { txn: true, msg: 'They dig.' } },
    'load_land/': { land: { units: [{ ...FARM, time: true }] } },
  });
  await tap('.land-upgrade-cost');
  await tap('#bb_land_upgrade');
  expect([text(`${RESULT}:not(.ember)`), row('farm')]).toEqual(['They dig.', expect.stringContaining('View')]);
});

test.each<[string, Replies['do_land_quick_upgrade/farm'], string, string]>([
  ['too few favor points', { response: { msg: 'You need more Favor Points.' } }, NOTICE, 'You need 5 more.'],
  ['another reason', { response: { txn: 'false', msg: 'Closed.' } }, `${RESULT}.ember`, 'Closed.'],
  ['no answer', fails(500), NOTICE, 'We lost the connection'],
])('an upgrade that fails because of %s says so and changes nothing', async (_reason, answer, place, words) => {
  await open({
    'get_land_upgrade_cost/farm': COST,
    'do_land_quick_upgrade/farm': answer,
    'refresh_user/': {},
    'load_land/': {},
  });
  const before = row('farm');
  await tap('.land-upgrade-cost');
  await tap('#bb_quick_upgrade');
  expect(text(place)).toContain(words);
  expect(row('farm')).toBe(before);
});

test.each([
  ['a reason', { txn: false, msg: 'Nothing to improve.' }, 'Nothing to improve.'],
  ['nothing', {}, "can't do that"],
])('no empty card stays open if the server answers the request for the price with %s', async (_what, answer, words) => {
  await open({ 'get_land_upgrade_cost/farm': answer as UpgradeCost });
  await tap('.land-upgrade-cost');
  expect([text('#attribute_response_panel_contents'), $('#inline_card_container:empty').length]).toEqual([
    expect.stringContaining(words),
    0,
  ]);
});

test.each(['99,999', '199,999', '123,456,789'])(
  'the price of ten buildings for %s each fits on its button',
  async (cost) => {
    await open();
    Router.redirect({ land: { units: [{ ...FARM, cost }] } });
    $('#buy_qty_farm').val('10').trigger('change');
    const [button, line] = ['.land-action', '.trade'].map((part) => document.querySelector(part) as HTMLElement);
    expect([button?.scrollWidth, line?.scrollWidth]).toEqual([button?.clientWidth, line?.clientWidth]);
  },
);

test.each([[null], [false], [''], ['0']])(
  'a remaining time of %j means that no upgrade is running',
  async (remaining_upgrade_time) => {
    await open({ 'get_land_upgrade_cost/farm': { ...COST, remaining_upgrade_time } as never });
    await tap('.land-upgrade-cost');
    expect($('#bb_land_upgrade')).toHaveLength(1);
    expect(row('farm')).toContain('Upgrade');
  },
);

test('the card counts an upgrade down, and the page then shows the new income', async () => {
  const running = { ...COST, total_upgrade_time: '100', remaining_upgrade_time: '50' };
  await open({ 'get_land_upgrade_cost/farm': running, 'load_land/': { land: { units: [{ ...FARM, inc: 45 }] } } });
  vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval', 'Date'] });
  tap('.land-upgrade-cost');
  await vi.waitFor(() => expect(text('#land_upgrade_modal_percentage')).toBe('50% Complete'));
  const seen = [49, 1].map((seconds) => {
    vi.advanceTimersByTime(seconds * 1000);
    return text('#land_upgrade_modal_timer') + text('#land_upgrade_modal_percentage');
  });
  expect(seen).toEqual(['0:0199% Complete', '0:00100% Complete']);
  vi.useRealTimers();
  await server.idle();
  expect(row('farm')).toContain('+45 an hour');
  expect($('#bb_quick_upgrade.disabled')).toHaveLength(1);
});

test('travelling from this page shows the land of the new location', async () => {
  const arrival = { travel: true, land: { units: [TOWER] } };
  await open({ 'do_location_new/2/land': arrival });
  const places = [1, 2].map((id) => ({ loc_id: id, loc_name: `Place ${id}`, loc_src: '' }));
  const loc_data = { current: 1, loc_name: '', loc_prog: 0, loc_complete: false, loc_item: places };
  Router.redirect({ land: { units: [FARM] }, loc_data });
  await tap('.bb_travel_location');
  expect([row('farm'), row('tower')]).toEqual(['', expect.stringContaining('Tower')]);
  expect(OrrinMobile.getCurrentContext()).toBe('land_view');
});

test('a beginner is led to buy a single building', async () => {
  await open();
  vi.spyOn(player(), 'isInFtue').mockReturnValue(true);
  const highlightNextStep = vi.fn();
  Object.assign(player(), { ftue_router: { highlightNextStep } });
  Router.redirect({ land: { units: [FARM] } });
  expect(highlightNextStep).toHaveBeenCalledExactlyOnceWith('#land_list_entry_farm');
  expect(text('#buy_qty_farm')).toBe('1');
});

test('the land is highlighted again after the purchase of a beginner has failed', async () => {
  const land = { units: [FARM] };
  const user = { u_id: 1001, char_sel: false, ftue_key: 'properties_buy' } as const;
  await startGame({
    answers: {
      'load_user/': { user },
      'load_land/': { land },
      'do_land_buy_new/farm/1': fails(500),
      'refresh_user/': {},
    },
  });
  const lit = () => $('.ftue-yellow-glow-highlight').attr('id');
  expect(lit()).toBe('land_list_entry_farm');
  // The refresh draws the row again because its price has changed.
  land.units = [{ ...FARM, cost: '1,600' }];
  await tap('#land_list_entry_farm .land-action');
  expect(text('#land_list_entry_farm')).toContain('1,600');
  expect(lit()).toBe('land_list_entry_farm');
});
