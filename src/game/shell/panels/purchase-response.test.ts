import $ from 'jquery';
import { expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { phone } from '../../../testing/page';
import { tap, text } from '../../../testing/player';
import { recordScreens } from '../../../testing/screens';
import { OrrinMobile, player } from '../../application';
import { showResult } from './index';
import type { PurchaseResponse } from './purchase-response';

const RESULTS = '#item_purchase_response_results';
const open = (response: PurchaseResponse) => showResult(response);

test.each<[string, PurchaseResponse, string, string, string]>([
  ['paid in gold', { txn: true, msg: 'Yours.', cost: 1500 }, 'moss', 'Yours. -1,500', 'Continue'],
  [
    'paid in favor points',
    { cost: '250', is_offer: true, success_color: 'yellow' },
    'gold',
    '-250 Favor Points',
    'Continue',
  ],
  [
    'an item to arm',
    { txn: 1, should_arm: true, item_stats: { att_diff: 4, def_diff: '2', def_diff_neg: true } },
    'moss',
    'Arm to change personal loadout strength by +4-2',
    'Continue Arm Item',
  ],
  ['several to arm', { should_arm: true, images: ['/a.png', '/b.png'] }, 'moss', '', 'Continue Arm Items'],
  ['a failure', { txn: 'false', msg: 'No.', should_arm: true, success_color: 'yellow' }, 'ember', 'No.', 'Continue'],
  ['too little income', { txn: false, error_code: 2 }, 'ember', "You can't do that right now.", 'Close Go to Empire'],
  ['without more to show', { msg: 'Yours.', html_content: false, footer_buttons: false }, 'moss', 'Yours.', 'Continue'],
  ['an unknown colour', { success_color: 'hide', msg: '<b onclick="x()">A</b>' }, 'moss', 'A', 'Continue'],
])('%s', async (_what, response, mood, said, buttons) => {
  await startGame();
  open({ msg: 'Before', cost: 7, should_arm: true, image: '/old.png' });
  open(response);
  expect($(RESULTS)).toHaveLength(1);
  expect($(RESULTS).hasClass(mood)).toBe(true);
  expect([text(RESULTS), text('#item_purchase_response_footer')]).toEqual([said, buttons]);
  expect($(`${RESULTS} [onclick], ${RESULTS} [src="/old.png"]`)).toHaveLength(0);
});

test.each<[PurchaseResponse, string]>([
  [{ diff: 40, is_loyalty: true }, 'NOT ENOUGH LP! You need 40 more.'],
  [{ diff: '12', is_offer: true }, 'NOT ENOUGH FP! You need 12 more.'],
  [{ diff: 900, error_code: 2 }, 'NOT ENOUGH GOLD! You need 900 more.'],
])('the notice names the missing currency: %j', async (response, words) => {
  await startGame({ device: { device: phone } });
  open({ txn: false, ...response });
  expect($(RESULTS)).toHaveLength(0);
  expect(text('#attribute_response_panel_contents')).toContain(words);
  OrrinMobile.revertContext();
  expect($('#attribute_response_panel_contents')).toHaveLength(0);
});

test('the back button closes a result, and nothing below it', async () => {
  await startGame({ device: { device: phone } });
  OrrinMobile.setInlineContext('inventory_view');
  for (const msg of ['One', 'Another']) {
    open({ msg });
    open({ msg });
    OrrinMobile.revertContext();
    expect([$(RESULTS).length, OrrinMobile.getCurrentContext()]).toEqual([0, 'inventory_view']);
  }
});

test('closing the result continues the tutorial once', async () => {
  await startGame();
  const { framework } = OrrinMobile;
  vi.spyOn(player(), 'isInFtue').mockReturnValue(true);
  const heard = vi.spyOn(framework, 'notify');
  open({ msg: 'Yours.' });
  const results = $(RESULTS);
  results.trigger('click');
  results.trigger('click');
  expect(heard.mock.calls.filter(([event]) => event === 'updateFTUEStage')).toHaveLength(1);
});

test.each([
  [{ txn: false, error_code: '2' }, '.ember', 'shop_view.showLand'],
  [{ should_arm: true }, '.ember', 'profile_view.goToArming'],
])('the button of a result opens the right screen: %j', async (response, button, operation) => {
  await startGame();
  open(response);
  const asked = recordScreens(OrrinMobile.framework);
  tap(`#item_purchase_response_footer ${button}`);
  expect(asked.map(([name]) => name)).toContain(operation);
  expect($(RESULTS)).toHaveLength(0);
});

test('the buttons stay under the finger while a result slides up', async () => {
  await startGame();
  open({ msg: 'Yours.', image: '/a.png', cost: 60 });
  const button = $('.bb_item_purchase_response_close');
  const place = button.offset();
  button[0]?.scrollIntoView();
  expect(button.offset()).toEqual(place);
});

test('the top of a result with many pictures stays on the screen', async () => {
  await startGame();
  open({ msg: 'Yours.', images: Array(40).fill('/a.png') });
  expect(document.querySelector<HTMLElement>(RESULTS)?.offsetTop).toBeGreaterThanOrEqual(0);
});
