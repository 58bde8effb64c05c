import { beforeEach, expect, test, vi } from 'vitest';
import type { LocalServer } from './index';
import { type Ask, startWorld } from './testing';
import { HOUR, MINUTE } from './world/clock';
import { ITEMS } from './world/items';
import type { Player } from './world/player';

let ask: Ask;
let server: LocalServer;
let player: Player;
beforeEach(async () => {
  ({ ask, server, player } = await startWorld(0));
});

test('features add their current state to the home screen and its banners', async () => {
  const at = async (hours: number) => {
    vi.setSystemTime(hours * HOUR * 1000);
    const { promo } = await ask('get_carousel_data/');
    const orders: number[] = promo.map(({ order }: { order: number }) => order);
    return { ...(await ask('load_home_new/')), banners: orders.sort((one, other) => one - other) };
  };
  expect(await at(1)).toMatchObject({
    banners: [5, 6, 8, 12, 20],
    blitz: { is_active: true, time_left: HOUR },
    battle_arena: { is_active: false, ts: 20 * MINUTE },
    lottery: { current_jackpot: 150, estimated_next_draw_in: 19 * HOUR },
    location: { loc_name: 'Home Fjord' },
  });
  expect(await at(26.5)).toMatchObject({
    banners: [5, 6, 8, 20],
    blitz: { is_active: false },
    battle_arena: { is_active: true, ts: 20 * MINUTE },
  });
});

test('neighbours attack at most once in five minutes, and allies never do', async () => {
  const poll = async () => (await ask('get_polled_data/0/0/0/0')).top_event?.event_data_array['%opponent_alias%'];
  const allies = server.world.neighbours.slice(0, 3).map(({ name }) => name);
  expect(await poll()).toBeUndefined();
  const attackers = [];
  for (let time = 1; time <= 40; time++) {
    vi.setSystemTime(time * 150_000);
    attackers.push(await poll());
  }
  expect(attackers.filter(Boolean)).toHaveLength(20);
  expect(attackers.filter((name) => allies.includes(name))).toEqual([]);
});

test("neighbours don't attack before the tutorial is over", async () => {
  player.extraFields.ftue_key = 'properties_buy';
  await ask('load_user/');
  const gold = player.cash;
  vi.setSystemTime(HOUR * 1000);
  expect((await ask('get_polled_data/0/0/0/0')).top_event).toBeUndefined();
  expect(player.cash).toBe(gold);
  player.extraFields.ftue_key = '';
  expect((await ask('get_polled_data/0/0/0/0')).top_event).toBeUndefined();
  vi.setSystemTime(2 * HOUR * 1000);
  expect((await ask('get_polled_data/0/0/0/0')).top_event).toBeDefined();
});

test('only armed items count as battle strength', async () => {
  player.gainItem('axe');
  const strength = async () => (await ask('load_home_new/')).stats.total_attack - player.attack;
  expect(await strength()).toBe(0);
  await ask('auto_loadout/attack');
  expect(await strength()).toBe(ITEMS.axe.attack);
});

test('players get one reward for each social network', async () => {
  const results = [];
  for (const network of ['youtube', 'youtube', 'elsewhere']) results.push(await ask(`redeem_social_reward/${network}`));
  expect(results.map(({ redeem_result }) => redeem_result.result)).toEqual([true, false, false]);
  expect(player.favorPoints).toBe(25);
});
