import { beforeEach, expect, test, vi } from 'vitest';
import type { FightAnswer, FightList } from '../../src/game/fights/answers';
import { detailsOf } from '../factions/details';
import type { LocalServer } from '../index';
import { type Ask, asOther, startWorld } from '../testing';
import { befriend } from '../world/allies';
import { foundGuild, joinGuild } from '../world/guilds';
import type { Player } from '../world/player';

let ask: Ask;
let server: LocalServer;
let player: Player;
let other: Player;
let opponent: Player;

beforeEach(async () => {
  ({ ask, server, player, other } = await startWorld());
  const { battle = [] } = await list();
  opponent = server.world.players.get(Number(battle[1]?.u_id)) as Player;
});

const list = () => ask<FightList>('load_battle_list/');
const attack = (path: string) => ask<FightAnswer>(path);
const again = () => attack(`do_attack_target_new/${opponent.id}/0`);
const belongings = () => [player.cash, player.experience, player.stamina.value(), player.health.value()];

test('opponents are sorted by level, with the undead neighbour last and without allies', async () => {
  const { battle = [] } = await list();
  expect(battle.map(({ lvl, dead }) => (dead ? 'undead' : lvl))).toEqual([1, 2, 3, 4, 7, 12, 18, 26, 41, 'undead']);
});

test('beginners, who can only tap their first opponent, get one who can still fight', async () => {
  player.extraFields.ftue_key = 'fight_list_3';
  other.health.spend(95);
  expect((await list()).battle?.[0]).toMatchObject({ u_id: opponent.id, act: true });
});

test.each([
  [3, [2, 3, 4]],
  [12, [7, 12, 18]],
])('a random fight at level %i is against an opponent of about that level', async (level, met) => {
  Object.assign(player, { level, attack: 500 });
  other.level = 80;
  const levels = [];
  for (const luck of [0, 0.5, 0.99]) {
    vi.mocked(Math.random).mockReturnValue(luck);
    levels.push((await attack('random_fight//0')).target?.lvl);
  }
  expect(levels.sort((one, next) => Number(one) - Number(next))).toEqual(met);
  for (const { health, level: strength } of server.world.neighbours) if (strength < 30) health.spend(health.value());
  expect(await attack('random_fight//0')).toMatchObject({ error: 'empty' });
});

test.each([
  ['a narrow victory brings coins and experience', 3, true, [1520, 1, 4, 96], 88],
  ['a much stronger player takes more health and loses less', 50, true, [1520, 1, 4, 98], 70],
  ['a much weaker player loses coins, experience and more health', 0, false, [1480, 0, 4, 70], 98],
])('%s', async (_case, skill, won, after, health) => {
  player.attack = skill;
  player.experience = won ? 0 : 1;
  const { response, target, user } = await again();
  expect(response).toMatchObject({ txn: won, action: { state: 'attack' }, stamina: 1 });
  expect([target?.hp_prog, user?.hp_prog]).toEqual([health, after[3]]);
  expect(belongings().map((count) => count + 0)).toEqual(after);
});

test('every fourth victory brings an item, until the opponent is knocked out', async () => {
  player.attack = 3;
  player.stamina.add(20);
  const fights: FightAnswer[] = [];
  for (let i = 0; i < 8; i++) fights.push(await again());
  expect(fights[7]?.achievements?.[0]).toMatchObject({ percent_completed: 80 });
  expect(fights.map(({ response }) => response?.inv_out?.length ?? 0)).toEqual([0, 0, 0, 1, 0, 0, 0, 1]);
  expect(fights.map(({ response }) => response?.disable_target_attack).lastIndexOf(false)).toBe(6);
  // The client then offers another opponent.
  expect(fights.map(({ response }) => response?.def_dead ?? response?.action?.state).slice(6)).toEqual([
    'attack',
    true,
  ]);
  expect((await list()).battle?.[1]).toMatchObject({ act: false });
  expect((await list()).owned_drop).toBe(2);
  expect((await ask('load_home_new/')).stats).toMatchObject({ battle_wins: 8, battle_kills: 1 });
});

test.each([
  ['an attack on an unknown player', 'do_attack_target_new/7/0', () => {}, undefined],
  ['more stamina than the level allows', 'do_attack_target_new/ID/3', () => {}, undefined],
  ['a negative amount of stamina', 'do_attack_target_new/ID/-4', () => (player.level = 80), undefined],
  ['an attack on a player who is knocked out', 'do_attack_target_new/ID/0', () => opponent.health.spend(95), undefined],
  ['a fight without health', 'do_attack_target_new/ID/0', () => player.health.spend(95), 'heal-user'],
  ['a fight without stamina', 'do_attack_target_new/ID/0', () => player.stamina.spend(5), 'offer-stamina'],
])('%s is refused and costs nothing', async (_case, path, prepare, state) => {
  prepare();
  const before = belongings();
  const { response } = await attack(path.replace('ID', String(opponent.id)));
  expect(response).toMatchObject({ txn: false, msg: expect.any(String) });
  expect(response?.action?.state).toBe(state);
  expect(belongings()).toEqual(before);
});

test('a medic heals players who are knocked out, as long as they can pay', async () => {
  Object.assign(player, { medic: true, attack: 50, cash: 80 });
  player.health.spend(90);
  const { response } = await again();
  expect(response).toMatchObject({
    txn: true,
    att_dead: false,
    personal_medic: { msg: expect.stringContaining('+92') },
  });
  expect([player.health.value(), player.cash]).toEqual([100, 8]);
  player.health.spend(95);
  expect((await again()).response?.action?.state).toBe('heal-user');
  player.cash = 200;
  expect((await again()).response).toMatchObject({ txn: true, personal_medic: {} });
});

test('the chosen stamina is kept for the next attack, but not used on rivals', async () => {
  player.level = 80;
  const chosen = async () => (await list()).stamina_boost;
  expect(await ask('do_get_attk_boost/2')).toMatchObject({ total_boost: 24 });
  expect(await chosen()).toBe(3);
  await again();
  expect(await chosen()).toBe(3);
  await attack(`do_attack_target_new/${opponent.id}/1`);
  expect(await chosen()).toBe(2);
  expect(await ask('load_battle_list/', { stamina_boost: '1' })).toMatchObject({ stamina_boost: 1 });
  expect(await ask('load_battle_list/', { stamina_boost: '99' })).toMatchObject({ stamina_boost: 1 });
});

test('a random fight picks an opponent who can still fight, or reports that there is none', async () => {
  Object.assign(player, { level: 80, attack: 500 });
  const { response } = await attack('random_fight//2');
  expect(response).toMatchObject({ txn: true, stamina: 3, details: { user_attack_boost: 24 } });
  for (const { health } of [...server.world.neighbours, other]) health.spend(health.value());
  expect(await attack('random_fight//0')).toMatchObject({ error: 'empty' });
});

test('an attacked player loses the coins, gets a notice and a new rival, and can have set a trap', async () => {
  player.attack = 50;
  const hit = async () => (await attack(`do_attack_target_new/${other.id}/0`)).response;
  const notice = async () => (await ask('get_polled_data/0/0/0/0', asOther)).top_event;
  await notice();
  expect(await hit()).toMatchObject({ txn: true, cash: 20 });
  expect([player.cash, other.cash]).toEqual([1520, 1480]);
  expect(await notice()).toMatchObject({
    event_type_code: '3',
    event_data_array: { '%opponent_user_id%': `${player.id}`, '%cash%': '20', '%dmg_taken%': '30' },
  });
  expect((await ask('load_rivals', asOther)).rivals).toMatchObject([{ u_id: player.id }]);

  await ask(`do_ambush_target/${player.id}/1`, asOther);
  expect(await hit()).toMatchObject({ txn: false, hp: 32 });
  expect([player.cash, other.cash, player.health.value()]).toEqual([1500, 1450, 66]);
});

test("allies can't fight each other, unless their guild holds skirmishes", async () => {
  befriend(player, other);
  const seen = async () => (await list()).battle?.some(({ u_id }) => u_id === other.id);
  const hit = async () => (await attack(`do_attack_target_new/${other.id}/0`)).response?.stamina;
  const profile = async () => (await ask(`view_profile/${other.id}`)).profile;
  expect([await seen(), await hit()]).toEqual([false, undefined]);
  expect(await profile()).toMatchObject({ hide_action: true, faction_civil_war: false });
  const guild = foundGuild(server.world, player, { name: 'Oars of Odd', tag: 'ODD', flag: '' });
  joinGuild(other, guild);
  detailsOf(guild).settings.civil_war = 1;
  expect([await seen(), await hit()]).toEqual([true, 1]);
  expect(await profile()).toMatchObject({ hide_action: false, faction_civil_war: true });
});

test('players can call for help once against each opponent', async () => {
  const call = async (id: unknown) => (await ask('do_ask_for_battle_help/', { target_id: String(id) })).response;
  expect(await call(opponent.id)).toMatchObject({ txn: true, target_name: opponent.name });
  expect([(await call(opponent.id)).txn, (await call(player.id)).txn, (await call('')).txn]).toEqual([
    false,
    false,
    false,
  ]);
});

test("drops are listed up to the player's level, or all on request", async () => {
  Object.assign(player, { level: 12 });
  player.items.ring = 2;
  const { drops, owned_counts } = await ask('get_fight_drops/');
  expect(owned_counts).toBe(1);
  expect(drops).toMatchObject([
    { min_level: 1, max_level: 9, current: false, owned_count: 0 },
    { min_level: 10, max_level: 19, current: true, owned_count: 1, item_count: 3, rare: [{ qty: 2 }] },
  ]);
  expect((await ask('get_fight_drops/1')).drops).toHaveLength(4);
});
