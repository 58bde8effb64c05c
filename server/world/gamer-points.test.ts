import { expect, test, vi } from 'vitest';
import { startWorld } from '../testing';
import { DAY } from './clock';
import { addGamerPoints } from './gamer-points';

const MIDNIGHT = Date.UTC(2030, 0, 5);

test('adventures at the newest place and fights earn gamer points', async () => {
  const { ask, server, player } = await startWorld();
  const opponent = server.world.neighbours.find(({ level }) => level === 12);
  const results = [await ask('do_quest/101')];
  player.attack = 99;
  results.push(await ask(`do_attack_target_new/${opponent?.id}/0`));
  player.attack = 0;
  results.push(await ask(`do_attack_target_new/${opponent?.id}/0`));
  expect(results.map(({ quest_response, response }) => quest_response?.gps ?? response.gp)).toEqual([100, 300, 150]);
  expect(player.record()).toMatchObject({ gp_quest: 100, gp_battle: 450, gp_boss: 0, gp_help: 0 });

  player.level = 99;
  expect(await ask('do_quest/101')).toMatchObject({ quest_response: { gps: 0 } });
});

test('each kind of gamer points has a daily limit, which resets at midnight', async () => {
  const { player } = await startWorld(MIDNIGHT - 1000);
  expect([1, 2, 3].map(() => addGamerPoints(player, { boss: 2400, help: 600 }))).toEqual([3000, 2800, 200]);
  vi.setSystemTime(MIDNIGHT);
  expect(player.record()).toMatchObject({ gp_boss: 0, gp_help: 0 });
  vi.setSystemTime(MIDNIGHT + 1000 * (DAY - 1));
  expect(addGamerPoints(player, { help: 200 })).toBe(200);
});
