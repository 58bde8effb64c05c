import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createServer, type LocalServer } from './index';

const GAME = '/xmobile/skarn_vald';
let server: LocalServer;

beforeEach(async () => {
  server = await createServer();
});
afterEach(async () => {
  vi.restoreAllMocks();
  await server.close();
});

const post = (path: string, form = '', address = `${GAME}/web/mobile/`): Promise<Response> =>
  fetch(server.url + address + path, { method: 'POST', body: new URLSearchParams(form) });
const ask = async (path: string, form?: string) => (await post(path, form)).json();

test('a new e-mail makes a player, who comes back with the same password only', async () => {
  const first = await ask('login_tp_user/', 'email=kari.lund@example.com&pass=fjord');
  const again = await ask('login_tp_user/', 'email=Kari.Lund@example.com&pass=fjord');
  expect(await ask('login_tp_user/', 'email=kari.lund@example.com&pass=bay')).toEqual({ result: false });

  const load = ({ access_token }: { access_token: string }) =>
    ask('load_user/', `auth_network=pass&access_token=${access_token}`);
  const { user } = await load(first);
  expect(user).toMatchObject({ name: 'Kari', char_sel: false });
  expect(await load(again)).toMatchObject({ user: { u_id: user.u_id }, new_install: false });
});

test.each([
  ['a token that nobody got', 'auth_network=pass&access_token=x', { invalid: true }],
  ['no token at all', '', { invalid: true }],
  [
    'a guest, whose token the device made',
    'auth_network=anon&access_token=x',
    expect.objectContaining({ init_type: 'coop' }),
  ],
])('%s', async (_case, form, answer) => {
  expect(await ask('load_bosses_new/coop', form)).toEqual(answer);
});

test('every address of the game answers, with and without the slash, and form data arrives whole', async () => {
  const form = 'auth_network=anon&access_token=x&ids[]=1&ids[]=2&item[id]=7';
  for (const address of ['ios', 'and', 'amz', 'web', 'fbweb'].map((kind) => `${GAME}/${kind}/mobile/`)) {
    expect((await post('load_clan', form, address)).status).toBe(200);
  }
  await post('load_clan/', form);
  expect(server.traffic.received.map(({ path }) => path).slice(-2)).toEqual(['load_clan', 'load_clan/']);
  expect(server.traffic.received.at(-1)?.data).toMatchObject({ ids: ['1', '2'], item: { id: '7' } });
});

test('what an answer changed in the player travels with it, energy up to date', async () => {
  const guest = 'auth_network=anon&access_token=x';
  const player = server.world.playerOf('anon', 'x');
  player?.energy.spend(3);
  expect(await ask('ftue_stage_update_trigger/login', guest)).toEqual({});
  if (player) player.more.ftue_key = 'login';
  const { user } = await ask('ftue_stage_update_trigger/login', guest);
  expect(user).toMatchObject({ ftue_key: 'char_select', en: 17, en_max: 20 });
  expect(user).not.toHaveProperty('name');
});

test('a game that wakes hears how much energy has come back', async () => {
  const guest = 'auth_network=anon&access_token=x';
  server.world.playerOf('anon', 'x')?.energy.spend(3);
  expect(await ask('get_polled_data/0/0/1/0', guest)).toMatchObject({ user: { en: 17 } });
  expect(await ask('get_polled_data/0/0/0/1', guest)).toEqual({ notifications: {} });
});

test('a second device hears what the first one has changed, once', async () => {
  const [phone, tablet] = await Promise.all(
    [1, 2].map(async () => {
      const { access_token } = await ask('login_tp_user/', 'email=kari@example.com&pass=fjord');
      return `auth_network=pass&access_token=${access_token}`;
    }),
  );
  for (const device of [phone, tablet]) await ask('load_user/', device);
  const { user } = await ask('do_deposit_all/', phone);
  expect(user).toMatchObject({ cash: 0 });
  expect((await ask('get_polled_data/0/0/0/1', tablet)).user).toMatchObject({ cash: 0, bank: user.bank });
  expect(await ask('get_polled_data/0/0/0/1', tablet)).toEqual({ notifications: {} });
});

test('after minutes of peace a neighbour attacks, once', async () => {
  const poll = async () => (await ask('get_polled_data/0/0/0/1', 'auth_network=anon&access_token=x')).top_event;
  const clock = vi.spyOn(Date, 'now');
  expect(await poll()).toBeUndefined();
  clock.mockReturnValue(Date.now() + 5 * 60 * 1000);
  expect(await poll()).toMatchObject({ event_data_array: { '%cash%': '25' } });
  expect(await poll()).toBeUndefined();
  expect(server.world.playerOf('anon', 'x')?.cash).not.toBe(1500);
  clock.mockRestore();
});

test('an unknown path is refused and named in the log', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  expect((await post('load_nothing/')).status).toBe(404);
  expect(log).toHaveBeenCalledWith(`No answer to POST ${GAME}/web/mobile/load_nothing/`);
});
