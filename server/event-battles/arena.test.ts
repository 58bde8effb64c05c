import { expect, test, vi } from 'vitest';
import { type Ask, otherOf, startWorld } from '../testing';
import { HOUR, MINUTE } from '../world/clock';
import type { Player } from '../world/player';

/** Players can join an arena from the full hour on. */
const GATHERS = Date.UTC(2031, 0, 2);
const at = (minutes: number) => vi.setSystemTime(GATHERS + minutes * MINUTE * 1000);

/** Starts an arena in which only two players fight. */
async function startArena() {
  const world = await startWorld(GATHERS);
  const { ask, server, player } = world;
  (server.world.neighbours as Player[]).splice(0);
  // A new level would refill the Stamina.
  for (const each of [player, world.other]) each.level = 20;
  const other = otherOf(ask);
  await ask('do_join_battle_arena/1/Kari');
  await other('do_join_battle_arena/2/Odd%20One');
  at(20);
  const idOf = async (asks: Ask) => (await asks('get_battle_arena_header_data/')).curr_encd_id;
  return { ...world, other, ids: [await idOf(ask), await idOf(other)] };
}

test('the home screen, the header and the lobby agree on the time of the arena', async () => {
  const { ask } = await startWorld(GATHERS);
  const told = async (minutes: number) => {
    at(minutes);
    const { battle_arena } = await ask('load_home_new/');
    const { is_active, is_in, sudden_death, time } = await ask('get_battle_arena_header_data/');
    const { current_data, can_join } = (await ask('get_battle_arena_lobby_data/')).response;
    expect([battle_arena.is_active, current_data.is_active]).toEqual([is_active, is_active]);
    expect(current_data.start_ts + (is_active ? 30 * MINUTE : 0) - Date.now() / 1000).toBe(battle_arena.ts);
    return [is_active, is_in, sudden_death, time / MINUTE, can_join];
  };
  expect(await told(0)).toEqual([false, false, false, 20, true]);
  expect(await ask('do_join_battle_arena/1/Kari')).toMatchObject({
    response: { join_result: true },
    lobby_data: { can_join: false, current_data: { is_enrolled: true } },
  });
  expect(await told(19)).toEqual([false, true, false, 1, false]);
  expect(await told(20)).toEqual([true, true, false, 20, false]);
  expect(await told(40)).toEqual([true, true, true, 10, false]);
  expect(await told(50)).toEqual([false, false, false, 30, true]);
  expect(await told(60 * 9 + 30)).toEqual([true, false, false, 20, false]);
});

test.each([
  ['1/', 'empty'],
  ['1/%20%20', 'blank'],
  ['', 'two dots, which shorten the path'],
  ['1/%2E%2E%2E', 'dots'],
  [`1/${'x'.repeat(21)}`, 'too long'],
  ['1/hat', 'a nickname of a neighbour'],
  ['1/ODD%20ONE', 'a nickname of another player'],
  ['7/Kari', 'an unknown character'],
  ['x/Kari', 'a character id that is no number'],
])('the server refuses to let a player join with "%s": %s', async (path) => {
  const { ask } = await startWorld(GATHERS);
  await otherOf(ask)('do_join_battle_arena/2/Odd%20One');
  expect(await ask(`do_join_battle_arena/${path}`)).toEqual({
    response: { join_result: false, msg: expect.any(String) },
  });
  expect((await ask('get_battle_arena_header_data/')).is_in).toBe(false);
});

test("players can't join twice, or after the arena has begun", async () => {
  const { ask } = await startWorld(GATHERS);
  expect(await ask(`do_join_battle_arena/1/${encodeURIComponent('<b>/</b>')}`)).toMatchObject({
    response: { join_result: true },
  });
  expect(await ask('do_join_battle_arena/1/Again')).toMatchObject({ response: { join_result: false } });
  at(20);
  expect(await otherOf(ask)('do_join_battle_arena/1/Late')).toMatchObject({ response: { join_result: false } });
  expect((await ask('get_battle_arena_profile/')).response).toMatchObject({ txn: true, own: true, alias: '<b>/</b>' });
});

test('an attack costs the chosen Stamina and knocks out a player without health', async () => {
  const { ask, player, other, ids } = await startArena();
  player.attack = 20;
  const { response } = await ask(`do_attack_battle_arena/${ids[1]}/3`);
  expect(response).toMatchObject({
    txn: true,
    header: { stamina: 2, score: 60 },
    view: { our_alias: 'Kari', their_alias: 'Odd One', their_hp: 40, their_max_hp: 100 },
    data: { winner: true, kill_opp: false, stamina: 3, score: 60 },
  });
  expect((await other('get_battle_arena_header_data/')).health).toBe(40);
  const last = await ask(`do_attack_battle_arena/${ids[1]}/2`);
  expect(last.response).toMatchObject({ data: { kill_opp: true, score: 60 }, header: { kills: 1, stamina: 0 } });

  const backAt = GATHERS / 1000 + 22 * MINUTE;
  expect(await other('get_battle_arena_header_data/')).toMatchObject({ dead: true, killed: false, r_ts: backAt });
  expect(await other('get_battle_arena_fight_list_data/')).toMatchObject({ dead: true, respawn: false, targets: [] });
  expect(await other(`do_attack_battle_arena/${ids[0]}/1`)).toMatchObject({ response: { er_code: 15, r_ts: backAt } });
  expect(await other('battle_arena_revive/')).toMatchObject({ txn: false });
  at(22);
  expect(await other('get_battle_arena_fight_list_data/')).toMatchObject({ dead: true, respawn: true });
  expect(await other('battle_arena_revive/')).toMatchObject({ txn: true });
  expect(await other('get_battle_arena_header_data/')).toMatchObject({ dead: false, health: 100 });
});

test('a knockout in sudden death is final', async () => {
  const { ask, player, other, ids } = await startArena();
  player.attack = 9999;
  at(40);
  expect((await ask(`do_attack_battle_arena/${ids[1]}/1`)).response.data.kill_opp).toBe(true);
  expect(await other('get_battle_arena_header_data/')).toMatchObject({ dead: false, killed: true });
  expect((await other('get_battle_arena_lobby_data/')).response).toMatchObject({ txn: true, killed: true });
  expect(await other(`do_attack_battle_arena/${ids[0]}/1`)).toMatchObject({ response: { er_code: 4, killed: true } });
  at(49);
  expect(await other('battle_arena_revive/')).toMatchObject({ txn: false });
});

test('a refused attack costs nothing', async () => {
  const { ask, player, ids } = await startArena();
  const refused = async (path: string) => {
    const { response } = await ask(`do_attack_battle_arena/${path}`);
    expect([response.txn, player.stamina.value(), player.experience]).toEqual([false, 5, 5]);
    return response.er_code;
  };
  expect(await refused(`${ids[0]}/1`)).toBe(5);
  expect(await refused('nobody/1')).toBe(5);
  for (const spend of ['0', '11', '1.5', '-1', 'x']) expect(await refused(`${ids[1]}/${spend}`)).toBe(6);
  expect(await refused(`${ids[1]}/6`)).toBe(14);
  await ask('enable_defensive_stance/');
  expect(await refused(`${ids[1]}/1`)).toBe(9);
  at(50);
  expect(await refused(`${ids[1]}/1`)).toBe(2);
});

test('a defensive stance halves the damage, ends after a while and needs a break before the next', async () => {
  const { ask, player, other, ids } = await startArena();
  player.attack = 20;
  expect(await other('get_defensive_stance/')).toEqual({ txn: true, response: { status: true, delay: 0 } });
  expect(await other('enable_defensive_stance/')).toMatchObject({ response: { status: false, delay: 300 } });
  expect(await other('enable_defensive_stance/')).toMatchObject({ txn: false });
  expect((await ask(`do_attack_battle_arena/${ids[1]}/1`)).response.view.their_hp).toBe(90);
  at(23);
  expect(await other('disable_defensive_stance/')).toMatchObject({ response: { status: true, delay: 300 } });
  expect(await other('enable_defensive_stance/')).toMatchObject({ txn: false });
  at(28);
  expect(await other('enable_defensive_stance/')).toMatchObject({ txn: true });
  at(33);
  expect(await other('get_defensive_stance/')).toMatchObject({ response: { status: true, delay: 0 } });
  expect(await ask('disable_defensive_stance/')).toMatchObject({ txn: false });
});

test('attacked players read it in their feed, and can save the attacker', async () => {
  const { ask, other, ids } = await startArena();
  const feed = async (asks: Ask) => asks(`get_battle_arena_feed/${GATHERS / 1000 + 20 * MINUTE}`);
  expect(await feed(other)).toMatchObject({ is_empty: true, active: true });
  await ask(`do_attack_battle_arena/${ids[1]}/1`);
  await ask(`do_attack_battle_arena/${ids[1]}/1`);
  expect(await feed(ask)).toMatchObject({ is_empty: true });
  const entry = { attacker_alias: 'Kari', defender_alias: 'Odd One', win: false, count: 2, is_saved: false };
  expect((await feed(other)).messages).toMatchObject([entry, entry]);

  expect(await other(`do_save_arena_target/${ids[0]}`)).toMatchObject({ response: { txn: true } });
  expect((await other('get_battle_arena_saved_list_data/')).targets).toMatchObject([{ eu_id: ids[0] }]);
  expect((await other(`get_battle_arena_opp_profile/${ids[0]}`)).response).toMatchObject({ own: false, saved: true });
  expect(await other(`do_remove_arena_target/${ids[0]}`)).toMatchObject({ response: { txn: true } });
  expect(await other('get_battle_arena_saved_list_data/')).toMatchObject({ is_empty: true });
  for (const path of ['do_save_arena_target/nobody', 'do_remove_arena_target/nobody', `do_save_arena_target/${ids[1]}`])
    expect(await other(path)).toMatchObject({ response: { txn: false } });
});

test("a nickname hides the player's name until they show it", async () => {
  const { ask, player, other, ids } = await startArena();
  player.name = 'Kari Lund';
  const seen = async () => JSON.stringify(await other(`get_battle_arena_opp_profile/${ids[0]}`));
  expect(await seen()).not.toContain('Lund');
  expect(await ask('toggle_battle_arena_identity/')).toMatchObject({ txn: true, hidden: true });
  expect(await seen()).toContain('Kari (Kari Lund)');
});

test('each rank is paid once, as announced, and only until the rewards expire', async () => {
  const { ask, player, other, ids } = await startArena();
  const arena = GATHERS / 1000 + 20 * MINUTE;
  player.attack = 99999;
  await ask(`do_attack_battle_arena/${ids[1]}/1`);
  expect(await ask(`do_collect_battle_arena/${arena}`)).toMatchObject({ response: { txn: false } });
  at(55);
  const { response } = await ask('get_battle_arena_lobby_data/');
  const { collect_data, flags, last_war_data } = response;
  const rank = collect_data.rank;
  expect(flags).toEqual({ collect_pending: true, has_last_war: true });
  expect([collect_data.war_ts, collect_data.expires_in, last_war_data.rank]).toEqual([arena, 5 * MINUTE, rank]);
  const { groups } = await ask('get_battle_arena_leaderboard/');
  expect(groups[rank - 1]).toMatchObject({ eu_id: ids[0], rank });

  const { favorPoints, cash } = player;
  expect(await ask(`do_collect_battle_arena/${arena + 1}`)).toMatchObject({ response: { txn: false } });
  expect(await ask(`do_collect_battle_arena/${arena}`)).toMatchObject({ response: { txn: true } });
  expect(await ask(`do_collect_battle_arena/${arena}`)).toMatchObject({ response: { txn: false } });
  expect([player.cash - cash, player.favorPoints - favorPoints >= collect_data.offer]).toEqual([
    collect_data.cash,
    true,
  ]);
  expect((await ask('get_battle_arena_lobby_data/')).response.flags.collect_pending).toBe(false);
  at(60);
  expect(await other(`do_collect_battle_arena/${arena}`)).toMatchObject({ response: { txn: false } });
  expect((await ask(`get_battle_arena_profile/${ids[0]}/${arena}`)).response.stats.attacks).toBe(1);
  for (const path of [`get_battle_arena_profile/${ids[0]}/${arena + HOUR}`, `get_battle_arena_opp_profile/x/${arena}`])
    expect((await ask(path)).response).toMatchObject({ txn: false, msg: expect.any(String) });
  expect(await ask('get_battle_arena_feed/0')).toMatchObject({ txn: false });
});

test('neighbours join one after the other, and fight each other and the player', async () => {
  const { ask } = await startWorld(GATHERS);
  vi.mocked(Math.random).mockRestore();
  const count = async () => (await ask('get_battle_arena_lobby_data/')).response.current_data.count;
  await ask('do_join_battle_arena/1/Kari');
  const before = await count();
  at(15);
  expect(await count()).toBeGreaterThan(before);
  at(49);
  const { groups } = await ask('get_battle_arena_leaderboard/');
  expect(groups).toHaveLength(12);
  expect(groups[0].war_points).toBeGreaterThan(0);
  const { current_ts } = await ask('get_battle_arena_header_data/');
  expect((await ask(`get_battle_arena_feed/${current_ts}`)).is_empty).toBe(false);
});
