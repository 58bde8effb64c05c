import { expect, test } from 'vitest';
import { asOther, startWorld } from '../../testing';
import { connectPlayer } from '../testing';

/** Connects two players. The first one has created a group. */
async function start() {
  const { server, ask, player, other } = await startWorld();
  const [owner, guest] = await Promise.all([connectPlayer(server, player), connectPlayer(server, other)]);
  owner.say('group_create', ' Oars ', 1, null);
  const [, , group, , code] = await owner.nextOf('display_server_response_create');
  expect(code).toBe(1);
  owner.say('group_switch', group as string);
  await owner.nextOf('groups_history');
  return { ask, player, other, owner, guest, group: group as string };
}

test("players can only join a private group by invitation or code, and blocked players can't come back", async () => {
  const { ask, player, other, owner, guest, group } = await start();
  guest.say('get_all_groups_list', 1, 'ts', 'desc');
  expect((await guest.nextOf('groups_list_all'))[0]).not.toContainEqual(expect.objectContaining({ _id: group }));
  guest.say('group_join', group);
  await guest.nextOf('display_server_response');

  guest.say('get_group_notifications');
  expect((await guest.nextOf('notifications_list'))[0]).toHaveLength(1);
  owner.say('group_invite', other.name, group, 'name');
  expect(await owner.nextOf('group_invite_response')).toEqual(['Invite sent.']);
  expect((await guest.nextOf('notifications_list'))[0]).toContainEqual({
    s_id: player.name,
    name: 'Oars',
    g_id: group,
  });
  guest.say('group_accept_invite', group, null);
  expect(await guest.nextOf('groups_history')).toEqual([[], 0, 'Oars', group, 2, false, false]);
  owner.say('chat', 'psst');
  expect(await guest.nextOf('chat')).toEqual([expect.objectContaining({ msg: 'psst' })]);

  // Members see the new name at once.
  owner.say('group_settings_changed', group, 'Paddles', 1);
  expect((await guest.nextOf('groups_history'))[2]).toBe('Paddles');
  owner.say('group_remove_user', String(other.id), group, true);
  owner.say('ban_gc_user', String(other.id), group, true);
  expect(await guest.nextOf('removed_from_group')).toEqual(['Paddles']);
  await owner.nextOf('display_response_group_user_edit');
  await owner.nextOf('display_response_group_user_edit');
  const { invite_code } = await ask(`do_get_gc_invite_code/${group}`);
  const join = (form?: Record<string, string>) => ask(`do_join_group_chat_via_code/${invite_code}`, form);
  expect(await join(asOther)).toMatchObject({ join_response: { txn_result: false } });
  expect(await ask(`do_get_gc_invite_code/${group}`, asOther)).not.toHaveProperty('invite_code');
});

test('only the owner can appoint officers, and an owner who leaves is replaced', async () => {
  const { player, other, owner, guest, group, ask } = await start();
  const { new_code } = await ask(`do_update_gc_invite_code/${group}`);
  expect(await ask(`do_join_group_chat_via_code/${new_code}`, asOther)).toMatchObject({
    join_response: { txn_result: true, g_id: group },
  });
  guest.say('make_gc_officer', String(other.id), group, true);
  expect((await guest.nextOf('display_response_group_user_edit'))[0]).toBe(false);
  owner.say('get_group_settings', group, true);
  await owner.nextOf('build_group_settings_page');
  owner.say('make_gc_officer', String(other.id), group, true);
  // The settings are sent again after each change.
  expect((await owner.nextOf('build_group_settings_page'))[0]).toContainEqual(
    expect.objectContaining({ u_id: other.id, is_officer: true }),
  );
  guest.say('group_remove_user', String(player.id), group, true);
  expect((await guest.nextOf('display_response_group_user_edit'))[0]).toBe(false);
  owner.say('group_leave', group);
  guest.say('group_switch', group);
  expect((await guest.nextOf('groups_history')).slice(-3)).toEqual([1, true, false]);
});

test('players can be in up to five groups, and each group needs its own name', async () => {
  const { owner } = await start();
  const create = async (name: string) => {
    owner.say('group_create', name, 0, null);
    return (await owner.nextOf('display_server_response_create'))[4];
  };
  expect([await create('oars'), await create(' ')]).toEqual([-1, -3]);
  for (const name of ['a', 'b', 'c', 'd']) expect(await create(name)).toBe(1);
  expect(await create('e')).toBe(-2);
  owner.say('group_join', 'g1');
  expect(await owner.nextOf('join_group_error')).toEqual([]);
});
