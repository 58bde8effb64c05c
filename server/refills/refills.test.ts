import { beforeEach, expect, test, vi } from 'vitest';
import { type Ask, startWorld } from '../testing';
import { HOUR } from '../world/clock';
import type { Player } from '../world/player';

let ask: Ask;
let player: Player;

beforeEach(async () => {
  ({ ask, player } = await startWorld());
});

test('refills cost Favor Points from level 10 on, and each offer works once', async () => {
  const buy = async (oid: string) => (await ask(`do_offer_accept/${oid}/1`)).offer_response.txn;
  const { oid } = await ask('do_get_energy_cost/');
  expect(await buy(oid)).toBe(false);

  player.energy.spend(20);
  expect(await buy(oid)).toBe(true);
  expect([player.energy.value(), player.favorPoints]).toEqual([20, 20]);

  player.level = 10;
  player.energy.spend(20);
  expect(await buy(oid)).toBe(false);
  const { oid: paid } = await ask('do_get_energy_cost/');
  // A page that still offers free refills adds this to the path.
  expect((await ask(`do_offer_accept/${paid}/1/1`)).offer_response.txn).toBe(false);
  expect(await buy(paid)).toBe(true);
  expect([player.energy.value(), player.favorPoints]).toEqual([20, 10]);

  player.favorPoints = 3;
  player.energy.spend(20);
  expect(await buy((await ask('do_get_energy_cost/')).oid)).toBe(false);
  expect(player.favorPoints).toBe(3);
});

test('an offer refills the meter for which it was made', async () => {
  player.energy.spend(20);
  player.stamina.spend(5);
  const { oid, st_curr } = await ask('do_get_stamina_cost/');
  expect(st_curr).toBeGreaterThan(0);
  expect((await ask(`do_offer_accept/${oid}/1`)).user).toMatchObject({ en: 0, st: 5 });
  const { oid: late } = await ask('do_get_stamina_cost/');
  expect((await ask(`do_offer_accept/${late}/1`)).offer_response.msg).toContain('Your Stamina is too high to accept');
});

test('the price of a heal depends on the missing health and the level, and its code works once', async () => {
  player.level = 5;
  player.health.spend(40);
  const quote = await ask('do_get_heal_cost/');
  expect(quote).toMatchObject({ cost: 200, canPHeal: true, raw_p_cost: 600, raw_cash_flow: 1500 });

  const healed = await ask(`do_heal_user/${quote.hp_code}`);
  expect(healed).toMatchObject({ response: { txn: true }, user: { hp: 100, cash: 1300 } });
  expect(healed.user.hp_code).not.toBe(quote.hp_code);

  player.health.spend(10);
  expect((await ask(`do_heal_user/${quote.hp_code}`)).response.txn).toBe(false);
  expect(await ask(`do_heal_user/${healed.user.hp_code}/1`)).toMatchObject({ user: { hp: 150, cash: 1150 } });
});

test.each([
  ['too few coins', { cash: 30, level: 5 }, '', { diff: 20 }],
  ['a power heal below its level', { cash: 1500, level: 4 }, '/1', {}],
])('%s: the heal is refused and costs nothing', async (_case, fields, power, response) => {
  Object.assign(player, fields);
  player.health.spend(10);
  const { hp_code } = await ask('do_get_heal_cost/');
  expect(await ask(`do_heal_user/${hp_code}${power}`)).toMatchObject({ response: { txn: false, ...response } });
  expect([player.health.value(), player.cash]).toEqual([90, fields.cash]);
});

test('a boost refills a meter, and the next one of its kind works an hour later', async () => {
  const boosts = async () => (await ask('do_get_energy_cost_and_boosts/')).boosts;
  const use = async () => {
    const [{ boost_id, from_user_id }] = (await boosts()).energy;
    return (await ask(`use_boost/${boost_id}/${from_user_id}`)).txn;
  };
  expect((await boosts()).energy).toHaveLength(1);
  expect(await use()).toBe(false);
  player.energy.spend(15);
  expect(await use()).toBe(true);
  expect(player.energy.value()).toBe(20);
  expect(await boosts()).toEqual({ energy: [], energy_blocked: true });

  for (const ally of player.allies) player.circle.set(ally, 0);
  vi.setSystemTime(Date.now() + 24_000 * HOUR);
  await ask('do_accept_boost_all/');
  expect((await boosts()).energy).toHaveLength(3);
  player.energy.spend(15);
  expect(await use()).toBe(true);
  player.energy.spend(15);
  expect(await use()).toBe(false);
  expect((await boosts()).energy).toHaveLength(2);

  vi.setSystemTime(Date.now() + 96_000 * HOUR);
  await ask('do_accept_boost_all/');
  expect((await boosts()).energy).toHaveLength(5);
  expect((await ask('use_boost/2/1012')).txn).toBe(false);
});

test('new levels are announced once, in one card, and their skill points can be spent', async () => {
  player.energy.spend(20);
  player.gainExperience(35);
  const { user } = await ask('load_user/');
  expect(user).toMatchObject({ lvl: 3, lvl_xp: 5, lvl_up: true, skl: 10, en: 20 });
  expect(user.alert).toEqual([{ skl_pts: 10, ofr_pts: 4 }]);
  expect((await ask('load_user/')).user.alert).toEqual([]);

  const answer = await ask('do_allocate_stats/', { hp: '2', st: '3', att: '1' });
  expect(answer.user).toMatchObject({ skl: 1, hp_max: 120, st_max: 8, att: 6 });
  // The player has only one skill point left, but this costs two.
  expect(await ask('do_allocate_stats/', { st: '1' })).toEqual({ txn: false, msg: expect.any(String) });
});
