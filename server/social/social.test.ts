import { beforeEach, describe, expect, test, vi } from 'vitest';
import { type Ask, asOther, startWorld } from '../testing';
import type { World } from '../world';
import { befriend, unfriend } from '../world/allies';
import { DAY, HOUR, MINUTE } from '../world/clock';
import type { Player } from '../world/player';

let ask: Ask;
let world: World;
let player: Player;
let other: Player;
beforeEach(async () => {
  let server: { world: World };
  ({ ask, server, player, other } = await startWorld(DAY * 1000));
  world = server.world;
});

const pass = (seconds: number) => vi.setSystemTime(Date.now() + seconds * 1000);
const poll = () => ask('get_polled_data/0/0/0/0');
const neighbour = (name: string) => world.neighbours.find((one) => one.name.startsWith(name)) as Player;

test('new players start with an ally in their Inner Circle, an invitation, two gifts and a boost', async () => {
  expect(player.circle.size).toBe(1);
  const { notifications } = await poll();
  expect(notifications).toMatchObject({ alliance_count: 1, invite_count: 1, earn_count: 0, boost_count: 0 });
  expect(await ask('get_gifts/')).toMatchObject({ pending_gifts: 2, gifts: { length: 2 } });
  expect(await ask('load_boost_requests/')).toMatchObject({ energy_boosts: [{ from_user_id: 1001 }] });
});

describe('invitations', () => {
  const invite = async (id: number | string, form = {}) => (await ask(`invite_user_new/${id}`, form)).response;

  test('a neighbour accepts within a minute, a real player when they like', async () => {
    const ylva = neighbour('Gudrid');
    expect((await invite(ylva.id)).txn).toBe(true);
    expect((await poll()).user?.gen_friend).toBeUndefined();
    pass(MINUTE);
    expect((await poll()).user).toMatchObject({ gen_friend: 4 });

    expect((await invite(other.id)).txn).toBe(true);
    expect((await ask('get_polled_data/0/0/0/0', asOther)).notifications.invite_count).toBe(2);
    expect((await ask(`do_accept_invite/${player.id}`, asOther)).response.acc).toBe(true);
    expect(player.allies.has(other)).toBe(true);
  });

  test('a neighbour who found the clan full can be invited again later', async () => {
    const guests = world.neighbours.filter((one) => !player.allies.has(one)).slice(0, 4);
    for (const { id } of guests) await invite(id);
    pass(MINUTE);
    await poll();
    player.level += 1;
    const left = guests.filter((guest) => !player.allies.has(guest));
    expect(left).toHaveLength(1);
    expect(await invite(left[0]?.id ?? 0)).toMatchObject({ txn: true });
  });

  test('two players who invite each other are allies at once', async () => {
    await invite(other.id);
    expect(await invite(player.id, asOther)).toMatchObject({ txn: true });
    expect([player.allies.has(other), other.allies.has(player)]).toEqual([true, true]);
  });

  test('a player who has ignored an invitation can be invited again the next day', async () => {
    const outcomes = [await invite(other.id)];
    await ask(`do_ignore_invite/${player.id}`, asOther);
    outcomes.push(await invite(other.id));
    pass(DAY);
    outcomes.push(await invite(other.id));
    expect(outcomes.map(({ txn }) => txn)).toEqual([true, false, true]);
  });

  test('nobody can be invited twice, or to a full clan', async () => {
    await invite(other.id);
    const refused = [player.id, 1001, other.id, 4711];
    for (const id of refused) expect((await invite(id)).txn).toBe(false);
    for (const one of world.neighbours.slice(0, 6)) befriend(player, one);
    expect(await ask('load_clan/')).toMatchObject({ friend_count: 6, friend_max: 6, targets: [] });
    expect(await invite(neighbour('Thora').id)).toMatchObject({ txn: false });
  });
});

test('an invite code makes two players allies, and works only once for them', async () => {
  const { invite_code: code } = player.record();
  const redeem = async (form: object) => (await ask('do_submit_invite_code/', { ...form })).submit_code_response.txn;
  expect(await redeem({ code })).toBe(false);
  expect(await redeem({ code: 'NOBODY', ...asOther })).toBe(false);
  expect(await redeem({ code, ...asOther })).toBe(true);
  expect(await redeem({ code, ...asOther })).toBe(false);
  expect(player.allies.has(other)).toBe(true);
});

test('a referral earns both players a prize at certain levels, once', async () => {
  await ask('load_user/', { access_token: 'new', tag: `ms${player.id}` });
  await ask('load_user/', { access_token: 'new', tag: `ms${other.id}` });
  const friend = world.playerOf('anon', 'new') as Player;
  friend.level = 5;
  await ask('get_polled_data/0/0/0/0', { access_token: 'new' });
  await ask('get_polled_data/0/0/0/0', { access_token: 'new' });
  expect(friend.items).toEqual({ feather: 1, ring: 1 });

  const collect = async (tier: string) =>
    'collect_response' in (await ask('collect_referral_reward', { tier, referree: `${friend.id}` }));
  expect([await collect('3'), await collect('3'), await collect('10')]).toEqual([true, false, false]);
  expect(player.items).toEqual({ feather: 1 });
  const { referrals } = await ask('load_referrals/');
  expect(referrals).toMatchObject([
    { rewards: [{ has_collected: true }, { can_collect: true }, { can_collect: false }] },
  ]);
  expect(await ask('load_referrals/', asOther)).toMatchObject({ referrals: [] });
});

test('hired chieftains cost favor points and count like allies', async () => {
  const hire = async (number: number) => (await ask(`do_hire_generals/${number}`)).offer_response;
  expect(await hire(3)).toMatchObject({ txn: true, count: 3, cost: 10 });
  expect(await hire(1)).toMatchObject({ txn: true, count: 4 });
  expect([player.favorPoints, (await hire(3)).txn]).toEqual([5, false]);
  expect((await ask('load_home_new/')).stats).toMatchObject({ hired_generals: 4, max_hired: 12 });
  expect((await ask('load_battle_list/')).count).toBe(7);
  player.favorPoints = 50;
  for (const number of [3, 3]) await hire(number);
  expect((await ask('load_clan/')).generals).toHaveLength(1);
  expect([(await hire(3)).txn, player.favorPoints]).toEqual([false, 30]);

  player.extraFields.ftue_key = 'hired_generals';
  player.favorPoints = 0;
  expect(await hire(1)).toMatchObject({ txn: true, cost: 0 });
});

test('up to five allies in the Inner Circle earn the player a coin a minute each', async () => {
  for (const one of world.neighbours.slice(0, 7)) befriend(player, one);
  const sit = async (id: number) => (await ask(`do_add_top_ally/${id}/1`)).txn !== false;
  const seated = [];
  for (const { id } of world.neighbours.slice(1, 7)) seated.push(await sit(id));
  expect(seated).toEqual([true, true, true, true, false, false]);
  expect(await sit(other.id)).toBe(false);

  pass(20 * MINUTE);
  expect((await poll()).notifications.earn_count).toBe(1);
  const { cash } = player;
  expect((await ask('do_accept_earnings')).txn).toBe(true);
  expect([player.cash - cash, (await ask('do_accept_earnings')).txn]).toEqual([100, false]);
  pass(DAY);
  await ask('do_accept_earnings');
  expect(player.cash - cash).toBe(2600);

  unfriend(player, neighbour('Ragna'));
  expect((await ask('load_squad/')).top_alliance.at(-1)).toEqual({ empty: true });
});

describe('boosts', () => {
  const send = (id: number, kind = 1) => ask(`send_boosts/${kind}`, { 'target_ids[]': `${id}` });
  beforeEach(() => befriend(player, other));

  test('each ally in the Inner Circle can get one boost of a kind a day, and use it when it helps', async () => {
    expect(await send(other.id)).toMatchObject({ txn: false, sent: { [other.id]: expect.any(String) } });
    player.circle.set(other, 0);
    expect([(await send(other.id)).txn, (await send(other.id)).txn, (await send(other.id, 2)).txn]).toEqual([
      true,
      false,
      true,
    ]);

    const use = async () => (await ask(`use_boost/1/${player.id}`, asOther)).txn;
    expect(await use()).toBe(false);
    expect((await ask('get_polled_data/0/0/0/0', asOther)).notifications.boost_count).toBe(2);
    expect((await ask(`do_accept_boost/1/${player.id}`, asOther)).txn).toBe(true);
    expect(await use()).toBe(false);
    other.energy.spend(12);
    expect(await use()).toBe(true);
    expect(other.energy.value()).toBe(20);
  });

  test('a player keeps up to five boosts of a kind, and the others wait', async () => {
    for (const one of world.neighbours.slice(0, 5)) {
      befriend(player, one);
      player.circle.set(one, 0);
    }
    pass(DAY);
    expect((await poll()).notifications.boost_count).toBe(10);
    expect((await ask('do_accept_boost_all/')).response.txn).toBe(true);
    expect((await ask('get_boost_count/')).boosts).toBe(1);
    expect((await ask('load_boost_requests/')).energy_boosts).toHaveLength(5);
  });

  test('a neighbour answers one request for boosts a day', async () => {
    expect([(await ask('request_boost/2')).txn, (await ask('request_boost/2')).txn]).toEqual([true, false]);
    pass(MINUTE);
    expect((await ask('get_boost_count/')).boosts).toBe(1);
  });

  test('a berserker boost makes the whole clan stronger for an hour', async () => {
    const rage = () => ask(`use_boost/attack/${player.id}`, asOther);
    expect(await rage()).toMatchObject({ txn: false, result: false });
    expect([(await ask('send_attack_boost/')).txn, (await ask('send_attack_boost/')).txn]).toEqual([true, false]);
    expect(await rage()).toMatchObject({ txn: true, result: true });
    expect(await ask('load_boost_requests/', asOther)).toMatchObject({ vaccine_time_left: HOUR });
  });
});

describe('gifts', () => {
  const give = async (item: string, id: number) => (await ask(`send_single_gift/${item}/${id}`)).txn;
  beforeEach(() => befriend(player, other));

  test("each ally can get one gift a day, if the sender's level unlocks it", async () => {
    const tries = [
      ['amber', other.id],
      ['moon', other.id],
      ['rope', 1009],
      ['rope', other.id],
      ['rope', other.id],
    ] as const;
    const sent = [];
    for (const [item, id] of tries) sent.push(await give(item, id));
    expect(sent).toEqual([false, false, false, true, false]);

    const accept = async () => (await ask(`do_accept_gift/${player.id}/rope`, asOther)).response;
    other.items.axe = 100;
    expect((await accept()).txn).toBe(false);
    other.items.axe = 0;
    expect(await accept()).toMatchObject({ txn: true, can_gift: true });
    expect([other.items.rope, (await accept()).txn]).toEqual([1, false]);
  });

  test('neighbours give what the player wishes for', async () => {
    await ask('swap_wishlist_item/knife/3');
    await ask('swap_wishlist_item/knife/0');
    await ask('swap_wishlist_item/rope/0');
    expect((await ask('get_wishlist/')).wishlist).toMatchObject([{ id: 'rope' }]);
    await give('net', 1001);
    pass(MINUTE);
    await poll();
    expect((await ask('get_gifts/')).gifts[0]).toMatchObject({ sender_id: 1001, inventory_id: 'rope' });
  });

  test('"Send Back To All" sends a gift to everybody who has done the player a favour', async () => {
    await ask('do_accept_gift_all');
    const { gifts } = await ask('send_all_gifts/');
    expect(Object.keys(gifts)).toEqual(['1001', '1002']);
    expect((await ask('send_all_gifts/')).gifts).toEqual({});
  });
});

test('the list of allies comes in pages and can be sorted and filtered', async () => {
  for (let id = 0; id < 25; id++) befriend(player, world.playerOf('anon', `ally ${id}`) as Player);
  const list = async (path: string) => {
    const { alliance, p_curr, p_max } = await ask(`load_sort_filterd_alliance/${path}`);
    return [alliance.length, p_curr, p_max];
  };
  expect(await list('1/date_added/all')).toEqual([20, 1, 2]);
  expect(await list('2/level/all')).toEqual([8, 2, 2]);
  expect(await list('9/alias/top_ally')).toEqual([1, 1, 1]);
  expect((await ask('load_sort_filterd_alliance/1/level/no_faction')).alliance[0].lvl).toBe(1);
});
