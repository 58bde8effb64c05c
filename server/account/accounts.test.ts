import { beforeEach, expect, test, vi } from 'vitest';
import type { LocalServer } from '../index';
import { type Ask, asOther, startWorld } from '../testing';

let ask: Ask;
let server: LocalServer;
beforeEach(async () => {
  ({ ask, server } = await startWorld());
});

const signIn = (email: string, password = 'fjord') => {
  const access_token = server.world.signIn(email, password);
  return access_token ? { auth_network: 'pass', access_token } : undefined;
};

test('players sign in to a secured account on the portal, and their address is verified a minute later', async () => {
  const { user: guest } = await ask('load_user/');
  expect([guest.has_email, guest.tp_pending]).toEqual([false, false]);
  expect(await ask('resend_secure_email/')).toMatchObject({ txn: false });

  const passwords = { password_1: 'goat', password_2: 'goat' };
  signIn('kari@example.com');
  for (const email of ['kari', 'Kari@example.com '])
    expect(await ask('secure_account/', { email, ...passwords })).toMatchObject({ txn: false });
  expect(signIn('liv@example.com', 'other')).toBeDefined();
  expect(await ask('secure_account/', { email: 'dagny@example.com', ...passwords })).toMatchObject({
    txn: true,
    user: { has_email: true, tp_pending: true },
  });
  expect(await ask('resend_secure_email/')).toMatchObject({ txn: true });
  expect(signIn('dagny@example.com')).toBeUndefined();
  expect((await ask('load_user/', signIn('dagny@example.com', 'goat'))).user.u_id).toBe(guest.u_id);

  vi.setSystemTime(Date.now() + 61_000);
  expect((await ask('get_polled_data/0/0/0/0')).user).toMatchObject({ has_email: true, tp_pending: false });
});

test('guests can still secure their account after subscribing to the newsletter', async () => {
  await ask('save_general_settings/', { first_name: 'Liv', email: 'liv@example.com' });
  expect((await ask('load_user/')).user.has_email).toBe(false);
  expect((await ask('load_home_new/')).link_state).toMatchObject({ can_upgrade: true });
  const { link_state, user } = await ask('submit_link_account_email/0', { email: 'liv@example.com' });
  expect([link_state?.txn, user.has_email, user.tp_pending]).toEqual([true, true, true]);
  expect((await ask('load_home_new/')).link_state).toBeUndefined();
});

test('guests who have only entered an e-mail address find the same character when they sign in', async () => {
  const { user: guest } = await ask('load_user/');
  await ask('submit_link_account_email/0', { email: 'Dagny@example.com' });
  expect((await ask('load_user/', signIn('dagny@example.com'))).user.u_id).toBe(guest.u_id);
  expect(signIn('dagny@example.com', 'other')).toBeUndefined();
});

test.each([
  ['save_general_settings/', { msg: 'This e-mail address belongs to another account.' }],
  ['subscribe_email/', { result: false }],
  ['submit_link_account_email/1', { link_state: { txn: false } }],
  ['secure_account/', { txn: false }],
])('%s refuses an e-mail address of another player', async (path, refusal) => {
  signIn('kari@example.com');
  await ask('submit_link_account_email/0', { email: 'liv@example.com', ...asOther });
  for (const email of ['Kari@example.com', ' liv@example.com'])
    expect(await ask(path, { email, password_1: 'goat', password_2: 'goat' })).toMatchObject(refusal);
  expect((await ask('get_mobile_settings/')).email).toBe('');
});

test('only staff can use the tools and act for other players', async () => {
  const other = String(server.world.neighbours[0]?.id);
  const who = async (email: string, tessel_force_uid: string) =>
    (await ask('load_user/', { ...signIn(email), tessel_force_uid })).user.name;
  expect(await who('kari@example.com', other)).toBe('Kari');
  expect(await who('staff@example.com', other)).toBe('Ragna the Bold');
  expect(await who('staff@example.com', '7')).toBe('Staff');
  expect(await ask('show_forum', signIn('kari@example.com'))).toEqual({ response: false });
  expect(await ask('show_forum', { ...signIn('staff@example.com'), option: '3' })).toEqual({
    response: true,
    option: 3,
  });
});

test('only one player can have a forum name', async () => {
  const create = (name: string) => ask(`create_discourse_account/Liv/liv%40example.com/${encodeURIComponent(name)}`);
  expect((await create('old tove')).result.account_successfully_created).toBe(false);
  expect((await create('Liv/7')).result.account_successfully_created).toBe(true);
  expect((await ask('get_discourse_account')).discourse_account.data.username).toBe('Liv/7');
});

test('the helpdesk answers unknown topics, too, but accepts only one ticket a minute', async () => {
  expect((await ask('load_kayako_faq/boats')).category).toEqual({ general: true });
  expect((await ask('load_kayako_help/99')).menu_items).toHaveLength(4);
  expect([(await ask('do_submit_hs_ticket/')).txn, (await ask('do_submit_hs_ticket/')).txn]).toEqual([true, false]);
});

test('players see the survey once, from level 11 on', async () => {
  const isAsked = async () => (await ask('load_user/')).user.render_nps;
  expect(await isAsked()).toBe(false);
  for (const player of server.world.players.values()) player.level = 11;
  expect(await isAsked()).toBe(true);
  await ask('skip_nps_survey/');
  expect(await isAsked()).toBe(false);
});
