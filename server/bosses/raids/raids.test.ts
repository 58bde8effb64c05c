import { beforeEach, expect, test, vi } from 'vitest';
import type {
  BossActionAnswer,
  BossCollectAnswer,
  BossListAnswer,
  BossLoadAnswer,
} from '../../../src/game/bosses/answers';
import { type BossBattleData, battlePath } from '../../../src/game/bosses/record';
import type { QuestAnswer, QuestList } from '../../../src/game/quests/answers';
import { type Ask, asOther, startWorld } from '../../testing';
import { WEEK } from '../../world/clock';
import type { Player } from '../../world/player';
import { KEYS, raidKeysOf } from './keys';

let ask: Ask;
let player: Player;
let other: Player;

beforeEach(async () => {
  ({ ask, player, other } = await startWorld(WEEK * 1000 * 4));
});

const list = () => ask<BossListAnswer>('load_bosses_new/raid');
const giveKeys = () => Object.assign(raidKeysOf(player), { keys: KEYS.map(() => 1) });

async function start(): Promise<BossBattleData> {
  giveKeys();
  return (await ask<BossLoadAnswer>(`do_start_boss_new/31/${player.id}`)).boss as BossBattleData;
}

test('each of the first four locations holds a key, and four keys open one raid', async () => {
  player.level = 7;
  const drops = [];
  for (const { quest } of KEYS) {
    for (let i = 0; i < 3; i++) {
      player.energy.refill();
      drops.push((await ask<QuestAnswer>(`do_quest/${quest}`)).quest_response);
    }
  }
  expect(drops.map((drop) => drop && 'raid_drop' in drop && drop.raid_drop)).toEqual(
    KEYS.flatMap(() => [false, false, true]),
  );
  expect(drops.at(-1)).toMatchObject({ raid_info: { count: 4, name: 'Old Smoke Under the Hill' } });
  expect(await ask('get_raid_boss_key_progress/')).toMatchObject({ own_all: true, key_3: { own: true, count: 1 } });
  expect((await list()).bosses?.[0]).toMatchObject({ action: 'start', type: 'raid', locked: [] });

  const path = `do_start_boss_new/31/${player.id}`;
  expect(await ask(path)).toMatchObject({ response: { txn: true }, boss: { action: 'attack', raid_object: {} } });
  expect(await ask('get_raid_boss_key_progress/')).toMatchObject({ own_all: false, key_0: { count: 0 } });
});

test('a pass opens one raid without keys', async () => {
  const path = `do_start_raid_pass/31/${player.id}`;
  expect((await list()).bosses?.at(-1)).toMatchObject({
    action: 'disabled',
    locked: Array(4).fill({ category: 'key' }),
  });
  expect(await ask(path)).toMatchObject({ response: { txn: false } });
  player.favorPoints = 9;
  expect(await ask('buy_raid_pass')).toMatchObject({ response: { txn: false } });
  player.favorPoints = 25;
  expect(await ask('buy_raid_pass')).toMatchObject({ can_use_pass: true, can_buy_pass: false });
  expect(await ask('buy_raid_pass')).toMatchObject({ response: { txn: false } });
  expect(await ask(path)).toMatchObject({ response: { txn: true } });
  expect([player.favorPoints, await list()]).toMatchObject([15, { can_use_pass: false }]);
});

test("last week's keys open nothing and can be traded once", async () => {
  giveKeys();
  vi.setSystemTime(Date.now() + WEEK * 1000);
  expect((await ask<QuestList>('load_quest/')).raid).toMatchObject({ has_turn_in: true, key_0: { own: false } });
  expect(await list()).toMatchObject({ has_turn_in: true, turn_in_reward: { num: 4, reward: 20 } });
  expect(await ask('turn_in_raid_keys/')).toMatchObject({ raid: { xp: 20 }, user: { lvl: 2 } });
  expect(await ask('turn_in_raid_keys/')).not.toHaveProperty('raid');
});

test('players need the invite for their level to join a raid, and can return without one', async () => {
  const { raid_object, ...raid } = await start();
  const enter = (invite = '') => ask<BossLoadAnswer>(`do_load_raid/${raid_object?._id}`, { ...asOther, invite });
  const hit = (form = {}) => ask<BossActionAnswer>(`do_attack_boss_new/${battlePath(raid)}/1`, { ...asOther, ...form });
  const { low = '', high } = raid_object?.invites ?? {};
  expect((await hit()).response?.txn).toBe(false);
  expect(await enter(high)).toMatchObject({ generic_error: true, response: { txn: false } });
  expect(other.stamina.value()).toBe(5);
  expect(await enter(low)).toMatchObject({ raid_invite: low, boss: { raid_object: { num_helpers: 2 } } });
  expect((await enter(low)).boss?.raid_object).not.toHaveProperty('invites');
  expect((await hit()).response).toMatchObject({ txn: true, raid_health_loss: 40 });

  const crowd = Array.from({ length: 9 }, (_, index) => ({ access_token: `crowd${index}`, invite: low }));
  const entries = [];
  for (const each of crowd) entries.push(await ask<BossLoadAnswer>(`do_load_raid/${raid_object?._id}`, each));
  expect(entries.filter(({ response }) => !response?.txn)).toEqual([entries.at(-1)]);
});

test('a raid party shares its health and can heal it with energy', async () => {
  const path = battlePath(await start());
  player.level = 80;
  player.stamina.add(15);
  player.energy.add(30);
  expect(await ask(`do_raid_heal/${path}/10`)).toMatchObject({ response: { txn: false } });
  const { response, boss } = await ask<BossActionAnswer>(`do_power_attack_boss_new/${path}/20`);
  expect(response).toMatchObject({ txn: true, raid_health_loss: 760 });
  expect(boss?.raid_object).toMatchObject({ defense: 9240, max_defense: 10_000 });
  expect(player.health.value()).toBe(100);
  expect((await ask<BossActionAnswer>(`do_boss_attack_heal_combo/${path}/5`)).response?.code).toBe('stamina');
  player.stamina.add(5);
  expect(await ask(`do_boss_attack_heal_combo/${path}/5`)).toMatchObject({
    response: { stam: 5, energy: 10, heal: 300, att_heal_combo: true },
    boss: { total_actions: 3, min_actions_percent_progress: 15, raid_object: { defense: 9340 } },
  });
  expect((await ask<BossActionAnswer>(`do_raid_heal/${path}/50`)).response?.code).toBe('energy_raid');
  expect(player.energy.value()).toBe(40);
  expect(await ask(`do_raid_heal/${path}/40`)).toMatchObject({ response: { heal: 660 } });
});

test('neighbours win their own raid, and players who helped are paid once', async () => {
  const raid = (await list()).bosses?.find(({ raid_object }) => raid_object) as BossBattleData;
  expect(raid).toMatchObject({ is_owner: false, action: 'attack', raid_object: { owner_alias: 'Old Tove' } });
  expect(await ask(`do_attack_boss_new/${battlePath(raid)}/1`)).toMatchObject({ response: { txn: true } });
  vi.setSystemTime(Date.now() + 40 * 3_600_000);
  const dead = (await list()).bosses?.find(({ action }) => action === 'collect');
  expect(dead).toMatchObject({ raid_object: { dead: true } });
  const path = `do_collect_raid/${battlePath(raid)}/${raid.raid_object?._id}`;
  const { response } = await ask<BossCollectAnswer>(path);
  expect(response).toMatchObject({ txn: true, cash: 36_400 });
  // A single attack earns no item.
  expect(response).not.toHaveProperty('inv_out');
  expect((await ask<BossCollectAnswer>(path)).response?.txn).toBe(false);
});
