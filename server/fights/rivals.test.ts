import { beforeEach, expect, test, vi } from 'vitest';
import type { LocalServer } from '../index';
import { type Ask, startWorld } from '../testing';
import { HOUR, WEEK } from '../world/clock';
import { announce } from '../world/notices';
import type { Player } from '../world/player';

let ask: Ask;
let server: LocalServer;
let player: Player;
let rival: Player;

beforeEach(async () => {
  ({ ask, server, player } = await startWorld());
  const { battle } = await ask('load_battle_list/');
  rival = server.world.players.get(battle[1].u_id) as Player;
  Object.assign(player, { attack: 500, cash: 1000 });
  player.stamina.add(20);
});

const pass = (seconds: number) => vi.setSystemTime(Date.now() + seconds * 1000);
/** Lets the rival attack next, by removing all other neighbours. */
const attacked = async () => {
  for (const other of server.world.neighbours) if (other !== rival) player.allies.add(other);
  pass(HOUR);
  return (await ask('get_polled_data/0/0/0/0')).top_event;
};

test('all players who fought with the player are listed as rivals, in pages', async () => {
  await attacked();
  expect((await ask('load_rivals')).rivals).toMatchObject([{ u_id: rival.id, atk_hist: 'You won 1, they won 0.' }]);
  player.allies.clear();
  for (const { id } of server.world.neighbours) await ask(`do_attack_target_new/${id}`);
  const first = await ask('load_rivals/top_rivals');
  const last = await ask(`load_rivals/top_rivals/${first.next_page}`);
  expect([first.rivals.length + last.rivals.length, last.last_page, last.next_page]).toEqual([12, 2, undefined]);
  expect((await ask('load_home_new/')).stats.rival_count).toBe(1);
});

test('an attack leaves other notices waiting for the next poll', async () => {
  announce(player, { event_type_code: '78', event_data_array: {} });
  const told = [await attacked(), (await ask('get_polled_data/0/0/0/0')).top_event];
  expect(told.map(({ event_type_code }) => event_type_code).sort()).toEqual(['2', '78']);
});

test('counter attacks get more expensive, can be removed one by one or by age, and strike once', async () => {
  expect((await ask(`do_ambush_target/${rival.id}/0`)).response).toMatchObject({ txn: true, cost: '50' });
  expect(player.cash).toBe(1000);
  for (let i = 0; i < 3; i++) await ask(`do_ambush_target/${rival.id}/1`);
  expect(player.cash).toBe(1000 - 50 - 100 - 150);
  expect(await ask(`remove_counter_trap/${rival.id}/counterattack`)).toMatchObject({
    counter_obj: { attack_trap_set: 2 },
    metrics: { total_counters: 2 },
  });
  player.attack = 0;
  player.defence = 0;
  expect(await attacked()).toMatchObject({ event_type_code: '2' });
  expect(rival.health.value()).toBe(75);
  expect((await ask('batch_remove_counter_attacks_traps/7')).metrics.total_counters).toBe(1);
  pass(WEEK + HOUR);
  expect((await ask('batch_remove_counter_attacks_traps/7')).counter_attacks).toEqual([]);
});

test.each([
  ['a counter attack on an unknown player', 'do_ambush_target/7/1', () => {}],
  ['a trap for oneself', 'do_bounty_trap_target/1013/1', () => {}],
  ['a counter attack without enough coins', 'do_ambush_target/RIVAL/1', () => (player.cash = 49)],
  [
    'a second trap for the same rival',
    'do_bounty_trap_target/RIVAL/1',
    () => ask(`do_bounty_trap_target/${rival.id}/1`),
  ],
  ['a sixth counter attack', 'do_ambush_target/RIVAL/1', () => sixth()],
  [
    'a counter attack on a blacklisted player',
    'do_ambush_target/RIVAL/1',
    () => ask(`add_player_to_blacklist/0/${rival.id}`),
  ],
  ['a blacklist entry without enough favor points', 'add_player_to_blacklist/0/RIVAL', () => (player.favorPoints = 4)],
])('%s is refused and costs nothing', async (_case, path, prepare) => {
  await prepare();
  const before = [player.cash, player.favorPoints];
  expect((await ask(path.replace('RIVAL', `${rival.id}`))).response).toMatchObject({
    txn: false,
    mobile_error: expect.any(String),
  });
  expect([player.cash, player.favorPoints]).toEqual(before);
});
async function sixth() {
  for (let i = 0; i < 5; i++) await ask(`do_ambush_target/${rival.id}/1`);
}

test('a trap knocks the attacker out and pays more than its price', async () => {
  await ask(`do_bounty_trap_target/${rival.id}/1`);
  expect(player.cash).toBe(880);
  Object.assign(player, { attack: 0, defence: 0 });
  const { event_type_code, event_data_array: told } = await attacked();
  expect([event_type_code, told['%cash%'], told['%dmg_dealt%']]).toEqual(['2', '175', '100']);
  expect(told['%experience%']).toContain('trap');
  expect([player.cash, rival.health.value()]).toEqual([1055, 0]);
  expect((await ask('load_rivals/counterattacks')).counter_attacks).toEqual([]);
});

test.each([
  [0, '3', 95],
  [50, '2', 98],
])('a player with an attack of %i loses as much health as the notice about it says', async (attack, kind, left) => {
  Object.assign(player, { attack, defence: 0 });
  const { event_type_code, event_data_array: told } = await attacked();
  expect([event_type_code, told['%dmg_taken%']]).toEqual([kind, `${100 - left}`]);
  expect([player.health.value(), rival.health.value()]).toEqual([left, 100 - Number(told['%dmg_dealt%'])]);
});

test("players who are knocked out can't attack", async () => {
  player.health.spend(95);
  player.health.setStep(WEEK);
  expect(await attacked()).toBeUndefined();
});

test('the blacklist stops attacks on both sides for a week, or until the player removes the entry', async () => {
  await ask(`add_player_to_blacklist/0/${rival.id}`);
  expect(player.favorPoints).toBe(15);
  expect((await ask(`do_attack_target_new/${rival.id}/0`)).response).toMatchObject({
    txn: false,
    msg: expect.any(String),
  });
  expect((await ask(`do_punch_target/${rival.id}`)).response.txn).toBe(false);
  expect(await attacked()).toBeUndefined();
  pass(WEEK + 1);
  expect((await ask(`do_attack_target_new/${rival.id}/0`)).response.txn).toBe(true);
  await ask(`add_player_to_blacklist/0/${rival.id}`);
  await ask(`remove_player_from_blacklist/0/${rival.id}`);
  expect((await ask('load_rivals/blacklist')).blacklist.blacklist_dataobjects).toEqual([]);
});

const TYPED = `Odd's <b>$&</b>`;
const ESCAPED = 'Odd&#39;s &#60;b&#62;$&#38;&#60;/b&#62;';

// The page draws some of these texts as markup, and the others as they are.
test.each([
  ['the terms of a counter attack', 'do_ambush_target/RIVAL/0', 'msg', ESCAPED],
  ['the terms of a trap', 'do_bounty_trap_target/RIVAL/0', 'msg', ESCAPED],
  ['a trap', 'do_bounty_trap_target/RIVAL/1', 'msg', ESCAPED],
  ['a second entry on the blacklist', 'get_blacklist_modal_info/0/RIVAL', 'time_remaining', TYPED],
  ['a won fight', 'do_attack_target_new/RIVAL/0', 'msg', TYPED],
])("a rival's name can be read in the message about %s", async (_case, path, field, name) => {
  rival.name = TYPED;
  if (field === 'time_remaining') await ask(`add_player_to_blacklist/0/${rival.id}`);
  expect((await ask(path.replace('RIVAL', `${rival.id}`))).response[field]).toContain(name);
});
