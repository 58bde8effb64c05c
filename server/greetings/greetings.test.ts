import { beforeEach, expect, test, vi } from 'vitest';
import { type Ask, startWorld } from '../testing';
import { DAY, HOUR } from '../world/clock';
import type { Player } from '../world/player';

let ask: Ask;
let player: Player;
beforeEach(async () => {
  ({ ask, player } = await startWorld(0));
  await ask('load_user/');
});

/** Starts the game again and returns the greeting of its first home screen. */
async function start() {
  await ask('load_user/');
  const { rewards, campaign_rewards, offline_achievements } = await ask('load_home_new/');
  return rewards ?? campaign_rewards ?? offline_achievements;
}

test("each start shows the level's greeting until it is collected, and only on the first home screen", async () => {
  player.level = 2;
  for (const _ of [1, 2]) expect(Object.keys((await start()).response.items)).toHaveLength(3);
  expect((await ask('load_home_new/')).rewards).toBeUndefined();

  const { cash } = player;
  const txns = [];
  for (const id of ['unknown', 'merchant', 'merchant', 'warrior'])
    txns.push((await ask(`collect_reward/${id}`)).response.txn);
  expect(txns).toEqual([false, true, false, false]);
  expect(player.cash).toBe(cash + 2500);
  expect(await start()).toBeUndefined();
});

test('players get all rewards of a campaign, or the one that they have chosen', async () => {
  player.level = 4;
  expect(await start()).toMatchObject({ campaign_id: '401', c_type: 1 });
  const results = [];
  for (const path of ['401', '401/9', '401/2', '401/1', '301', '301', '999'])
    results.push((await ask(`collect_campaign_reward/${path}`)).result);
  expect(results).toEqual([false, false, true, false, true, false, false]);
  expect(player.items).toEqual({ rune: 1, cloak: 1, ring: 1, feather: 1 });
});

test('players who have been away first see the attacks of neighbours', async () => {
  player.level = 3;
  vi.setSystemTime(9 * 60_000);
  expect(await start()).toMatchObject({ campaign_id: '301' });
  vi.setSystemTime(20 * 60_000);
  const { offline_attacks, offline_wins, offline_time } = await start();
  expect([offline_attacks, offline_time]).toEqual([3, '15 minutes']);
  expect(offline_wins).toBeLessThanOrEqual(3);
  player.level = 3;
  expect(await start()).toMatchObject({ campaign_id: '301' });
});

test('the daily reward comes before the attacks of neighbours', async () => {
  player.level = 5;
  vi.setSystemTime(DAY * 1000);
  expect(await start()).toBeUndefined();
  await ask('collect_daily_rewards/');
  vi.setSystemTime((DAY + HOUR) * 1000);
  expect(await start()).toHaveProperty('offline_attacks');
});

test('a link shows the promised reward until the player has collected it', async () => {
  player.level = 5;
  const campaign = async () => (await ask('load_bosses_new/raid', { campaign_id: '301' })).campaign_rewards;
  expect(await campaign()).toMatchObject({ campaign_id: '301' });
  await ask('collect_campaign_reward/301');
  expect(await campaign()).toBeUndefined();
  expect((await ask('get_crate_list/', { reward_id: 'package' })).rewards.response.items).toHaveProperty('merchant');
  expect((await ask('get_crate_list/')).rewards).toBeUndefined();
});

test('players who ask for their first items again see them, but get them only once', async () => {
  const { npp_rewards } = await ask('get_npp_rewards');
  const items = { ...player.items };
  expect(Object.keys(items)).toHaveLength(npp_rewards.length);
  expect(await ask('get_npp_rewards')).toMatchObject({ npp_rewards });
  expect(player.items).toEqual(items);
});
