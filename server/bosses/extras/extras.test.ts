import { beforeEach, expect, test, vi } from 'vitest';
import type { BossListAnswer, BossLoadAnswer } from '../../../src/game/bosses/answers';
import type { BossFeed } from '../../../src/game/bosses/overlays/answers';
import { battlePath } from '../../../src/game/bosses/record';
import { type Ask, asOther, startWorld } from '../../testing';
import { befriend } from '../../world/allies';
import { HOUR } from '../../world/clock';
import type { Player } from '../../world/player';

let ask: Ask;
let player: Player;
let other: Player;
/** Id of the first location's boss. */
let battle: string;

beforeEach(async () => {
  ({ ask, player, other } = await startWorld());
  const { boss } = await ask<BossLoadAnswer>(`do_start_boss_new/11/${player.id}`);
  battle = battlePath(boss as never);
});

const hit = (form = {}) => ask(`do_attack_boss_new/${battle}/1`, form);
/** Some paths name the owner before the boss. */
const about = (path: string, form = {}) =>
  ask(`${path}/${player.id}/11${path.includes('feed') ? '' : `/${battle.split('/')[2]}`}`, form);

test('players who join a battle can fight up to the damage limit of its owner', async () => {
  expect(await hit(asOther)).toMatchObject({ response: { code: 'not_an_ally' } });
  expect(await ask('toggle_public/11', asOther)).not.toHaveProperty('pub');
  expect(await ask('toggle_public/11')).toMatchObject({ pub: true });
  expect(await ask('set_max_helper_dmg/11/50')).toMatchObject({ txn: false });
  expect(await ask('set_max_helper_dmg/11/100')).toMatchObject({ txn: true });
  other.attack = 500;
  expect(await hit(asOther)).toMatchObject({ response: { txn: true, dam: 100 }, boss: { health: { hp: '20' } } });
  expect(await hit(asOther)).toMatchObject({ response: { txn: false } });
  expect(other.stamina.value()).toBe(4);
});

test('details are those of the opened battle, even after its boss has returned', async () => {
  const [{ id, u_id, s_ts } = {}] = (await ask<BossListAnswer>('load_bosses_new/squad')).bosses ?? [];
  await ask(`do_load_boss_new/${id}/${u_id}/${s_ts}`);
  player.attack = 5000;
  await ask(`do_attack_boss_new/${id}/${u_id}/${s_ts}/1`);
  const [, back] = (await ask<BossListAnswer>('load_bosses_new/squad')).bosses ?? [];
  expect(back).toMatchObject({ id, action: 'attack' });
  const feed = () => ask<BossFeed>(`do_get_boss_feed/${u_id}/${id}`);
  expect((await feed()).feed?.[0]?.msg).toBe('struck the last blow!');
  await ask(`do_load_boss_new/${id}/${u_id}/${back?.s_ts}`);
  expect((await feed()).feed).toEqual([]);
});

test('the feed shows attacks and messages, latest first, and only participants can write', async () => {
  const post = (msg: string, form = {}) =>
    ask('post_boss_msg_board', { msg, boss_id: '11', boss_user_id: `${player.id}`, ...form });
  await hit();
  expect(await post(' Aim for the teeth! ')).toMatchObject({ txn: true, src: player.picture });
  for (const refused of [post(' '), post('x'.repeat(201)), post('Hello', asOther)]) {
    expect(await refused).toMatchObject({ txn: false, msg: expect.any(String) });
  }
  expect(await about('do_get_boss_feed')).toMatchObject({
    feed: [
      { u_id: player.id, msg: 'Aim for the teeth!', ts: '1s' },
      { alias: player.name, msg: 'hit it for 7.' },
    ],
    user_ids: [player.id],
  });
});

test('a boss takes more damage from the weapon that is its weakness', async () => {
  const { weak } = (await about('do_get_boss_info')) as { weak: object };
  expect(weak).toMatchObject({ items: [{ name: 'Net with Few Holes', atk_buff: 5 }] });
  player.items.net = 1;
  player.loadouts[0] = { weapon_1: 'net' };
  expect(await hit()).toMatchObject({ response: { dam: 12 } });
  expect(await about('do_get_boss_summary_and_info')).toMatchObject({
    boss_summary: { entries: [{ alias: player.name, dmg: 12, taken: 1 }] },
    boss_info: { is_raid: false, contrib: { dmg: 12, atk_count: 1 } },
  });
});

test('allies help once, and get one boost from a shared reward', async () => {
  expect(await ask('do_boss_request_help/11/0')).toMatchObject({ response: { txn: true } });
  expect(await ask('do_boss_request_help/11/0')).toMatchObject({ response: { txn: false } });
  expect(await about('do_get_boss_feed')).toMatchObject({ user_ids: { length: 4 } });
  player.attack = 500;
  await hit();
  expect(await ask('do_boss_request_collect/11')).toMatchObject({ txn: false });
  await ask(`do_collect_boss_new/11/${player.id}`);
  befriend(player, other);
  expect(await ask('do_boss_request_collect/11')).toMatchObject({ txn: true });
  expect(await ask('do_boss_request_collect/11')).toMatchObject({ txn: false });
  await ask('do_accept_boost_all/', asOther);
  expect(await ask('do_get_stamina_cost_and_boosts/', asOther)).toMatchObject({
    boosts: { stamina: [{ from_user_id: player.id }] },
  });
});

test('favor points extend a lost battle by half of its time', async () => {
  const extend = () => ask(`do_extend_boss_new/${battle}`);
  expect(await extend()).toMatchObject({ response: { txn: false } });
  vi.setSystemTime(Date.now() + 6 * HOUR * 1000);
  player.favorPoints = 3;
  expect(await extend()).toMatchObject({ response: { txn: false } });
  player.favorPoints = 5;
  expect(await extend()).toMatchObject({ txn: true, boss: { action: 'attack', timer: { time: 3 * HOUR } } });
  expect(await extend()).toMatchObject({ response: { txn: false } });
  expect(player.favorPoints).toBe(1);
});
