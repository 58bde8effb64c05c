/*
 * Checks that loyalty points can be spent without losing the tier they led to.
 */
import { beforeEach, expect, test } from 'vitest';
import { type Ask, startWorld } from '../testing';
import type { Player } from '../world/player';

let ask: Ask;
let player: Player;
beforeEach(async () => {
  ({ ask, player } = await startWorld());
  player.favorPoints = 60;
});

test('spending Favor Points raises the loyalty tier, which stays when the loyalty points are spent', async () => {
  expect((await ask('do_item_buy_new/ring/1')).response).toMatchObject({ txn: false });
  // Spends the 60 Favor Points. The ring takes 40 of the loyalty points earned, so 20 remain and a
  // second ring is 20 short.
  await ask('buy_crate/6');
  expect((await ask('do_item_buy_new/ring/1')).response).toMatchObject({ txn: true, user_lp_available: 20 });
  const refused = { txn: false, diff: 20, purchase_type: 'loyalty' };
  expect((await ask('do_item_buy_new/ring/1')).response).toMatchObject(refused);
  expect(await ask('load_loyalty/')).toMatchObject({ lp_available: 20, tier: 1 });
});
