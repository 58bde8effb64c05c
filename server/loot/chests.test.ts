import { beforeEach, expect, test } from 'vitest';
import { type Ask, startWorld } from '../testing';
import type { Player } from '../world/player';

let ask: Ask;
let player: Player;

beforeEach(async () => {
  ({ ask, player } = await startWorld());
  Object.assign(player, { lootChests: 2, favorPoints: 5 });
});

test('players upgrade a chest for Favor Points, open it once, and find it in the history', async () => {
  expect(await ask('upgrade_loot_chest/1')).toMatchObject({ result: { txn: true }, user: { offer_num: 0 } });
  expect((await ask('upgrade_loot_chest/1')).result).toEqual({ txn: false, msg: 'You need more Favor Points.' });
  expect((await ask('view_loot_chest_list')).chests).toMatchObject({
    longship: { count: 1 },
    longship_up: { count: 1 },
  });
  expect((await ask('open_loot_chest/2')).chest_result.rewards).toHaveLength(5);
  expect(await ask('open_loot_chest/2')).toMatchObject({ txn: false });
  expect((await ask('open_loot_chest/1')).chest_result.rewards).toHaveLength(3);
  const { chests, total_count, chest_history } = await ask('view_loot_chest_list');
  expect([chests, total_count, chest_history.length]).toEqual([{}, 0, 2]);
});

test('players get exactly what the cards show', async () => {
  player.lootChests = 30;
  const { cash } = player;
  let [coins, items] = [0, 0];
  for (let i = 0; i < 30; i++) {
    for (const { data } of (await ask('open_loot_chest/1')).chest_result.rewards ?? []) {
      if (data.name === 'Coins') coins += data.quantity;
      if (data.attack !== undefined) items += data.quantity;
    }
  }
  const owned = Object.values(player.items).reduce((sum, count) => sum + count, 0);
  expect([player.cash - cash, owned]).toEqual([coins, items]);
});
