import { beforeEach, expect, test } from 'vitest';
import { type Ask, startWorld } from '../testing';
import type { Player } from '../world/player';

let ask: Ask;
let player: Player;

beforeEach(async () => {
  ({ ask, player } = await startWorld());
  player.favorPoints = 100;
});

test('crates contain listed items, which the player keeps and finds in the history', async () => {
  const { tiers } = await ask('get_crate_items/3/6');
  const listed = tiers.flatMap((tier: { items: { id: string }[] }) => tier.items.map(({ id }) => id));
  const { payout, user, crate_history } = await ask('buy_crate/6');
  expect(payout).toHaveLength(3);
  for (const { id } of payout) {
    expect(listed).toContain(id);
    expect(player.items).toHaveProperty(id);
  }
  expect([user.offer_num, player.loyaltyPoints, Object.keys(crate_history).length]).toEqual([40, 60, 1]);
});

test.each([
  ['an unknown crate', 'buy_crate/7', {}],
  ['too few favor points', 'buy_crate/3', { favorPoints: 24 }],
  ['a full inventory', 'buy_crate/4', { items: { rope: 98 } }],
])('%s costs nothing', async (_reason, path, state) => {
  Object.assign(player, state);
  const before = [player.favorPoints, { ...player.items }];
  expect(await ask(path)).toMatchObject({ txn_result: false, msg: expect.any(String) });
  expect([player.favorPoints, player.items]).toEqual(before);
});
