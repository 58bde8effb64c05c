import { beforeEach, expect, test, vi } from 'vitest';
import { features } from './features';
import type { LocalServer } from './index';
import { type Ask, startWorld } from './testing';
import type { Player } from './world/player';

const GAME = '/xmobile/skarn_vald';
let ask: Ask;
let server: LocalServer;
let player: Player;

beforeEach(async () => {
  ({ ask, server, player } = await startWorld());
});

const signIn = async (email: string, pass = 'fjord') => {
  const { access_token } = await ask('login_tp_user/', { email, pass });
  return { auth_network: 'pass', access_token };
};

test('signing in with a new e-mail address creates a player, who needs the same password from then on', async () => {
  const first = await signIn('kari.lund@example.com');
  const again = await signIn('Kari.Lund@example.com');
  expect(await ask('login_tp_user/', { email: 'kari.lund@example.com', pass: 'bay' })).toEqual({ result: false });

  const { user } = await ask('load_user/', first);
  expect(user).toMatchObject({ name: 'Kari', char_sel: false });
  expect(await ask('load_user/', again)).toMatchObject({ user: { u_id: user.u_id }, new_install: false });
});

test.each([
  ['an unknown token is refused', { auth_network: 'pass' }, { invalid: true }],
  ['a missing token is refused', { auth_network: '', access_token: '' }, { invalid: true }],
  ['a guest can play with the token that the device has created', {}, expect.objectContaining({ init_type: 'coop' })],
])('%s', async (_case, form, answer) => {
  expect(await ask('load_bosses_new/coop', form)).toEqual(answer);
});

test('the game answers under all its addresses, with and without a slash, and reads nested form fields', async () => {
  const body = new URLSearchParams('auth_network=anon&access_token=x&ids[]=1&ids[]=2&item[id]=7');
  const paths = ['ios', 'and', 'amz', 'fbweb', 'web'].map((kind) => `${kind}/mobile/load_clan`);
  for (const path of [...paths, 'web/mobile/load_clan/'])
    expect((await fetch(`${server.url}${GAME}/${path}`, { method: 'POST', body })).status).toBe(200);
  expect(server.traffic.received.map(({ path }) => path).slice(-2)).toEqual(['load_clan', 'load_clan/']);
  expect(server.traffic.received.at(-1)?.data).toMatchObject({ ids: ['1', '2'], item: { id: '7' } });
});

test("each answer contains the player's fields that it has changed, and current meters", async () => {
  player.energy.spend(3);
  expect(await ask('ftue_stage_update_trigger/login')).toEqual({});
  player.extraFields.ftue_key = 'login';
  const { user } = await ask('ftue_stage_update_trigger/login');
  expect(user).toMatchObject({ ftue_key: 'char_select', en: 17, en_max: 20 });
  expect(user).not.toHaveProperty('name');
});

test('a game that returns from a pause gets the current Energy', async () => {
  player.energy.spend(3);
  expect(await ask('get_polled_data/0/0/1/0')).toMatchObject({ user: { en: 17 } });
  expect(await ask('get_polled_data/0/0/0/1')).not.toHaveProperty('user');
});

test('a second device gets the changes of the first one, once', async () => {
  const [phone, tablet] = [await signIn('kari@example.com'), await signIn('kari@example.com')];
  for (const device of [phone, tablet]) await ask('load_user/', device);
  const { user } = await ask('do_deposit_all/', phone);
  expect(user).toMatchObject({ cash: 0 });
  expect((await ask('get_polled_data/0/0/0/1', tablet)).user).toMatchObject({ cash: 0, bank: user.bank });
  expect(await ask('get_polled_data/0/0/0/1', tablet)).not.toHaveProperty('user');
});

test('a neighbour attacks after some minutes, once', async () => {
  const poll = async () => (await ask('get_polled_data/0/0/0/1')).top_event;
  const { cash } = player;
  expect(await poll()).toBeUndefined();
  vi.setSystemTime(Date.now() + 5 * 60 * 1000);
  expect(await poll()).toMatchObject({ event_data_array: { '%cash%': '25' } });
  expect(await poll()).toBeUndefined();
  expect(player.cash).not.toBe(cash);
});

test.each(['constructor', '__proto__'])('all paths can handle the id "%s"', async (id) => {
  Object.assign(player, { level: 80, lootChests: 9 });
  const broken = [];
  for (const { path } of features.filter(({ isExtension }) => !isExtension)) {
    const body = new URLSearchParams({ auth_network: 'anon', access_token: 'x', campaign_id: id });
    const address = `${server.url}${GAME}/web/mobile/${path.replace(/:\w+/g, id)}`;
    if (!(await fetch(address, { method: 'POST', body })).ok) broken.push(path);
  }
  expect(broken).toEqual([]);
});

test('an unknown path is refused and logged', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  expect((await fetch(`${server.url}${GAME}/web/mobile/load_nothing/`, { method: 'POST' })).status).toBe(404);
  expect(log).toHaveBeenCalledWith(`No answer to POST ${GAME}/web/mobile/load_nothing/`);
});
