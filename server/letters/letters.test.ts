import { beforeEach, expect, test, vi } from 'vitest';
import type { InboxAnswer, SupportAnswer } from '../../src/game/chat/inbox/answers';
import { type Ask, asOther, startWorld } from '../testing';
import { MINUTE } from '../world/clock';
import type { Player } from '../world/player';

let ask: Ask;
let player: Player;
let other: Player;
beforeEach(async () => {
  ({ ask, player, other } = await startWorld());
});

const pass = (seconds: number) => vi.setSystemTime(Date.now() + seconds * 1000);
const write = (to: number | string, message: string, msg_type = 'squad') =>
  ask('send_message', { to_user_id: `${to}`, message, msg_type });
const textsIn = ({ msgs }: InboxAnswer) => msgs?.map(({ msg }) => msg);
const inbox = async (kind = 'clan', form = {}) => textsIn(await ask(`get_${kind}_messages/`, form));
const counts = async (form = {}) => (await ask('get_polled_data/0/0/0/0', form)).notifications.message_count;

test('letters arrive, count as unread until they are seen, and are deleted for one player only', async () => {
  const before = await counts(asOther);
  expect([(await write(other.id, ' Two oars ')).txn, (await write(other.id, 'One oar')).txn]).toEqual([true, true]);
  expect(await counts(asOther)).toBe(before + 2);
  expect((await inbox('clan', asOther))?.slice(0, 2)).toEqual(['One oar', 'Two oars']);
  expect(await counts(asOther)).toBeLessThan(before);

  const talk = (id: number, form = {}) => ask<InboxAnswer>(`get_message_conversation/${id}/squad`, form);
  const [latest] = (await talk(player.id, asOther)).msgs ?? [];
  await ask(`delete_message/${player.id}/${latest?.raw_ts}/squad`, asOther);
  expect(textsIn(await talk(player.id, asOther))).toEqual(['Two oars']);
  expect(textsIn(await talk(other.id))).toEqual(['One oar', 'Two oars']);
});

test.each([
  ['an empty text', () => write(other.id, '  ')],
  ['a letter to an unknown player', () => write(4711, 'Hello')],
  ['a public letter without a valid phrase', () => write(other.id, '9,9', 'public')],
])('%s is refused with a reason', async (_what, send) => {
  expect(await send()).toMatchObject({ txn: false, msg: expect.any(String) });
});

test('neighbours answer letters after a while', async () => {
  await write(1001, 'Have you found my shield?');
  const before = await inbox();
  pass(20);
  expect(await inbox()).toHaveLength((before?.length ?? 0) + 1);
});

test("public letters consist of fixed phrases, and those of blocked players don't arrive", async () => {
  const said = async () => (await inbox('public', asOther))?.length;
  const before = (await said()) ?? 0;
  expect((await write(other.id, '0,0:2,1', 'public')).msgs[0]).toMatchObject({ msg: 'Good winds!  Bring soup.' });
  expect(await said()).toBe(before + 1);
  await ask(`block_user_message/${player.id}`, asOther);
  expect((await write(other.id, '0,0', 'public')).txn).toBe(true);
  expect(await said()).toBe(before + 1);
});

test('an invitation in a letter expires when the player ignores it among the alerts', async () => {
  const invitation = async () =>
    (await ask<InboxAnswer>('get_clan_messages/')).msgs?.find(({ invite_code }) => invite_code);
  const letter = await invitation();
  expect(letter).not.toHaveProperty('invite_not_available');
  await ask(`do_ignore_invite/${letter?.fu_id}`);
  expect(await invitation()).toHaveProperty('invite_not_available');
});

test('the player and the support staff take turns until the case is closed', async () => {
  const ticket = async () => (await ask<SupportAnswer>('get_admin_messages/')).msgs?.[0]?.data;
  const reply = (message: string) => ask('send_supportpm_message', { conv_id: `${player.id}`, message });
  expect(player.record()).toMatchObject({ has_admin: true, pending_admin_message: true, admin_message_count: 1 });
  expect(await ticket()).toMatchObject({ state: 2, messages: { length: 1 } });
  expect(player.record()).toMatchObject({ has_admin: true, pending_admin_message: false, admin_message_count: 0 });

  expect(await reply('No')).toMatchObject({ txn: true, c_id: player.id, msgs: [{ data: { state: 1 } }] });
  expect((await reply('Yes')).txn).toBe(false);
  pass(MINUTE);
  expect(await ticket()).toMatchObject({ state: 2, messages: { length: 3 } });
  await reply('My other boot');
  pass(MINUTE);
  expect(await ticket()).toMatchObject({ state: 0, messages: { length: 5 } });
});
