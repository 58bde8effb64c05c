import $ from 'jquery';
import { expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import type { Replies } from '../../../testing/server';
import { shop } from '../../application/navigation/screens';
import type { BundleSale } from './answers';

const bundle = (rb_id: number, more = {}) => ({
  rb_id,
  cost: '25',
  rewards: [{ display_data: { name: `Face ${rb_id}`, image: '/face.png' } }],
  ...more,
});
const SALE: BundleSale = {
  name: 'Faces',
  type: '1',
  time_left: '65',
  reward_data: [bundle(1), bundle(2, { owns_item: true }), bundle(3, { owns_item: true, is_equipped: true })],
};

async function open(sale: Partial<BundleSale> = {}, answers: Replies = {}): Promise<void> {
  const user = { u_id: 1001, lvl: 10, char_sel: false, offer_num: 20 } as const;
  const page = { offers: {}, reward_bundle_sale: { ...SALE, ...sale } };
  const server = await startGame({ answers: { 'load_user/': { user }, 'load_offers_new/': page, ...answers } });
  shop().showOffers();
  await server.idle();
}
const bundles = () =>
  $('.bundle > :last-child')
    .get()
    .map((button) => button.textContent.trim().toLowerCase());

test.each([
  [1, ['25 fp', 'equip', 'equipped!']],
  [0, ['25 fp', 'owned', 'owned']],
])('bundles of type %s have the right buttons', async (type, shown) => {
  await open({ type });
  expect(bundles()).toEqual(shown);
});

const RESULT = '#item_purchase_response_results';
const NOTICE = '#attribute_response_panel_contents';
const NO_POINTS = 'You need more Favor Points.';

test.each<[Replies['purchase_rb_sale_item/1'], string, string, string]>([
  [{ txn: true, generic_rewards_data: [{ name: 'Face 1', image: '/f.png' }] }, 'Bought Face 1! -25', 'equip', RESULT],
  [{ txn: true }, 'an Avatar! -25 Favor Points Equip your new avatar', 'equip', RESULT],
  [{ txn: false, msg: NO_POINTS }, 'You need 5 more.', '25 fp', NOTICE],
  [{ txn: false, msg: 'Gone.' }, 'Gone.', '25 fp', NOTICE],
  [{} as never, "You can't do that right now.", '25 fp', NOTICE],
])('buying a bundle shows the result: %j', async (answer, words, button, place) => {
  await open({}, { 'purchase_rb_sale_item/1': answer });
  await tap('#rb_sale_item_1');
  expect(text(place)).toContain(words);
  expect(bundles()[0]).toBe(button);
});

test('a sale disappears when it ends', async () => {
  await open({ time_left: 1 });
  await vi.waitFor(() => expect($('#reward_bundle_sale_items').children()).toHaveLength(0));
});
