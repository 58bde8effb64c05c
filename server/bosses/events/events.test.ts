import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { BossListAnswer, BossLoadAnswer } from '../../../src/game/bosses/answers';
import { battlePath } from '../../../src/game/bosses/record';
import { createServer, type LocalServer } from '../../index';
import { askAsGuest } from '../../testing';
import { WEEK } from '../../world/clock';
import type { Player } from '../../world/player';
import { KEYS, ringOf } from '../raids/keys';

let server: LocalServer;
let player: Player;
let raid: string;

beforeEach(async () => {
  vi.useFakeTimers({ now: WEEK * 1000 * 4, toFake: ['Date'] });
  server = await createServer();
  player = server.world.playerOf('anon', 'x') as Player;
  Object.assign(ringOf(player), { keys: KEYS.map(() => 1) });
  const { boss } = await ask<BossLoadAnswer>(`do_start_boss_new/31/${player.id}`);
  raid = boss ? battlePath(boss) : '';
});
afterEach(async () => {
  vi.useRealTimers();
  await server.close();
});

const ask = <A>(path: string): Promise<A> => askAsGuest(server, path);
const list = () => ask<BossListAnswer>('load_bosses_new/raid');
async function attack(times: number): Promise<void> {
  for (let i = 0; i < times; i++) {
    player.stamina.refill();
    player.health.refill();
    await ask(`do_attack_boss_new/${raid}/1`);
  }
}

test('each raid action brings a token, and the shop takes what it says', async () => {
  await attack(20);
  expect(await list()).toMatchObject({
    raid_shop: { tokens: 25, tiers: [{}, { offers: [{ can_buy: false }, {}, {}] }, {}] },
  });
  expect(await ask('raid_shop_purchase/item/4')).toMatchObject({ txn: false, msg: expect.any(String) });
  expect(await ask('raid_shop_purchase/item/1')).toMatchObject({
    raid_shop: { tokens: 15, tiers: [{}, { offers: [{ can_buy: true }, {}, {}] }, {}] },
  });
  expect(player.items.helm).toBe(1);
  for (const offer of ['item/3', 'item/99', 'item/x', 'boost/9']) {
    expect(await ask(`raid_shop_purchase/${offer}`)).toMatchObject({ txn: false, msg: expect.any(String) });
  }
  const { favorPoints } = player;
  await ask('raid_shop_purchase/boost/1');
  expect(player.favorPoints).toBe(favorPoints - 2);
  await attack(1);
  expect((await list()).raid_shop?.tokens).toBe(17);
});

test('a bounty pays once for each of its levels', async () => {
  await attack(4);
  const collect = () => ask('raid_bounty_collect/attack');
  expect(await collect()).toMatchObject({ result: { txn: false } });
  await attack(1);
  expect(await list()).toMatchObject({ raid_bounty: { has_bounty_collect: true } });
  expect(await collect()).toMatchObject({
    result: { txn: true, tier: 'bronze' },
    raid_bounty: { types: [{ tier_name: 'silver', can_collect: false, progress_percent: 25 }, {}, {}] },
  });
  expect(await collect()).toMatchObject({ result: { txn: false } });
  expect(player.items.knife).toBe(1);
});
