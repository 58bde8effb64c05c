import { expect, test, vi } from 'vitest';
import { lifetimeStatsOf } from '../profiles/lifetime-stats';
import { type Ask, otherOf, startWorld } from '../testing';
import { MINUTE } from '../world/clock';
import { foundGuild, joinGuild } from '../world/guilds';
import type { Player } from '../world/player';

/** Players can join a guild war from half past on. */
const GATHERS = Date.UTC(2031, 0, 2, 0, 30);
const WAR = GATHERS / 1000 + 20 * MINUTE;
const at = (minutes: number) => vi.setSystemTime(GATHERS + minutes * MINUTE * 1000);

/** Founds the only two guilds of this world, each with one member. */
async function foundGuilds() {
  // At this time no guild of neighbours has joined yet.
  const world = await startWorld(GATHERS - 8 * MINUTE * 1000);
  const { ask, server, player, other } = world;
  (server.world.neighbours as Player[]).splice(0);
  server.world.guilds.clear();
  for (const [leader, tag] of [
    [player, 'OAR'],
    [other, 'EEL'],
  ] as const) {
    // A new level would refill the Stamina.
    leader.level = 20;
    foundGuild(server.world, leader, { name: `Guild of ${tag}`, tag, flag: `${tag}.png` });
  }
  at(0);
  return { ...world, theirs: otherOf(ask) };
}

async function startWar() {
  const world = await foundGuilds();
  const { ask, theirs } = world;
  for (const each of [ask, theirs]) await each('do_join_faction_war/');
  at(20);
  const id = (await theirs('get_faction_war_header_data/')).curr_encd_id;
  return { ...world, id };
}

test('one member enrolls the whole guild, and every other member can opt out', async () => {
  const { ask, player, theirs, other } = await foundGuilds();
  if (player.guild) joinGuild(other, player.guild);
  const told = async () => {
    const { response } = await theirs('get_faction_war_lobby_data/');
    const { war } = (await theirs('load_home_new/')).faction;
    const { war_data } = await theirs(`load_faction/${player.guild?.id}`);
    const { is_enrolled, is_faction_enrolled, count } = response.current_data;
    expect([war.is_enrolled, war.can_join, war_data.enrolled]).toEqual([is_enrolled, response.can_join, is_enrolled]);
    return [is_enrolled, is_faction_enrolled, count];
  };
  expect(await told()).toEqual([false, false, 0]);
  expect(await theirs('do_leave_faction_war/')).toMatchObject({ txn: false });
  expect(await ask('do_join_faction_war/')).toMatchObject({ response: { txn: true } });
  expect(await told()).toEqual([true, true, 2]);
  expect(await theirs('do_leave_faction_war/')).toMatchObject({ txn: true });
  expect(await told()).toEqual([false, true, 1]);
  at(20);
  expect(await theirs('do_join_faction_war/')).toMatchObject({ response: { txn: false } });
  expect(await ask('do_leave_faction_war/')).toMatchObject({ txn: false });
  expect(await theirs('get_faction_war_header_data/')).toMatchObject({ is_active: true, is_in: false });
  const { members } = await ask(`load_faction_members_new/${player.guild?.id}`);
  expect([members.leader.war_status, members.members[0].war_status]).toEqual([true, false]);
});

test("a guild in war mode joins automatically, and players without a guild can't join", async () => {
  const { ask, theirs, other } = await foundGuilds();
  await ask('create_faction/', { officer_1_id: '0', war: '1' });
  expect(await ask('get_faction_war_header_data/')).toMatchObject({ is_active: false, is_in: true, time: 20 * MINUTE });
  other.guild = undefined;
  expect(await theirs('do_join_faction_war/')).toMatchObject({ response: { txn: false } });
  expect((await theirs('get_faction_war_lobby_data/')).response.can_join).toBe(false);
});

test('an attack costs Stamina and war tokens, and takes health from the whole guild', async () => {
  const { ask, player, theirs, id } = await startWar();
  player.attack = 150;
  expect((await ask(`do_attack_faction_war/${id}/3`)).response).toMatchObject({
    txn: true,
    header: { stamina: 2, tokens: 47, war_points: '450' },
    view: { their_hp: 150, their_max_hp: 600, their_kill_reward: 120 },
    data: { winner: true, kill_opp: false, points: 450, stamina: 3, token: 3 },
  });
  expect((await ask(`do_attack_faction_war/${id}/1`)).response.data).toMatchObject({ kill_opp: true, points: 270 });
  expect(lifetimeStatsOf(player).victories).toBe(2);
  const backAt = WAR + 5 * MINUTE;
  const own = (await ask('get_faction_war_header_data/')).curr_encd_id;
  expect(await theirs('get_faction_war_header_data/')).toMatchObject({ health: 0, r_ts: backAt });
  for (const path of [`do_attack_faction_war/${own}/1`, 'do_heal_faction_war/'])
    expect((await theirs(path)).response).toMatchObject({ txn: false, er_code: 4, r_ts: backAt });
  expect(await ask('get_faction_war_fight_list_data/')).toMatchObject({ is_empty: true, rank: 1, division_rank: 1 });

  const feed = async (asks: Ask) => (await asks(`get_faction_war_feed/${WAR}`)).messages;
  expect(await feed(ask)).toMatchObject([{ result_id: 2, did_initiate: 1, attacker_eu_id: id }, { result_id: 1 }]);
  expect(await feed(theirs)).toMatchObject([{ result_id: 4, did_initiate: 0 }, { result_id: 3 }]);
  at(25);
  expect(await theirs('get_faction_war_header_data/')).toMatchObject({ health: 600, r_ts: 0 });
});

test('a refused action costs nothing', async () => {
  const { ask, player, id } = await startWar();
  const refused = async (path: string) => {
    const { response } = await ask(path);
    const { tokens, stamina } = response.header;
    return [response.txn, response.er_code, tokens, stamina];
  };
  for (const path of ['nobody/1', `${id}/0`, `${id}/4`, `${id}/x`])
    expect(await refused(`do_attack_faction_war/${path}`)).toEqual([false, undefined, 50, 5]);
  expect(await refused('do_heal_faction_war/')).toEqual([false, undefined, 50, 5]);
  player.stamina.spend(4);
  expect(await refused(`do_attack_faction_war/${id}/2`)).toEqual([false, 15, 50, 1]);
  at(50);
  const { response } = await ask(`do_attack_faction_war/${id}/1`);
  expect(response).toMatchObject({ txn: false, header: { health: false, tokens: 50 } });
});

test('war tokens run out, refill over time, and can be bought for oneself and other members', async () => {
  const { ask, player, theirs, other, id } = await startWar();
  player.stamina.add(100);
  player.attack = 0;
  for (let times = 0; times < 25; times++) await ask(`do_attack_faction_war/${id}/2`);
  const { response } = await ask(`do_attack_faction_war/${id}/1`);
  expect(response).toMatchObject({ er_code: 14, refill_cost: 4, refill_amount: 67, header: { tokens: 0 } });
  at(22);
  expect(await ask('get_faction_war_header_data/')).toMatchObject({ tokens: 2, tokens_max: 50, token_ts: MINUTE });

  expect(await ask(`do_refill_war_tokens/${other.id}`)).toMatchObject({ response: { txn: false } });
  if (player.guild) joinGuild(other, player.guild);
  // A player who fought for another guild can't change sides during the war.
  expect(await ask(`do_refill_war_tokens/${other.id}`)).toMatchObject({ response: { txn: false } });
  player.favorPoints = 11;
  expect((await ask('do_refill_war_tokens/')).response).toMatchObject({
    header: { tokens: 69, offer_points: 7 },
    data: { u_id: player.id, token: 67 },
  });
  expect(await ask(`do_refill_war_tokens/${player.id}`)).toMatchObject({ response: { txn: true } });
  expect(await ask('do_refill_war_tokens/')).toMatchObject({ response: { txn: false } });
  expect(player.favorPoints).toBe(3);
  expect(await theirs('do_refill_war_tokens/x')).toMatchObject({ response: { txn: false } });
});

test("players can't buy war tokens for members who have left the guild", async () => {
  const { ask, player, other } = await foundGuilds();
  if (player.guild) joinGuild(other, player.guild);
  await ask('do_join_faction_war/');
  at(20);
  player.favorPoints = 8;
  expect((await ask(`do_refill_war_tokens/${other.id}`)).response).toMatchObject({ txn: true });
  other.guild = undefined;
  expect((await ask(`do_refill_war_tokens/${other.id}`)).response).toMatchObject({ txn: false });
  expect(player.favorPoints).toBe(4);
});

test('a heal costs a war token, restores a tenth, and is limited to ten in 15 minutes', async () => {
  const { ask, player, theirs, id } = await startWar();
  player.attack = 595;
  await ask(`do_attack_faction_war/${id}/1`);
  const heals = () => theirs(`get_faction_war_heal_data/${WAR}`);
  expect(await heals()).toMatchObject({ health: 5, max_health: 600, heals: 10, max_heals: 10 });
  expect((await theirs('do_heal_faction_war/')).response).toMatchObject({
    txn: true,
    header: { health: 65, tokens: 49 },
    data: { health_gained: 60, token: 1 },
  });
  player.attack = 10;
  for (let times = 0; times < 9; times++) {
    await theirs('do_heal_faction_war/');
    await ask(`do_attack_faction_war/${id}/1`);
  }
  expect(await heals()).toMatchObject({ heals: 0, seconds_left: 15 * MINUTE });
  expect(await theirs('do_heal_faction_war/')).toMatchObject({ response: { txn: false } });
  at(35);
  expect(await heals()).toMatchObject({ heals: 10 });
  expect(await theirs('get_faction_war_heal_data/1')).toMatchObject({ txn: false });
});

test('members see what each of them has done, and their record against the other guild', async () => {
  const { ask, player, other, id } = await startWar();
  await ask(`do_attack_faction_war/${id}/1`);
  expect((await ask('get_faction_war_profile/')).response.data).toMatchObject({
    alias: 'Guild of OAR',
    attacks: 1,
    self: { atk_str: 5 },
    total_actions: 1,
    min_actions: 5,
    actions_comp: false,
  });
  const { data } = (await ask(`get_faction_war_profile/${id}`)).response;
  expect(data).toMatchObject({ vs: { wins: 1, losses: 0 }, is_saved: false, g_id: other.guild?.id });
  expect(data.self).toBeUndefined();
  expect((await ask('get_faction_war_member_list_data/')).members).toMatchObject([
    { num: 1, u_id: player.id, tokens: 49, attacks: 1, wins: 1, heals: 0, refills: 0 },
  ]);
  await ask(`do_save_war_target/${id}`);
  expect((await ask('get_faction_war_saved_list_data/')).targets).toMatchObject([{ eu_id: id, div: 'E' }]);
  await ask(`do_remove_war_target/${id}`);
  expect(await ask('get_faction_war_saved_list_data/')).toMatchObject({ is_empty: true });
  for (const path of ['get_faction_war_profile/x', `get_faction_war_profile/${id}/1`, 'do_save_war_target/x'])
    expect((await ask(path)).response).toMatchObject({ txn: false, msg: expect.any(String) });
  for (const path of ['get_faction_war_feed/1', 'get_faction_war_member_list_data/1', 'get_faction_war_rewards/x/0'])
    expect(await ask(path)).toMatchObject({ txn: false, msg: expect.any(String) });
});

test("active members are paid once, for the guild's rank overall and in its division", async () => {
  const { ask, player, theirs, id } = await startWar();
  for (let times = 0; times < 5; times++) await ask(`do_attack_faction_war/${id}/1`);
  at(52);
  const waiting = async (asks: Ask) => (await asks('get_faction_war_lobby_data/')).response;
  const { collect_data } = await waiting(ask);
  expect(collect_data).toMatchObject({
    war_ts: WAR,
    rank: 1,
    eligible: true,
    expires_in: 8 * MINUTE,
    division: { name: 'E', rank: 1 },
  });
  expect((await waiting(theirs)).collect_data).toMatchObject({ rank: 2, eligible: false });
  expect(await theirs(`do_collect_faction_war/${WAR}`)).toMatchObject({ response: { txn: false } });

  const { cash } = player;
  expect(await ask(`do_collect_faction_war/${WAR}`)).toMatchObject({ response: { txn: true } });
  expect(await ask(`do_collect_faction_war/${WAR}`)).toMatchObject({ response: { txn: false } });
  expect(player.cash).toBe(cash + collect_data.cash + collect_data.division.cash);
  expect((await waiting(ask)).flags).toEqual({ collect_pending: false, has_last_war: true });

  const board = async (name: string) => ask(`get_faction_war_leaderboard/${WAR}/1/${name}`);
  expect(await board('overall/0')).toMatchObject({
    logged_in_group: { rank: 1 },
    groups: [{ rank: 1 }, { eu_id: id }],
  });
  expect(await board('division/0')).toMatchObject({ groups: [] });
  expect((await ask('get_faction_war_header_data/')).last_war_ts).toBe(WAR);
});

test('neighbours join with their guilds, fight and heal', async () => {
  const { ask } = await startWorld(GATHERS);
  vi.mocked(Math.random).mockRestore();
  at(49);
  const { current_ts } = await ask('get_faction_war_header_data/');
  const { groups } = await ask(`get_faction_war_leaderboard/${current_ts}/1/overall/0`);
  expect(groups).toHaveLength(6);
  expect(groups[0].war_points).toBeGreaterThan(0);
});
