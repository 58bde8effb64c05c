import { expect, test } from 'vitest';
import type { GoalsAnswer } from '../src/game/goals/answers';
import { startWorld } from './testing';

test('what is done today is not on the list, and beginners have no reward yet', async () => {
  const { ask, player } = await startWorld();
  const goals = () => ask<GoalsAnswer>('get_goals_data/');
  expect(await goals()).toMatchObject({ rewards: {}, daily_quest: 3, loot_chest: 0, season: false });
  player.level = 5;
  expect((await goals()).rewards).toEqual({ has_collected_today: false, days_current: 1 });
  await ask('collect_daily_rewards/');
  const { rewards, daily_activities } = await goals();
  expect(rewards).toEqual({ has_collected_today: true, days_current: 1 });
  expect(daily_activities).toMatchObject([{ class_id: 'daily_worldboss_banner', active: true }]);
  const [{ id, u_id, s_ts }] = (await ask('load_bosses_new/world')).bosses;
  await ask(`do_attack_boss_new/${id}/${u_id}/${s_ts}/1`);
  expect((await goals()).daily_activities).toMatchObject([{ active: false }]);
});
