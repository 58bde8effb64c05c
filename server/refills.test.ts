import { afterEach, beforeEach, expect, test } from 'vitest';
import { createServer, type LocalServer } from './index';
import { askAsGuest } from './testing';
import type { Player } from './world/player';

let server: LocalServer;
let player: Player;

beforeEach(async () => {
  server = await createServer();
  player = server.world.playerOf('anon', 'x') as Player;
});
afterEach(() => server.close());

const ask = (path: string, form?: Record<string, string>) => askAsGuest(server, path, form);

test('a refill costs favor points from level 10 on, and each offer is good for one', async () => {
  const buy = async (oid: string) => (await ask(`do_offer_accept/${oid}/1`)).offer_response.txn;
  const { oid } = await ask('do_get_energy_cost/');
  expect(await buy(oid)).toBe(false);

  player.energy.spend(20);
  expect(await buy(oid)).toBe(true);
  expect([player.energy.value(), player.favorPoints]).toEqual([20, 20]);

  player.level = 10;
  player.energy.spend(20);
  expect(await buy(oid)).toBe(false);
  expect(await buy((await ask('do_get_energy_cost/')).oid)).toBe(true);
  expect([player.energy.value(), player.favorPoints]).toEqual([20, 10]);

  player.favorPoints = 3;
  player.energy.spend(20);
  expect(await buy((await ask('do_get_energy_cost/')).oid)).toBe(false);
  expect(player.favorPoints).toBe(3);
});

test('a new level is told once, and its skill points can be spent', async () => {
  player.energy.spend(20);
  player.gainExperience(35);
  const { user } = await ask('load_user/');
  expect(user).toMatchObject({ lvl: 3, lvl_xp: 5, lvl_up: true, skl: 10, en: 20, alert: [{}, {}] });
  expect((await ask('load_user/')).user.alert).toEqual([]);

  const answer = await ask('do_allocate_stats/', { hp: '2', st: '3', att: '1' });
  expect(answer.user).toMatchObject({ skl: 1, hp_max: 120, st_max: 8, att: 6 });
  // One more than there are.
  expect(await ask('do_allocate_stats/', { st: '1' })).not.toHaveProperty('user');
});
