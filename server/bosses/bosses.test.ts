import { beforeEach, expect, test, vi } from 'vitest';
import type {
  BossActionAnswer,
  BossCollectAnswer,
  BossListAnswer,
  BossLoadAnswer,
} from '../../src/game/bosses/answers';
import { battlePath } from '../../src/game/bosses/record';
import { type Ask, asOther, startWorld } from '../testing';
import { onActions } from '../world/actions';
import { HOUR } from '../world/clock';
import type { Player } from '../world/player';

let ask: Ask;
let player: Player;
let other: Player;

beforeEach(async () => {
  ({ ask, player, other } = await startWorld());
});

const list = async (type: string, form = {}) =>
  (await ask<BossListAnswer>(`load_bosses_new/${type}`, form)).bosses ?? [];
const pass = (hours: number) => vi.setSystemTime(Date.now() + hours * HOUR * 1000);
const belongings = ({ cash, experience, stamina, health }: Player) => [
  cash,
  experience,
  stamina.value(),
  health.value(),
];

/** Starts a battle against the boss of the first location and returns its path. */
async function begin(): Promise<string> {
  const { boss } = await ask<BossLoadAnswer>(`do_start_boss_new/11/${player.id}`);
  return battlePath(boss as never);
}
const hit = (battle: string, stamina = 1, form = {}) =>
  ask<BossActionAnswer>(`do_attack_boss_new/${battle}/${stamina}`, form);

test('each location has a boss, which shows in its adventures and in the list of bosses', async () => {
  const { loc_data } = await ask<{ loc_data: { loc_item: { boss: object }[] } }>('load_quest/');
  expect(loc_data.loc_item[0]?.boss).toMatchObject({ name: 'The One That Got Away', action: 'start', unlocked: true });
  expect((await list('coop')).map(({ action }) => action)).toEqual(['start', 'disabled']);
  expect((await ask<BossLoadAnswer>(`do_start_boss_new/12/${player.id}`)).response?.txn).toBe(false);
  player.level = 15;
  expect((await list('coop')).map(({ action }) => action)).toEqual(Array(6).fill('start'));
});

test('two players who kill a boss together each get one reward', async () => {
  player.attack = other.attack = 20;
  other.allies.add(player);
  player.allies.add(other);
  const battle = await begin();
  const { response, boss, user } = await hit(battle, 3);
  expect(response).toMatchObject({ txn: true, stam: 3, dam: 66, hp: 3, cash: 24, cont: true });
  expect(boss).toMatchObject({
    health: { hp: '54', max: '120', rate: 45 },
    stamina: { last_normal: 3, last_power: false },
  });
  expect(user).toMatchObject({ st: 2, hp: 97 });

  const deeds = vi.fn();
  onActions((who, done) => deeds(who.name, done));
  const last = await hit(battle, 3, asOther);
  expect(last).toMatchObject({ num: 2, response: { dam: 54 }, boss: { action: 'collect', health: { hp: '0' } } });
  expect(last.response).not.toHaveProperty('cont');
  for (const [form, who] of [
    [{}, player],
    [asOther, other],
  ] as const) {
    const path = `do_collect_boss_new/11/${player.id}`;
    const before = who.cash;
    const { response, boss } = await ask<BossCollectAnswer>(path, form);
    expect(response).toMatchObject({ txn: true, cash: 1300, inv_out: [{ name: 'Tooth, Slightly Used' }] });
    expect(boss).toMatchObject({ action: 'locked', contrib: { cash: 1300, is_epic: false } });
    expect((await ask<BossCollectAnswer>(path, form)).response?.txn).toBe(false);
    expect(who.cash).toBe(before + 1300);
    expect(deeds).toHaveBeenLastCalledWith(who.name, { bosses: 1 });
  }
  expect(deeds).toHaveBeenCalledWith(other.name, expect.objectContaining({ help: 1 }));

  expect((await ask<BossLoadAnswer>(`do_start_boss_new/11/${player.id}`)).response?.txn).toBe(false);
  pass(6);
  expect((await list('coop'))[0]).toMatchObject({ action: 'start', rate: 1 });
});

test.each([
  ['no stamina at all', 'do_attack_boss_new/BATTLE/0', () => {}, {}],
  ['more than an attack takes', 'do_attack_boss_new/BATTLE/5', () => {}, {}],
  ['half a stamina', 'do_attack_boss_new/BATTLE/1.5', () => {}, {}],
  ['too weak a power attack', 'do_power_attack_boss_new/BATTLE/4', () => {}, {}],
  ['a heal where everybody fights alone', 'do_raid_heal/BATTLE/10', () => {}, {}],
  ['an unknown battle', 'do_attack_boss_new/11/1/1/1', () => {}, {}],
  ['more stamina than there is', 'do_attack_boss_new/BATTLE/3', () => player.stamina.spend(3), { code: 'stamina' }],
  ['a fight without health', 'do_attack_boss_new/BATTLE/1', () => player.health.spend(95), { code: 'heal' }],
  ['a battle that is over', 'do_attack_boss_new/BATTLE/1', () => pass(6), {}],
  ['a reward before the end', 'do_collect_boss_new/11/ID', () => {}, {}],
])('%s is refused and costs nothing', async (_case, path, prepare, reason) => {
  const battle = await begin();
  prepare();
  const before = belongings(player);
  const { response } = await ask<BossActionAnswer>(path.replace('BATTLE', battle).replace('ID', `${player.id}`));
  expect(response).toMatchObject({ txn: false, msg: expect.any(String), ...reason });
  expect(belongings(player)).toEqual(before);
});

test('a medic heals players whom a boss has knocked out', async () => {
  Object.assign(player, { medic: true, cash: 500 });
  const battle = await begin();
  player.health.spend(95);
  const { response, user } = await hit(battle);
  expect(response).toMatchObject({ txn: true, personal_medic: { msg: expect.stringContaining('HEALTHICON') } });
  expect(user).toMatchObject({ hp: 100 });
});

test('only allies can join a battle, unless the owner makes it public', async () => {
  const battle = await begin();
  expect((await hit(battle, 1, asOther)).response).toMatchObject({ txn: false, code: 'not_an_ally' });
  expect([other.stamina.value(), (await list('squad', asOther)).map(({ owner }) => owner)]).toEqual([
    5,
    ['Ragna the Bold'],
  ]);
});

test('a reward can be collected for a week', async () => {
  player.attack = 500;
  await hit(await begin());
  pass(7 * 24);
  expect((await list('coop'))[0]).toMatchObject({ action: 'collect' });
  pass(7);
  expect((await list('coop'))[0]).toMatchObject({ action: 'start' });
});

test('a boss that survives its time escapes and can be fought again an hour later', async () => {
  player.allies.clear();
  await begin();
  pass(6);
  expect((await list('coop'))[0]).toMatchObject({ action: 'failed', timer: { time: 0 } });
  pass(1);
  expect((await list('coop'))[0]).toMatchObject({ action: 'start' });
});

test('each player can attack the world boss once an hour, and neighbours help', async () => {
  const [boss] = await list('world');
  expect(boss).toMatchObject({ action: 'attack', u_id: 0, l_board: expect.arrayContaining([expect.anything()]) });
  const battle = battlePath(boss as never);
  expect((await hit(battle)).boss).toMatchObject({ action: 'timeout', timer: { next_time: HOUR } });
  expect((await hit(battle)).response?.txn).toBe(false);
  expect(player.stamina.value()).toBe(4);
  pass(1);
  expect((await hit(battle)).response?.txn).toBe(true);

  pass(16);
  expect((await list('world'))[0]).toMatchObject({ action: 'collect' });
});
