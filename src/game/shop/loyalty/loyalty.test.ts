import $ from 'jquery';
import { expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { fails, type GameServer, type Replies } from '../../../testing/server';
import { shop } from '../../application/navigation/screens';
import type { LoyaltyAnswer } from './answers';

const KNIFE = { id: 'knife', name: 'Dinner <b>Knife</b>', type: 'weapon', src: '/x.png', att: 3, def: 0, cost: 10 };
const PAGE: LoyaltyAnswer = {
  lp_available: '1200',
  loyalty_tiers: ['Guest', 'Friend', 'Kin'],
  tier: '0',
  tier_name: 'Guest',
  next_tier_name: 'Friend',
  next_tier_percent: 40,
  loyalty_offers: [
    { tier: '2', tier_name: 'Kin', offers: [{ ...KNIFE, id: 'ring', name: 'Ring', locked: true }] },
    { tier: 0, tier_name: 'Guest', offers: [KNIFE] },
  ],
};

let server: GameServer;
async function open(page: LoyaltyAnswer, answers: Replies = {}): Promise<void> {
  server = await startGame({ answers: { 'load_loyalty/': page, ...answers } });
  shop().showLoyalty();
  await server.idle();
}

test('each tier lists its own offers, and tiers without offers are left out', async () => {
  await open(PAGE);
  expect(text('#loyalty_info_content')).toBe('You have 1,200 Loyalty Points Progress towards Friend (40%)');
  const groups = $('#shop_content details').get();
  expect(groups.map((group) => `${$('h3', group).first().text()}: ${$('.ware h3', group).text()}`)).toEqual([
    'Guest Tier: Dinner <b>Knife</b>',
    'Kin Tier: Ring',
  ]);
  expect(text('#inventory_list_entry_ring')).toContain('Unlocks at tier Kin');
  const widths = $('.loyalty-path i[style]').get();
  expect(widths.map(({ style }) => style.width)).toEqual(['100%', '40%', '0%']);
});

test.each([
  [{ next_tier_name: null }, 'Progress towards Friend (40%)'],
  [{ next_tier_name: null, loyalty_tiers: null }, '40%'],
])('the progress bar works without optional fields: %j', async (missing, words) => {
  await open({ ...PAGE, ...(missing as object) });
  expect(text('#loyalty_info_content .bar')).toBe(words);
});

test('the highest tier counts as completed', async () => {
  await open({ ...PAGE, tier: 2, tier_name: 'Kin', loyalty_offers: null });
  expect(text('#loyalty_info_content .bar')).toBe('Kin tier completed');
});

test('a purchase updates the loyalty points', async () => {
  const response = { txn: true, msg: 'Yours.', own: 1, user_lp_available: 1190, purchase_type: 'loyalty', cost: 10 };
  await open(PAGE, { 'do_item_buy_new/knife/1': { response } } as Replies);
  await tap('#inventory_list_entry_knife .item-action');
  expect(text('#shop_loyalty_available_text')).toBe('1,190');
  expect(text('#item_purchase_response_results')).toContain('-10 Loyalty Points');
});

test('the page is refreshed after a lost answer', async () => {
  await open(PAGE, { 'do_item_buy_new/knife/1': fails(500), 'refresh_user/': {} });
  server.answers['load_loyalty/'] = { ...PAGE, lp_available: 1190 };
  await tap('#inventory_list_entry_knife .item-action');
  expect(text('#shop_loyalty_available_text')).toBe('1,190');
});

test("the card that explains the tiers unfolds the player's own one", async () => {
  const tier_info_data = [
    { tier: 0, tier_name: 'Guest', loyalty_desc: 'From %s 0 <script></script>' },
    { tier: '1', tier_name: 'Friend', loyalty_desc: 'From %s 50', bonus_desc: '<b>Fire</b>' },
  ];
  await open(PAGE, { 'get_loyalty_info/': { user_tier: '1', user_tier_name: 'Friend', tier_info_data } });
  await tap('#loyalty_info_content');
  expect(text('.loyalty-tier[open]')).toBe('Friend From 50 Fire');
  expect($('.loyalty-tier p .icon-loyalty')).toHaveLength(2);
});
