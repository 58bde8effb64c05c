/*
 * Tests the bank card from opening it to the balances after a transfer, with a simulated server
 * that answers each path. `open` starts a game with a default balance, shows the card and clears
 * the request log. The tests tell three outcomes apart: success and refusal, which clear the typed
 * amount, and a lost answer, which keeps it.
 */
import $ from 'jquery';
import { expect, test, vi } from 'vitest';
import { startGame } from '../../testing/game';
import { tap, text } from '../../testing/player';
import { fails, type GameServer, type Replies } from '../../testing/server';
import { OrrinMobile } from '../application';
import { inlineCard } from '../application/navigation/screens';
import type { PlayerRecord } from '../models/player-record';

const TOAST = '.toast';

let server: GameServer;
async function open(answers: Replies = {}, record: Partial<PlayerRecord> = {}): Promise<void> {
  // The test's own values come last, so they override these defaults. The same holds for the
  // answers below.
  const user = { u_id: 1001, char_sel: false, bank: 1250400, cash: 2000, ...record } as const;
  server = await startGame({ answers: { 'load_user/': { user }, load_bank_info: { deposit_fee: '10' }, ...answers } });
  inlineCard().render('bank');
  await server.idle();
  server.requests.length = 0;
}
const balances = () => ['#user_bank_balance', '#bank_balance', '#cash_balance'].map(text);

test('a double tap transfers the typed amount once', async () => {
  const user = { bank: 1251300, cash: 1000 };
  await open({ 'do_deposit/': { response: { txn: true, msg: 'Safe.' }, user } });
  expect(balances()).toEqual(['1,250,400', '1,250,400', '2,000']);
  expect(text('#deposit_content .note')).toBe('There is a 10% Processing Fee per Deposit.');
  $('#deposit_amount').val('$1,000');
  // Not awaited, so the second tap arrives while the first transfer is still under way.
  tap('.deposit-action');
  await tap('.deposit-action');
  // The amount goes out exactly as typed, with its sign and comma, because the view leaves
  // checking it to the server.
  expect(server.requests).toMatchObject([{ path: 'do_deposit/', data: { cash: '$1,000' } }]);
  expect(text(TOAST)).toBe('Safe.');
  expect([$('#deposit_amount').val(), $('.deposit-action').css('pointer-events')]).toEqual(['', 'none']);
  // The large balance is animated, so its final value may appear later than the toast.
  await vi.waitFor(() => expect(balances()).toEqual(['1,251,300', '1,251,300', '1,000']));

  // A new card must still react to taps after the first one was closed.
  inlineCard().dismissCard();
  inlineCard().render('bank');
  await server.idle();
  server.answers['do_withdraw_all/'] = { response: { txn: false, msg: 'Closed.' } };
  $('#withdraw_amount').val('5');
  // The earlier transfer left its button blocked. A newly rendered card has new buttons, which
  // must accept taps.
  expect($('.withdraw-action').css('pointer-events')).toBe('auto');
  await tap('.withdraw-all-action');
  expect(text(TOAST)).toBe('Closed.');
});

// One answer has no `response` and the other has one without a message. Both must clear the field
// and update the balances without showing an empty toast: 1,250,400 + 2,000 = 1,252,400.
test.each([{ user: { bank: 0, cash: 1252400 } }, { user: { bank: 0, cash: 1252400 }, response: { txn: true } }])(
  'an answer with only the new balances is a success: %j',
  async (answer) => {
    await open({ 'do_withdraw_all/': answer });
    $('#withdraw_amount').val('5');
    await tap('.withdraw-all-action');
    expect([$('.toast').length, $('#withdraw_amount').val(), text('#cash_balance')]).toEqual([0, '', '1,252,400']);
  },
);

test('the typed amount stays after a lost answer', async () => {
  await open({ 'do_withdraw/': fails(500), 'refresh_user/': {} });
  $('#withdraw_amount').val('70');
  await tap('.withdraw-action');
  expect(text('#attribute_response_panel_contents')).toContain('We lost the connection');
  // Nobody knows whether the transfer took place, so the view must not treat this like a refusal,
  // which would clear the field.
  expect($('#withdraw_amount').val()).toBe('70');
});

test('if the bank is closed, the player sees the reason instead of the card', async () => {
  await open({ load_bank_info: { txn: false, msg: 'The dragon sleeps.' } as never });
  expect(text('#attribute_response_panel_contents')).toContain('The dragon sleeps.');
  // The refusal arrives before any card is shown, so the player is still in the context of the
  // home screen.
  expect([$('#inline_card_container').length, OrrinMobile.getCurrentContext()]).toEqual([0, 'home_view']);
});

test.each([
  [{}, ''],
  [{ max_cash_thresh: true }, 'Your Gold on hand is'],
  [{ max_bank_thresh: true }, 'Your Gold in bank is'],
  [{ max_cash_thresh: true, max_bank_thresh: true }, 'Your Gold in bank and on hand are both'],
])('near the maximum amount of gold the player sees a single warning: %j', async (record, warning) => {
  await open({}, record);
  expect(text('#bank_content .plate')).toContain(warning);
  // If both limits are near, one combined text replaces the two single ones, so there is never a
  // second plate.
  expect($('#bank_content .plate')).toHaveLength(warning ? 1 : 0);
});

test.each([
  ['bank', 'load_bank_info', 'bank_modal_view'],
  ['property', 'load_land/', 'land_view'],
  ['inventory', 'load_inventory_new/1', 'inventory_view'],
  ['shop', 'load_offers_new/', 'shop_view'],
])('the panel about gold and favor points has a link to %s', async (place, path, context) => {
  await open({ 'load_land/': {}, 'load_inventory_new/1': {}, 'load_offers_new/': { offers: {} } });
  // Keeps the element itself, since the link to the bank opens a new card that the same selector
  // would find.
  const [card] = $('#inline_card_container');
  await tap('#hoard_header_button');
  // The old card must be gone from the page as soon as the panel opens, before any link is tapped.
  expect(card?.isConnected).toBe(false);
  await tap(`#hoard_panel_go_to_${place}`);
  expect(server.requests.at(-1)?.path).toBe(path);
  expect($('#panel_contents')).toHaveLength(0);
  expect(OrrinMobile.getCurrentContext()).toBe(context);
});
