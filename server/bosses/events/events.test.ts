import { beforeEach, expect, test, vi } from 'vitest';
import type { BossListAnswer, BossLoadAnswer } from '../../../src/game/bosses/answers';
import { type BossBattleData, battlePath } from '../../../src/game/bosses/record';
import type { LocalServer } from '../../index';
import { type Ask, asOther, startWorld } from '../../testing';
import { DAY, WEEK } from '../../world/clock';
import { foundGuild, joinGuild } from '../../world/guilds';
import type { Player } from '../../world/player';
import { KEYS, raidKeysOf } from '../raids/keys';

let ask: Ask;
let player: Player;
let other: Player;
let server: LocalServer;
let raid: string;

beforeEach(async () => {
  ({ ask, player, other, server } = await startWorld(WEEK * 1000 * 4));
  await start();
});

const list = () => ask<BossListAnswer>('load_bosses_new/raid');
async function start(): Promise<void> {
  Object.assign(raidKeysOf(player), { keys: KEYS.map(() => 1) });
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

test('each raid action earns a token, and the raid shop charges its price', async () => {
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

test('the result of a combined attack and heal names the tokens for both', async () => {
  for (const _time of [1, 2]) {
    player.stamina.add(5);
    player.energy.refill();
    const { response } = await ask(`do_boss_attack_heal_combo/${raid}/5`);
    expect(response).toMatchObject({ raid_shop: { tokens: 2 } });
  }
  expect((await list()).raid_shop?.tokens).toBe(4);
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

test("a team advances with its members' actions and pays each member once", async () => {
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

test('players must collect their rewards before they switch teams', async () => {
  await ask('raid_games_join_team/2');
  vi.setSystemTime(Date.now() + 4 * DAY * 1000);
  expect(await ask('raid_games_join_team/3')).toMatchObject({ result: false });
  await ask('raid_games_collect_rewards');
  expect(await ask('raid_games_join_team/3')).toMatchObject({ result: true });
});

test('players who helped to kill a raid boss collect the shared reward once in the next week', async () => {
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

test('the three best players against a raid boss each earn a medal, which pays once', async () => {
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

test("members' actions in raids summon a guild boss, and its kill is announced and paid to each member once", async () => {
  const guild = foundGuild(server.world, player, { name: 'Oars', tag: 'OAR', flag: '' });
  const ownBoss = async () => (await list()).bosses?.find(({ is_faction_raid_boss }) => is_faction_raid_boss);
  await attack(19);
  expect(await list()).toMatchObject({
    faction_raids: { faction_raid_progress: { actions: 19, bank: 0 }, locked_data: { no_boss: true } },
  });
  await attack(1);
  const boss = (await ownBoss()) as BossBattleData;
  expect(boss).toMatchObject({ action: 'attack', raid_object: { owner_alias: 'Oars' } });
  expect((await list()).faction_raids).not.toHaveProperty('locked_data');

  raid = battlePath(boss);
  expect((await ask<BossLoadAnswer>(`do_load_boss_new/${raid}/`, asOther)).response?.txn).toBe(false);
  expect((await ask(`do_attack_boss_new/${raid}/1`, asOther)).response.txn).toBe(false);
  joinGuild(other, guild);
  player.attack = 1e6;
  await attack(1);
  for (const form of [{}, asOther]) {
    expect((await ask('get_polled_data/0/0/1/1', form)).top_event).toMatchObject({ event_type_code: '80' });
  }
  expect((await list()).faction_raids?.faction_raid_progress?.kills).toBe(1);
  expect(await ask('collect_faction_raid_reward')).toMatchObject({ txn: false });

  vi.setSystemTime(Date.now() + WEEK * 1000);
  expect((await list()).faction_raids?.user_data).toMatchObject({ can_collect: true });
  for (const form of [{}, asOther]) {
    expect(await ask('collect_faction_raid_reward', form)).toMatchObject({ txn: true });
    expect(await ask('collect_faction_raid_reward', form)).toMatchObject({ txn: false });
  }
});

test('a guild can join a battle that was posted on its board', async () => {
  const { boss } = await ask<BossLoadAnswer>(`do_start_boss_new/11/${player.id}`);
  const call = `request_boss_help/${player.id}/11/${boss?.s_ts}`;
  expect(await ask(call)).toMatchObject({ txn: false });
  joinGuild(other, foundGuild(server.world, player, { name: 'Oars', tag: 'OAR', flag: '' }));
  const help = async () => (await ask(`do_attack_boss_new/11/${player.id}/${boss?.s_ts}/1`, asOther)).response.txn;
  expect(await help()).toBe(false);
  expect(await ask(call)).toMatchObject({ txn: true });
  const { social } = await ask('load_faction_msg_board', asOther);
  expect(social).toMatchObject([{ link: true, b_id: 11, uid: player.id, ts: boss?.s_ts }]);
  expect(await help()).toBe(true);
});
