/*
 * Checks what the shop offers for a limited time, in limited numbers or depending on the player's
 * state. Each test starts from the same fixed moment with 100 Favor Points, so offers that depend
 * on the time are repeatable. Moving the clock ends an offer, a day or a week.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { OfferedItem } from '../../src/game/shop/offers/answers';
import { type Ask, startWorld } from '../testing';
import type { Player } from '../world/player';

let ask: Ask;
let player: Player;

beforeEach(async () => {
  ({ ask, player } = await startWorld(Date.UTC(2027, 0, 1, 1)));
  player.favorPoints = 100;
});

const offered = async (): Promise<OfferedItem[]> => (await ask('load_offers_new/')).offers.items;

test('a limited-time item is sold until its time is up', async () => {
  const [{ id, cost, e_ts }] = (await offered()) as [OfferedItem & { cost: { price_num: number } }];
  // In seconds: the offer seen at 01:00 UTC runs until 06:00.
  expect(e_ts).toBe(5 * 3600);
  expect((await ask(`do_item_buy_new/${id}/1`)).response).toMatchObject({ txn: true, purchase_type: 'offer', own: 1 });
  expect(player.favorPoints).toBe(100 - cost.price_num);
  // Lands exactly on the end, when the item must already be gone.
  vi.setSystemTime(Date.now() + 5 * 3_600_000);
  expect((await offered())[0]?.id).not.toBe(id);
  expect((await ask(`do_item_buy_new/${id}/1`)).response.txn).toBe(false);
});

test('an item with a daily limit is sold out until the next day', async () => {
  const left = async () => (await offered()).find(({ id }) => id === 'tooth')?.rem;
  // More than the two allowed per day, so the whole order is refused instead of being cut down.
  expect((await ask('do_item_buy_new/tooth/5')).response.txn).toBe(false);
  expect((await ask('do_item_buy_new/tooth/1')).response).toMatchObject({ txn: true, rem: 1 });
  expect((await ask('do_item_buy_new/tooth/1')).response).toMatchObject({ txn: true, rem: false });
  expect((await ask('do_item_buy_new/tooth/1')).response.txn).toBe(false);
  // Only the two successful purchases were paid, at 12 Favor Points each.
  expect([await left(), player.favorPoints]).toEqual([false, 76]);
  vi.setSystemTime(Date.now() + 24 * 3_600_000);
  expect(await left()).toBe(2);
});

test.each([
  [9, 0, 100],
  [10, 10, 80],
])(
  'refills are always on offer: at level %i for %i Favor Points, leaving %i. A full meter costs nothing',
  async (level, cost, left) => {
    player.level = level;
    const { vitals } = (await ask('load_offers_new/')).offers;
    expect(vitals[0].cost).toBe(cost);
    // Energy has to be spent first in each round, because the second refill is refused when the
    // meter is full. At level 10 two paid refills leave 100 - 2 * 10 = 80.
    for (let i = 0; i < 2; i++) {
      player.energy.spend(5);
      expect((await ask(vitals[0].target)).offer_response).toMatchObject({ txn: true, offer_id: 5 });
      expect((await ask(vitals[0].target)).offer_response.txn).toBe(false);
    }
    expect([player.favorPoints, player.energy.value()]).toEqual([left, player.energy.max]);
  },
);

test('a refill that the shop has offered for free is refused if the player has outgrown it on another device', async () => {
  player.level = 9;
  player.energy.spend(5);
  const { vitals } = (await ask('load_offers_new/')).offers;
  // The target was handed out at level 9, when it was free. Using it now must neither refill the
  // meter nor charge a price that the player hasn't seen.
  player.level = 10;
  expect((await ask(vitals[0].target)).offer_response.txn).toBe(false);
  expect(player.favorPoints).toBe(100);
});

test('the piggy bank pays back half of the spent Favor Points once it is full', async () => {
  const buy = () => ask('do_item_buy_new/helm/1');
  // A helm costs 9 Favor Points, and half of that is rounded down to 4.
  expect((await buy()).user.piggy_bank).toMatchObject({ amount: 4, max: 50 });
  expect((await ask('break_piggy_bank/')).txn).toBe(false);
  player.favorPoints = 200;
  for (let i = 0; i < 12; i++) await buy();
  // Twelve more helms cost 108. Half of everything spent would now exceed 50, but the bank stops
  // at its maximum.
  expect(player.favorPoints).toBe(92);
  expect(await ask('break_piggy_bank/')).toMatchObject({ txn: true, amount_redeemed: 50, amount: 0 });
  expect([player.favorPoints, (await ask('break_piggy_bank/')).txn]).toEqual([142, false]);
  // Puts something into the emptied bank, so that the 0 a week later comes from the passing of
  // time.
  await buy();
  vi.setSystemTime(Date.now() + 7 * 24 * 3_600_000);
  expect((await ask('load_offers_new/')).piggy_bank.amount).toBe(0);
});

test("players can't buy an avatar twice", async () => {
  const buy = () => ask('purchase_rb_sale_item/4');
  // The avatar costs 25, taken once.
  expect([(await buy()).txn, (await buy()).txn, player.favorPoints]).toEqual([true, false, 75]);
});
