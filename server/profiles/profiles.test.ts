import { beforeEach, expect, test, vi } from 'vitest';
import type { EquipAnswer, OwnProfileAnswer, ProfileAnswer, VanityAnswer } from '../../src/game/profiles/answers';
import type { LocalServer } from '../index';
import { type Ask, startWorld } from '../testing';
import { befriend } from '../world/allies';
import { DAY, HOUR } from '../world/clock';
import type { Player } from '../world/player';

const NOW = Date.UTC(2030, 0, 5, 12);
let ask: Ask;
let server: LocalServer;
let player: Player;
let other: Player;

beforeEach(async () => {
  ({ ask, server, player, other } = await startWorld(NOW));
});

const after = (seconds: number) => vi.setSystemTime(NOW + seconds * 1000);
const own = (tab = 'profile') => ask<OwnProfileAnswer>(`load_profile_view/${tab}`);

// --- names

test('the first new name is free, the next one costs Favor Points', async () => {
  for (const [name, left] of [
    ['Gudrid', 20],
    ['gudrid of the Oar', 10],
  ] as const) {
    expect(await ask('change_name/', { name: ` ${name} ` })).toMatchObject({ txn: true, user: { name } });
    expect(player.favorPoints).toBe(left);
  }
  expect(await ask('can_change_name/')).toMatchObject({ cost: 10 });
});

test('a name offered for free is refused if another device has used the free one meanwhile', async () => {
  await ask('can_change_name/');
  server.world.openAccount(player, 'kari@example.com', 'fjord');
  const access_token = `${server.world.signIn('kari@example.com', 'fjord')}`;
  await ask('change_name/', { name: 'Gudrid', auth_network: 'pass', access_token });
  for (const _time of [1, 2]) expect(await ask('change_name/', { name: 'Aslaug' })).toMatchObject({ txn: false });
  expect([player.name, player.favorPoints]).toEqual(['Gudrid', 20]);
  expect(await ask('can_change_name/')).toMatchObject({ cost: 10 });
  expect(await ask('change_name/', { name: 'Aslaug' })).toMatchObject({ txn: true, user: { offer_num: 10 } });
});

test.each([
  ['blank', '  ', { invalid_name: true }],
  ['too long', 'x'.repeat(51), { invalid_name: true }],
  ['already taken', 'old tove', { msg: expect.any(String) }],
])('a name that is %s is refused and costs nothing', async (_how, name, refusal) => {
  const before = player.name;
  expect(await ask('change_name/', { name })).toMatchObject({ txn: false, ...refusal });
  expect([player.name, await ask('can_change_name/')]).toMatchObject([before, { cost: 0 }]);
});

// --- Elite Chieftains

const circle = async () => {
  const { profile } = await own();
  const { data = [] } = profile?.contracts ?? {};
  return { data, names: data.map(({ name }) => name) };
};
const coins = async () => (await ask('do_quest/101')).quest_response.cash;

test("a chieftain helps for three days, and the next one arrives a minute after the player's call", async () => {
  // The player's only ally is a real person, who must decide for themselves. A neighbour answers the call instead.
  player.allies.clear();
  befriend(player, other);
  const alone = ['Ragna the Bold', undefined, undefined, undefined, undefined];
  expect((await circle()).names).toEqual(alone);
  const call = () => ask('do_contract_request_help/').then(({ response }) => response.txn);
  expect([await call(), await call()]).toEqual([true, false]);
  after(59);
  expect((await circle()).names).toEqual(alone);
  after(60);
  const { data } = await circle();
  expect(data[1]).toMatchObject({ name: 'Old Tove', time: 3 * DAY });
  after(HOUR);
  expect(await call()).toBe(true);
  after(3 * DAY);
  expect((await circle()).names).toEqual([undefined, 'Old Tove', 'Ketil Half-Hand', undefined, undefined]);
});

test('each active chieftain adds a twentieth to the coins from quests', async () => {
  expect(await coins()).toBe('+32');
  expect((await ask('do_toggle_contract/0')).data[0]).toMatchObject({ disabled: true });
  expect(await coins()).toBe('+30');
  expect(await ask('do_toggle_contract/3')).toEqual({ msg: expect.any(String) });
});

test("players who follow a friend's link become the friend's chieftain, once", async () => {
  const follow = (id: number, access_token = 'y') =>
    ask(`do_contract_help_sr/${id}`, { access_token }).then(({ response }) => response.msg);
  expect(await follow(player.id)).toContain('for three days');
  expect(await follow(player.id)).toContain('already');
  await follow(player.id, 'x');
  expect((await circle()).names.filter(Boolean)).toEqual(['Ragna the Bold', other.name]);
});

// --- looks

const wear = (id: number | string) => ask<EquipAnswer>(`equip_vanity_item/${id}`);
const wornItems = () => player.record().vanity_data as Record<'avatar' | 'badge' | 'border', { asset: string }[]>;

test('players wear one avatar at a time, fights show it, and both changed rows are sent', async () => {
  expect(await own('vanity')).toMatchObject({
    avatars: [{ is_new: true }, {}],
    badges: [{}],
    borders: [],
    overlays: [],
  });
  expect(await own('vanity')).toMatchObject({ avatars: [{ is_new: false }, {}] });
  expect(await wear(1)).toMatchObject({ txn: true, updated_items: [{ id: 1, equipped: true }] });
  const { updated_items, user } = await wear(2);
  expect(updated_items).toMatchObject([
    { id: 2, equipped: true },
    { id: 1, equipped: false },
  ]);
  expect(user?.vanity_data).toEqual(wornItems());
  const fight = await ask(`do_attack_target_new/${server.world.neighbours[5]?.id}/0`);
  expect(fight.user.vanity_data.avatar).toHaveLength(1);
  await ask('unequip_vanity_item/2');
  expect(wornItems().avatar).toEqual([]);
});

test('players can wear what they buy, and borders from level 5 on', async () => {
  player.favorPoints = 25;
  for (const id of [3, 21, 'toString']) expect(await wear(id)).toMatchObject({ txn: false, msg: expect.any(String) });
  await ask('purchase_rb_sale_item/3');
  player.level = 5;
  for (const id of [3, 21]) expect(await wear(id)).toMatchObject({ txn: true });
  expect([wornItems().avatar.length, wornItems().border.length]).toEqual([1, 1]);
  const { avatars = [] } = (await own('vanity')) as VanityAnswer;
  expect(avatars.map(({ equipped }) => equipped)).toEqual([false, false, true]);
});

// --- achievements and trophies

const trophies = async () => (await own()).trophy_case?.map((slot) => slot?.ach_id ?? 0);

test('earned achievements can be shown in three places, each only once', async () => {
  player.level = 50;
  expect(player.record()).toMatchObject({ ach: 4 });
  const { user_count, data } = await ask('load_achievements/player');
  expect([user_count, data.find(({ name }: { name: string }) => name === 'Growing Up')?.count]).toEqual([4, 4]);
  const steps: [string, boolean, number[]][] = [
    ['equip_trophy_case_achievement/921', true, [921, 0, 0]],
    ['equip_trophy_case_achievement/921', false, [921, 0, 0]],
    ['equip_trophy_case_achievement/931', false, [921, 0, 0]],
    ['equip_trophy_case_achievement/922', true, [921, 922, 0]],
    ['unequip_trophy_case_achievement/921', true, [0, 922, 0]],
    ['equip_trophy_case_achievement/923', true, [923, 922, 0]],
    ['equip_trophy_case_achievement/921', true, [923, 922, 921]],
    ['equip_trophy_case_achievement/924', false, [923, 922, 921]],
    ['swap_trophy_case_achievements/922/924', true, [923, 924, 921]],
    ['swap_trophy_case_achievements/923/923', false, [923, 924, 921]],
    ['swap_trophy_case_achievements/923/921', true, [921, 924, 923]],
    ['unequip_trophy_case_achievement/7', false, [921, 924, 923]],
  ];
  for (const [path, txn, shown] of steps) {
    expect([path, (await ask(path)).txn, await trophies()]).toEqual([path, txn, shown]);
  }
});

// --- others

const view = (id?: number) => ask<ProfileAnswer>(`view_profile/${id}`);

test('players can view all profiles, and dropping an ally affects both of them', async () => {
  const [ally, , , , , stranger] = server.world.neighbours;
  expect((await view(stranger?.id)).profile).toMatchObject({
    name: 'Halvard Two-Axes',
    faction: { tag: 'HOG' },
    ally: false,
    hide_action: false,
    trophy_case: [{ title: 'Allowed to Hold the Axe' }, { title: 'Known by Name' }, {}],
  });
  expect((await view(ally?.id)).profile).toMatchObject({ ally: true, hide_action: true });
  expect(await view(7)).toEqual({});
  const drop = () => ask(`drop_ally/${ally?.id}`);
  expect([(await drop()).txn, (await drop()).txn]).toEqual([true, false]);
  expect([player.allies.size, ally?.allies.has(player)]).toEqual([2, false]);
});

// --- the sister game

test('friends from the sister game join the clan at once if there is room', async () => {
  const { friends } = await ask('get_kv_reward_data/');
  const [first, second] = friends.list.map(({ u_id }: { u_id: number }) => u_id);
  const add = (id: number) => ask(`add_kv_friend/${id}`).then(({ txn }) => txn);
  expect([await add(first), await add(first), await add(other.id)]).toEqual([true, false, false]);
  for (const neighbour of server.world.neighbours) if (neighbour.id !== second) befriend(player, neighbour);
  expect(await add(second)).toBe(false);
});

test('players with a high level are told once about their rewards from the sister game', async () => {
  player.level = 8;
  expect(await own()).not.toHaveProperty('network_updates');
  player.level = 50;
  expect(await own()).toHaveProperty('network_updates');
  expect((await ask('mobile_network_updates')).response).toMatchObject({ check_sister_game_result: { key: 'og_kv' } });
  expect((await ask('mobile_network_updates')).response).toEqual({});
  expect(wornItems().badge).toMatchObject([{ onclick_class: 'vanity-badge-sister-game' }]);
  const collect = () => ask('collect_kv_reward/').then(({ txn }) => txn);
  expect([await collect(), await collect(), player.items.ring]).toEqual([true, false, 1]);
});
