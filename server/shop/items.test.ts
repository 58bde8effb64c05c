import { beforeEach, expect, test } from 'vitest';
import { type Ask, startWorld } from '../testing';
import type { Player } from '../world/player';

let ask: Ask;
let player: Player;

beforeEach(async () => {
  ({ ask, player } = await startWorld());
  Object.assign(player, { cash: 30_000, level: 5 });
});

test('players buy items at their price and sell them for half of it', async () => {
  const bought = await ask('do_item_buy_new/axe/5');
  expect(bought).toMatchObject({ response: { txn: true, own: 5, cost: 1000 }, stats: { user_item_count: 5 } });
  expect(bought.user.cash).toBe(29_000);
  expect((await ask('do_item_remove/axe/1')).response).toMatchObject({ txn: true, own: 4 });
  expect(player.cash).toBe(29_100);
});

test("players with a full inventory can't buy anything and pay nothing until they sell some items", async () => {
  Object.assign(player, { favorPoints: 50, items: { goat: 100 } });
  const buy = async () => [
    (await ask('do_item_buy_new/axe/1')).response,
    (await ask('do_item_buy_new/tooth/1')).response,
    await ask('buy_crate/1'),
  ];
  expect(await buy()).toMatchObject([{ txn: false }, { txn: false }, { txn_result: false }]);
  expect([player.cash, player.favorPoints]).toEqual([30_000, 50]);

  const { items } = (await ask('load_inventory_new/')).inventory;
  expect(items.find(({ id }: { id: string }) => id === 'goat')).toMatchObject({ sell: true, own: '100' });
  expect((await ask('do_item_remove/goat/25')).response).toMatchObject({ txn: true, own: 75 });
  expect(player.cash).toBe(31_875);
  expect(await buy()).toMatchObject([{ txn: true }, { txn: true }, { txn_result: true }]);
});

test.each([
  ['buy_new/axe/3', {}],
  ['buy_new/constructor/1', {}],
  ['buy_new/goat/1', {}],
  ['buy_new/berserk/1', {}],
  ['buy_new/axe/100', {}],
  ['buy_new/cousin/1', { error_code: 2 }],
  ['buy_new/spear/50', { diff: 15_000 }],
  ['remove/rope/5', {}],
])('%s is refused and costs nothing', async (trade, reason) => {
  Object.assign(player.items, { rope: 1, goat: 1 });
  const { response } = await ask(`do_item_${trade}`);
  expect(response).toMatchObject({ txn: false, msg: expect.any(String), ...reason });
  expect([player.cash, player.items]).toEqual([30_000, { rope: 1, goat: 1 }]);
});

test('the preview compares an item with the weakest one that the player has armed', async () => {
  Object.assign(player.items, { axe: 1, bow: 1, net: 1 });
  player.loadouts[0] = { weapon_1: 'axe', weapon_2: 'net', weapon_3: 'bow' };
  const { item_stats, player_stats } = await ask('get_inventory_item_info/spear');
  expect(item_stats).toMatchObject({ att_diff: 9, def_diff: 0, own: '0' });
  expect(player_stats).toMatchObject({ total_att: 15, total_def: 6 });
  expect((await ask('get_inventory_item_info/axe')).item_stats).toMatchObject({ att_diff: 0, def_diff: 0 });
});

test('players in the tutorial buy one item for Favor Points and reach the next stage', async () => {
  player.extraFields.ftue_key = 'inventory_intro';
  const { inventory, user } = await ask('load_inventory_new/1');
  expect([inventory.items[0].id, user.ftue_key]).toEqual(['sword', 'inventory_gift']);
  expect((await ask('do_item_buy_new/sword/1')).user).toMatchObject({ offer_num: 15, ftue_key: 'inventory_go_to_arm' });
  expect((await ask('do_item_buy_new/sword/1')).response.txn).toBe(false);
});
