import { beforeEach, expect, test, vi } from 'vitest';
import type { LocalServer } from '../index';
import { type Ask, startWorld } from '../testing';
import { befriend } from '../world/allies';
import { DAY, HOUR } from '../world/clock';
import type { Player } from '../world/player';

let ask: Ask;
let server: LocalServer;
let player: Player;
/** A neighbour without a bounty. */
let neighbour: Player;

beforeEach(async () => {
  ({ ask, server, player } = await startWorld());
  Object.assign(player, { attack: 500, cash: 5000 });
  player.allies.clear();
  const wanted = (await list()).map(({ u_id }) => u_id);
  neighbour = server.world.neighbours.find(({ id }) => !wanted.includes(id)) as Player;
});

const list = async (): Promise<{ u_id: number; hl_code: string }[]> => (await ask('load_hitlist/')).battle;
const pass = (seconds: number) => vi.setSystemTime(Date.now() + seconds * 1000);

test('a bounty is paid once, to the player who wins the fight', async () => {
  const [{ u_id = 0, hl_code: hlc = '' } = {}] = await list();
  const hunt = () => ask(`do_hitlist_attack_target_new/${u_id}`, { hlc });
  player.attack = 0;
  expect(await hunt()).toMatchObject({ response: { txn: false }, hl_code: hlc });
  player.attack = 500;
  const { cash } = player;
  const { atk_type, response } = await hunt();
  expect([atk_type, response.txn]).toEqual(['bounty_attack', true]);
  expect(player.cash).toBe(cash + response.cash + response.hitlist_cash);
  const before = [player.cash, player.stamina.value()];
  expect((await hunt()).response).toMatchObject({ txn: false, def_dead: true });
  expect([player.cash, player.stamina.value()]).toEqual(before);
  expect((await list()).map((bounty) => bounty.u_id)).not.toContain(u_id);
});

test("a new bounty costs its price, tops the list and can't be collected by the player who pays it", async () => {
  const { response } = await ask(`do_add_to_hitlist_target/${neighbour.id}/0`);
  expect([player.cash, response.bounty_list_label]).toEqual([5000, 'Bounty List']);
  expect((await ask(`do_add_to_hitlist_target/${neighbour.id}/1`)).response.txn).toBe(true);
  expect([player.cash, player.stamina.value()]).toEqual([5000 - response.cost, 4]);
  const [first] = await list();
  expect(first).toMatchObject({ u_id: neighbour.id, hitlist_paid_by: player.name, act: false });
  expect((await ask(`do_hitlist_attack_target_new/${neighbour.id}`, { hlc: `${first?.hl_code}` })).response.txn).toBe(
    false,
  );
});

test.each([
  ['on an unknown player', 'do_add_to_hitlist_target/7/1', () => {}],
  ['on oneself', 'do_add_to_hitlist_target/1013/1', () => {}],
  [
    'on a player who already has one',
    'do_add_to_hitlist_target/ID/1',
    () => ask(`do_add_to_hitlist_target/${neighbour.id}/1`),
  ],
  ['without enough coins', 'do_add_to_hitlist_target/ID/1', () => (player.cash = 59)],
  ['without enough stamina', 'do_add_to_hitlist_target/ID/1', () => player.stamina.spend(5)],
])('a bounty %s is refused and costs nothing', async (_whom, path, prepare) => {
  await prepare();
  const before = [player.cash, player.stamina.value()];
  expect((await ask(path.replace('ID', `${neighbour.id}`))).response).toMatchObject({
    txn: false,
    msg: expect.any(String),
  });
  expect([player.cash, player.stamina.value()]).toEqual(before);
});

test('players with many allies still find bounties, although they can only attack others', async () => {
  ({ ask, server, player } = await startWorld());
  const strangers = server.world.neighbours.filter(({ allies }) => !allies.size);
  // One of the six others is undead and never has a bounty.
  for (const stranger of strangers.slice(0, -6)) befriend(player, stranger);
  expect(await list()).toHaveLength(5);
});

test('neighbours keep the list of bounties filled', async () => {
  const [first] = await list();
  await ask(`do_hitlist_attack_target_new/${first?.u_id}`, { hlc: `${first?.hl_code}` });
  expect(await list()).toHaveLength(4);
  pass(HOUR);
  expect(await list()).toHaveLength(5);
  pass(3 * DAY);
  expect(await list()).toHaveLength(5);
});
