import { expect, test } from 'vitest';
import type { GoalsAnswer } from '../src/game/goals/answers';
import { asOther, startWorld } from './testing';
import { lockFeatures } from './world/gates';

test("finished activities are marked, and new players don't have daily rewards yet", async () => {
  const { ask, player, server } = await startWorld();
  const goals = () => ask<GoalsAnswer>('get_goals_data/');
  const open = async () => (await goals()).daily_activities?.flatMap(({ active, title }) => (active ? [title] : []));
  expect(await goals()).toMatchObject({ rewards: {}, daily_quest: 3, loot_chest: 0, season: false });
  player.level = 5;
  expect((await goals()).rewards).toMatchObject({ has_collected_today: false, days_current: 1 });
  await ask('collect_daily_rewards/');
  await ask('my_tickets_data');
  expect((await goals()).rewards).toEqual({ has_collected_today: true, days_current: 1 });

  const before = await open();
  expect(before).toEqual(expect.arrayContaining(['Boosts', 'Grow Your Clan', 'Nine Doors', 'World Boss']));
  const [{ id, u_id, s_ts }] = (await ask('load_bosses_new/world')).bosses;
  await ask(`do_attack_boss_new/${id}/${u_id}/${s_ts}/1`);
  await ask(`invite_user/${server.world.neighbours[5]?.id}`);
  expect(await open()).toEqual(before?.filter((title) => !['Grow Your Clan', 'World Boss'].includes(`${title}`)));
  player.level = 1;
  lockFeatures(player);
  expect((await goals()).daily_activities).toEqual([]);
});

test('players earn points by helping friends', async () => {
  const { ask, player, other } = await startWorld();
  await ask(`invite_user/${other.id}`);
  await ask(`do_accept_invite/${player.id}`, asOther);
  expect(other.record()).toMatchObject({ gp_help: 200 });
  await ask('do_accept_gift_all', asOther);
  expect(other.record().gp_help).toBeGreaterThan(200);
});
