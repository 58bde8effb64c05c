import { beforeEach, expect, test, vi } from 'vitest';
import type { BossListAnswer, BossLoadAnswer } from '../../../src/game/bosses/answers';
import { battlePath } from '../../../src/game/bosses/record';
import { type Ask, startWorld } from '../../testing';
import { DAY, WEEK } from '../../world/clock';
import type { Player } from '../../world/player';
import { KEYS, ringOf } from '../raids/keys';

let ask: Ask;
let player: Player;
let raid: string;

beforeEach(async () => {
  ({ ask, player } = await startWorld(WEEK * 1000 * 4));
  await start();
});

const list = () => ask<BossListAnswer>('load_bosses_new/raid');
async function start(): Promise<void> {
  Object.assign(ringOf(player), { keys: KEYS.map(() => 1) });
  const { boss } = await ask<BossLoadAnswer>(`do_start_boss_new/31/${player.id}`);
  raid = boss ? battlePath(boss) : '';
}
async function attack(times: number): Promise<void> {
  for (let i = 0; i < times; i++) {
    player.stamina.refill();
    player.health.refill();
    await ask(`do_attack_boss_new/${raid}/1`);
  }
}

test('each raid action brings a token, and the shop takes what it says', async () => {
  await attack(25);
  expect(await list()).toMatchObject({
    raid_shop: { tokens: 30, tiers: [{}, { offers: [{ can_buy: false }, {}, {}] }, {}] },
  });
  expect(await ask('raid_shop_purchase/item/4')).toMatchObject({ txn: false, msg: expect.any(String) });
  expect(await ask('raid_shop_purchase/item/1')).toMatchObject({
    raid_shop: { tokens: 20, tiers: [{}, { offers: [{ can_buy: true }, {}, {}] }, {}] },
  });
  expect(player.items.helm).toBe(1);
  for (const offer of ['item/5', 'item/99', 'item/x', 'boost/9']) {
    expect(await ask(`raid_shop_purchase/${offer}`)).toMatchObject({ txn: false, msg: expect.any(String) });
  }
  const { favorPoints } = player;
  await ask('raid_shop_purchase/boost/1');
  expect(player.favorPoints).toBe(favorPoints - 2);
  await attack(1);
  expect((await list()).raid_shop?.tokens).toBe(22);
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

test('a team runs with what its members do, and pays each of them once', async () => {
  const join = (team: number) => ask(`raid_games_join_team/${team}`);
  expect(await join(0)).toMatchObject({ result: false });
  expect(await join(4)).toMatchObject({ result: true });
  expect(await join(3)).toMatchObject({ result: true });
  expect(await join(4)).toMatchObject({ result: false });

  vi.setSystemTime(Date.now() + 2 * DAY * 1000);
  await start();
  await attack(2);
  const { is_main_event, team_data } = (await list()).raid_games ?? {};
  expect([is_main_event, team_data?.map(({ actions }) => actions)]).toEqual([true, [0, 0, 0, 2, 0]]);
  vi.setSystemTime(Date.now() + DAY * 1000);
  expect(await ask('raid_games_collect_rewards')).toMatchObject({ rewards: [{}, {}] });
  expect(await ask('raid_games_collect_rewards')).toMatchObject({ rewards: [] });
  vi.setSystemTime(Date.now() + WEEK * 1000);
  expect(await ask('load_home_new/')).toMatchObject({ raid_games_comp: { rank: 4 } });
  expect(await ask('load_home_new/')).not.toHaveProperty('raid_games_comp');
});

test('nobody leaves a team before it has paid them', async () => {
  await ask('raid_games_join_team/2');
  vi.setSystemTime(Date.now() + 4 * DAY * 1000);
  expect(await ask('raid_games_join_team/3')).toMatchObject({ result: false });
  await ask('raid_games_collect_rewards');
  expect(await ask('raid_games_join_team/3')).toMatchObject({ result: true });
});

test('who has helped to kill one gets next week what everybody has reached, once', async () => {
  player.attack = 1e6;
  await attack(1);
  expect(await ask('collect_raid_event/')).toMatchObject({ txn: false });
  vi.setSystemTime(Date.now() + WEEK * 1000);
  const { totalizer, event_reward } = await list();
  expect([event_reward?.can_collect, totalizer?.past_checkpoints?.length]).toEqual([true, 2]);
  const { skillPoints } = player;
  expect(await ask('collect_raid_event/')).toMatchObject({ completed_checkpoints: 2 });
  expect(player.skillPoints).toBe(skillPoints + 6);
  expect(await ask('collect_raid_event/')).toMatchObject({ txn: false });
});

test('who was among the best three against a raid boss has a medal, which pays once', async () => {
  await attack(1);
  expect(await list()).not.toHaveProperty('raid_ach_collect');
  player.attack = 1e6;
  await attack(1);
  expect(await list()).toMatchObject({ raid_ach_collect: { rewards: [{ progress_string: '1 / 5' }] } });
  const { skillPoints } = player;
  expect(await ask('payout_raid_lb_ach')).toMatchObject({ bosses: expect.any(Array) });
  expect(await ask('payout_raid_lb_ach')).toMatchObject({ response: { txn: false } });
  expect(player.skillPoints).toBe(skillPoints + 2);
});
