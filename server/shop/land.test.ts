/*
 * Sends land requests to a fresh world and checks the answers together with the player's balances.
 * The variables below are filled again before each test, so purchases don't carry over. Hours and
 * minutes pass by moving the system clock, not by waiting.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { type Ask, startWorld } from '../testing';
import type { Player } from '../world/player';

let ask: Ask;
let player: Player;

beforeEach(async () => {
  ({ ask, player } = await startWorld());
  Object.assign(player, { cash: 20_000, favorPoints: 20, landParts: 1 });
});

const farm = async () => (await ask('load_land/')).land.units[0];

test('land pays every hour, and pays more after an improvement is finished', async () => {
  const { response } = await ask('do_land_buy_new/farm/10');
  expect(response).toMatchObject({ txn: true, cost: 5000, unit: { own: 10 }, cashflow: { total_income: 300 } });
  // Ten farms at 30 coins an hour turn the remaining 15,000 coins into 15,300.
  vi.setSystemTime(Date.now() + 3_600_000);
  await ask('load_land/');
  expect(player.cash).toBe(15_300);

  expect((await ask('do_land_upgrade/farm')).response).toMatchObject({ txn: true, unit: { lvl: 1, next: { lvl: 2 } } });
  // The step from level 1 costs 2 * 1 * 500 coins and one land part.
  expect([player.cash, player.landParts]).toEqual([14_300, 0]);
  expect(await ask('get_land_upgrade_cost/farm')).toMatchObject({ remaining_upgrade_time: 600 });
  // The list already shows the income of level 2, 30 * 3 / 2 = 45, while the cash flow below stays
  // at 300 until the 600 seconds are over.
  expect(await farm()).toMatchObject({ inc: 45, time: true });
  expect((await ask('load_land/')).cashflow.total_income).toBe(300);
  vi.setSystemTime(Date.now() + 600_000);
  expect(await farm()).toMatchObject({ inc: 45, time: false });
  expect((await ask('load_land/')).cashflow.total_income).toBe(450);
});

test('Favor Points finish an improvement at once', async () => {
  for (const path of ['do_land_buy_new/farm/1', 'do_land_upgrade/farm']) await ask(path);
  expect((await ask('do_land_quick_upgrade/farm')).response.unit).toMatchObject({ lvl: 2, prev: { lvl: 1 } });
  expect([player.favorPoints, (await farm()).time]).toEqual([15, false]);
});

// In order, the rows fail on the quantity, a name that objects merely inherit, the level, the
// place, the limit of 25, the money, owning no farm, the land parts and the Favor Points.
test.each([
  ['do_land_buy_new/farm/3', {}],
  ['do_land_buy_new/constructor/1', {}],
  ['do_land_buy_new/longhouse/1', {}],
  ['do_land_buy_new/dock/1', {}],
  ['do_land_buy_new/smokehouse/10', {}],
  ['do_land_buy_new/smokehouse/5', { diff: 1000 }],
  ['do_land_upgrade/farm', {}],
  ['do_land_upgrade/smokehouse', {}],
  ['do_land_quick_upgrade/smokehouse', { msg: 'You need more Favor Points.' }],
])('%s is refused and costs nothing', async (path, reason) => {
  player.cash = 24_000;
  // These purchases use up the 24,000 coins and leave 20 smokehouses. Five more would just fit the
  // limit, but cost 6000 with 5000 in hand, hence the difference of 1000.
  for (let i = 0; i < 2; i++) await ask('do_land_buy_new/smokehouse/10');
  Object.assign(player, { cash: 5000, favorPoints: 4, landParts: 0 });
  expect((await ask(path)).response).toMatchObject({ txn: false, msg: expect.any(String), ...reason });
  expect([player.cash, player.favorPoints]).toEqual([5000, 4]);
});

test("each place has its own land, and visiting it doesn't change the place of the player's quests", async () => {
  expect(await ask('do_location_new/2/land')).toEqual({ travel: false, msg: expect.any(String) });
  player.level = 2;
  const page = await ask('do_location_new/2/land');
  expect(page).toMatchObject({ travel: true, loc_data: { current: 2 }, land: { units: [{ id: 'dock' }, {}] } });
  expect(page.quests).toBeUndefined();
  expect((await ask('do_land_buy_new/dock/1')).response).toMatchObject({ txn: true });
  // Only the place of the land has moved to 2.
  expect((await ask('load_quest/')).location.loc_name).toBe('Home Fjord');
});
