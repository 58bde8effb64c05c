import { beforeEach, expect, test, vi } from 'vitest';
import { type Ask, startWorld } from '../testing';
import { DAY } from '../world/clock';
import type { Player } from '../world/player';

let ask: Ask;
let player: Player;

beforeEach(async () => {
  ({ ask, player } = await startWorld(1000.5 * DAY * 1000));
  player.level = 5;
});

const sleep = (days: number) => vi.setSystemTime(Date.now() + days * DAY * 1000);
const today = async () => {
  const { daily_rewards_details } = await ask('get_daily_reward_data/');
  return daily_rewards_details.findIndex(({ is_current_day }: { is_current_day: boolean }) => is_current_day) + 1;
};

test('players get one reward a day, and a missed day starts the series again', async () => {
  expect((await ask('load_home_new/')).daily_rewards).toMatchObject({ has_collected_today: false });
  expect(await ask('collect_daily_rewards/')).toMatchObject({ has_collected_today: true });
  expect(await ask('collect_daily_rewards/')).toMatchObject({ txn: false });
  expect(await ask('load_home_new/')).not.toHaveProperty('daily_rewards');
  for (let day = 2; day <= 7; day++) {
    sleep(1);
    expect(await today()).toBe(day);
    await ask('collect_daily_rewards/');
  }
  expect(player.lootChests).toBe(2);
  sleep(1);
  expect(await today()).toBe(1);
  await ask('collect_daily_rewards/');
  sleep(2);
  expect(await today()).toBe(1);
});

test('a chosen preference applies from the next day on', async () => {
  expect(await ask('update_daily_reward_preference/energy')).toMatchObject({ txn: false });
  await ask('collect_daily_rewards/');
  expect(await ask('update_daily_reward_preference/energy')).toMatchObject({ preference: 'energy' });
  sleep(1);
  expect((await ask('collect_daily_rewards/')).collection_results.rewards[0].data.name).toBe('Energy');
});
