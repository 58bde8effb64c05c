import $ from 'jquery';
import { beforeEach, expect, test } from 'vitest';
import { chatMessage, linkMessage, openChat, startChat } from '../../../testing/chat';
import { tap, text, texts } from '../../../testing/player';
import { idle, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import type { GroupMember } from '../engine/protocol';
import { chatEngine } from '../screens';

let chat: Awaited<ReturnType<typeof startChat>>;
const start = async (answers?: Replies) => {
  chat = await startChat(answers);
};
beforeEach(() => start());
const says: typeof chat.says = (...event) => chat.says(...event);
const heard = () => chat.heard().filter(([event]) => event !== 'chat_handshake');

const groups = (count: number, from = 1) =>
  Array.from({ length: count }, (_, n) => ({ _id: `g${from + n}`, name: `No. ${from + n}`, count: n }));
const rows = () => texts('#chat_groups li');
const title = () => text('#chatWrapper .title-bar > h1');
const field = () => $('#messageInput').length;

/** Lets the player into the group "Oars" with the given role. */
const letIn = (messages: object[] = [], owner: unknown = false, officer: unknown = false) =>
  says('groups_history', messages, 0, 'Oars', 'g1', 3, owner, officer);

test('the list of groups has pages, and remembers its sort order', async () => {
  await openChat('groups');
  expect(heard()).toEqual([
    ['get_group_notifications'],
    ['get_groups_list', 'dropdown'],
    ['get_all_groups_list', 1, 'count', 'desc'],
  ]);
  says('groups_list_all', groups(10), 0, 0);
  says('groups_list_dd', groups(1));
  expect([rows().length, rows()[0], rows()[1]]).toEqual([10, 'No. 1 Members: 0 Leave', 'No. 2 Members: 1 Join']);
  await tap('.bb_more_groups');
  says('groups_list_all', [], 0, 0);
  expect([rows(), text('#chat_groups')]).toEqual([[], 'Show Previous']);

  await tap('#sort_dropdown_item');
  await tap('[data-key="a_ts-asc"]');
  await tap('#group_dropdown_item');
  await tap('[data-key="my"]');
  expect(heard()).toEqual([
    ['get_all_groups_list', 2, 'count', 'desc'],
    ['get_all_groups_list', 1, 'a_ts', 'asc'],
    ['get_groups_list', '', 'a_ts', 'asc'],
  ]);
  // This list is outdated: it has all groups.
  says('groups_list_all', groups(3), 0, 0);
  says('groups_list', groups(12));
  expect([rows().length, $('.bb_more_groups').length]).toEqual([12, 0]);

  await openChat('world');
  await openChat('groups');
  expect(heard()).toContainEqual(['get_groups_list', '', 'a_ts', 'asc']);
});

test('players can write only after the server has let them into the group', async () => {
  await openChat('groups');
  says('groups_list_all', groups(2), 0, 0);
  await tap('.bb_join_group[data-id="g1"]');
  says('join_group_error');
  expect([field(), text('.toast')]).toEqual([0, 'You are already in the maximum number of groups.']);
  await tap('.bb_join_group[data-id="g1"]');
  heard();
  letIn([chatMessage('hi'), chatMessage('ho', { flag: 1 })]);
  expect([title(), texts('#chat_messages p'), field()]).toEqual(['Oars', ['hi'], 1]);
  says('chat', chatMessage('Fish?'));
  $('#messageInput').val('Soup.');
  await tap('#send');
  expect([texts('#chat_messages p'), heard()]).toEqual([['hi', 'Fish?'], [['chat', 'Soup.']]]);

  // Going back to the list enters the world room.
  await tap('#chat_back_button');
  expect([title(), field()]).toEqual(['Groups', 0]);
  expect(heard()).toContainEqual(['join_room', 'world']);
});

test('a reconnection enters the group again and keeps the typed text', async () => {
  await openChat('groups', 'g1');
  expect(heard()).toContainEqual(['group_switch', 'g1']);
  letIn();
  expect(text('#chat_status')).toBe('No Messages');
  says('chat', chatMessage('hello?'));
  expect(text('#chat_status')).toBe('');
  $('#messageInput').val('Half a');
  says('disconnect');
  await idle();
  chat.socket().welcome();
  // The group may have been deleted, so nothing is sent yet.
  await tap('#send');
  expect(heard().slice(1)).toEqual([['group_switch', 'g1']]);
  letIn([chatMessage('hi')]);
  expect([texts('#chat_messages p'), $('#messageInput').val()]).toEqual([['hi'], 'Half a']);

  says('disconnect');
  await tap('#chat_try_again');
  chat.socket().welcome();
  says('display_server_response', 0, 0, 'That group is gone.', 0);
  expect([title(), text('#inline_card_container')]).toEqual(['Groups', 'That group is gone.']);
});

test('after a refused group, a reconnection enters the world room', async () => {
  await openChat('groups');
  says('groups_list_all', groups(1), 0, 0);
  await tap('.bb_join_group');
  says('join_group_error');
  await tap('#chat_close_button');
  says('disconnect');
  chatEngine().qSetup(OrrinMobile.framework);
  await idle();
  chat.socket().welcome();
  expect(heard()).toContainEqual(['join_room', 'world']);
});

test('a late connection does not take the player from another room into the group', async () => {
  await openChat('groups');
  says('groups_list_all', groups(1), 0, 0);
  says('disconnect');
  await tap('.bb_join_group');
  await openChat('job');
  chat.socket().welcome();
  await idle();
  expect(heard().filter(([event]) => event !== 'authenticate')).toEqual([['join_room', 'job']]);
});

test('a group that opens late does not replace the list of groups', async () => {
  await openChat('groups');
  says('groups_list_all', groups(10), 0, 0);
  await tap('.bb_join_group');
  await tap('.bb_more_groups');
  // The player is in the world room again, where everybody would read their messages.
  letIn([chatMessage('hi')]);
  expect([title(), field()]).toEqual(['Groups', 0]);
});

test('players who are removed from a group while the chat is closed enter the world room', async () => {
  await openChat('groups', 'g1');
  letIn();
  await tap('#chat_close_button');
  heard();
  says('removed_from_group', 'Others');
  says('removed_from_group', 'Oars');
  expect(heard()).toEqual([['join_room', 'world']]);
});

test('players who are removed from a group are told so on any page of the chat', async () => {
  await openChat('groups', 'g1');
  letIn();
  says('removed_from_group', '<b>Oars</b> & Co');
  expect([title(), text('#inline_card_container')]).toEqual(['Groups', 'You have been removed from <b>Oars</b> & Co']);
  await openChat('job');
  says('removed_from_group', 'Others');
  expect([title(), text('#inline_card_container')]).toEqual(['Chat', 'You have been removed from Others']);
});

test('invitations are counted, and can be accepted or ignored', async () => {
  await openChat('groups');
  const invitation = { s_id: 'Ylva', name: 'Oars', g_id: 'g1' };
  says('notifications_list', [invitation, { ...invitation, g_id: 'g2' }]);
  expect(text('#group_notifs_button .badge')).toBe('2');
  await tap('#group_notifs_button');
  heard();
  await tap('.bb_ignore_group[data-id="g2"]');
  says('notifications_list', [invitation]);
  expect(texts('#chat_invitations li')).toEqual(['Ylva invited you to join Oars Accept Ignore']);
  await tap('.bb_accept_group');
  expect(heard()).toEqual([
    ['group_decline_invite', 'g2', null],
    ['group_accept_invite', 'g1', null],
  ]);
  letIn();
  expect(title()).toBe('Oars');
});

test.each([
  [-1, 'This group name already exists.'],
  [-2, 'You are currently a member of the maximum number of groups.'],
  [-3, 'Group names cannot be empty.'],
  [0, 'Not today.'],
  [1, 'Your group has been created.'],
])('creating a group shows the result for the code %i', async (code, words) => {
  await openChat('groups');
  await tap('#create_group_button');
  heard();
  $('#chat_group_name').val(' Oars ');
  $('.switch').prop('checked', true);
  await tap('.bb_save_group');
  // A second tap must not create another group.
  await tap('.bb_save_group');
  expect($('.bb_save_group').is('.disabled')).toBe(true);
  says('display_server_response_create', 0, 0, 'g9', 'Not today.', code);
  expect([text('.toast'), $('.bb_save_group').is('.disabled')]).toEqual([words, code === 1]);
  await idle();
  expect(heard()).toEqual([['group_create', ' Oars ', 1, null], ...(code === 1 ? [['group_switch', 'g9']] : [])]);
});

test('a group can be renamed, and deleted after a confirmation', async () => {
  await openChat('groups', 'g1');
  letIn([], true);
  await tap('.bb_group_edit');
  says('build_group_edit_page', { _id: 'g1', u_id: 1001, private: 1, name: 'Oars' });
  expect([$('#chat_group_name').val(), $('.switch').is(':checked')]).toEqual(['Oars', true]);
  heard();
  $('#chat_group_name').val('Ladles');
  await tap('.bb_save_group');
  says('display_update_group_success', 'Taken.', '', { error: true });
  expect([title(), text('.toast')]).toEqual(['Oars', 'Taken.']);
  says('display_update_group_success', 'Done.', 'Ladles', {});
  expect([title(), text('.toast')]).toEqual(['Ladles', 'Done.']);

  await tap('.bb_delete_group');
  await tap('.bb_delete_group_confirmed');
  expect(heard().slice(0, 2)).toEqual([
    ['group_settings_changed', 'g1', 'Ladles', 1],
    ['group_delete', 'g1'],
  ]);
  says('display_server_response', 0, 0, 'Only the owner can do that.', 0);
  expect(text('#inline_card_container')).toBe('Only the owner can do that.');
});

const members: GroupMember[] = [
  { u_id: 1001, name: 'Kari', is_owner: false, is_officer: false },
  { u_id: '7', name: 'Ylva', is_owner: false, is_officer: true },
  { u_id: 8, name: 'Odd', is_owner: 'false' as never, is_officer: 0 as never },
];
/** Opens the settings of a group that the player runs. */
async function settings(role: 'is_owner' | 'is_officer') {
  const [own, ...others] = members;
  await openChat('groups', 'g1');
  letIn([], role === 'is_owner', role === 'is_officer');
  await tap('.bb_group_settings');
  says('build_group_settings_page', [{ ...own, [role]: '1' }, ...others], 'g1', 0, 0, '[{"u_id":9,"name":"Tove"}]');
  await idle();
  heard();
}

test.each([
  ['is_owner', '7', ['Remove Officer', 'Transfer Ownership']],
  ['is_owner', '8', ['Add Officer', 'Block Player', 'Remove Player']],
  ['is_officer', '8', ['Block Player', 'Remove Player']],
  ['is_officer', '7', undefined],
  ['is_owner', '1001', undefined],
] as const)('the actions of a player with %s for player %s', async (role, id, actions) => {
  await start({ 'do_get_gc_invite_code/g1': { invite_code: 'X9' } });
  await settings(role);
  expect($('#chat_group_code').val()).toBe('X9');
  const button = `.more-info-button[data-uid="${id}"]`;
  expect($(button)).toHaveLength(actions ? 1 : 0);
  if (!actions) return;
  await tap(button);
  expect(texts('#chat_settings_user_edit_contents [data-action]')).toEqual(actions);
});

test('members can be blocked and unblocked, and can get the group', async () => {
  await start({ 'do_get_gc_invite_code/g1': {} });
  await settings('is_owner');
  const act = async (id: number, action: string) => {
    await tap(`.more-info-button[data-uid="${id}"]`);
    await tap(`[data-action="${action}"]`);
  };
  await act(8, 'block');
  await act(7, 'transfer');
  expect(heard()).toEqual([
    ['group_remove_user', '8', 'g1', true],
    ['ban_gc_user', '8', 'g1', true],
  ]);
  expect(text('#chat_settings_user_edit_contents')).toContain('transfer ownership of this group to Ylva');
  await tap('[data-sure]');
  await tap('.bb_unblock');
  expect(heard()).toEqual([
    ['transfer_gc_group', '7', 'g1', true],
    ['unblock_user_from_gc', '9', 'g1', true],
  ]);
});

test.each([
  ['form', '.bb_group_edit', '#chat_group_name', ['build_group_edit_page', { _id: 'g1', u_id: 1001, name: 'Oars' }]],
  ['settings', '.bb_group_settings', '#chat_invited_player', ['build_group_settings_page', members, 'g1', 0, 0, '[]']],
] as const)("text that was typed into a group's %s survives a reconnection", async (_page, button, typed, answer) => {
  await start({ 'do_get_gc_invite_code/g1': {} });
  await openChat('groups', 'g1');
  letIn([], true);
  await tap(button);
  says(...(answer as unknown as Parameters<typeof says>));
  $(typed).val('Ladles');
  says('disconnect');
  chatEngine().qSetup(OrrinMobile.framework);
  await idle();
  chat.socket().welcome();
  letIn([chatMessage('hi')], true);
  expect($(typed).val()).toBe('Ladles');
  // The conversation opens only when the player goes back.
  await tap('#chat_back_button');
  letIn([chatMessage('hi')], true);
  expect([title(), texts('#chat_messages p')]).toEqual(['Oars', ['hi']]);
});

test('if the connection breaks while a group is saved, the player is asked to save again', async () => {
  await openChat('groups', 'g1');
  letIn([], true);
  await tap('.bb_group_edit');
  says('build_group_edit_page', { _id: 'g1', u_id: 1001, private: 1, name: 'Oars' });
  await tap('.bb_save_group');
  says('disconnect');
  expect([text('.toast'), $('.bb_save_group').is('.disabled')]).toEqual([
    'We lost the connection. Please save again.',
    false,
  ]);
});

test.each([
  ['is opened if it was created', [{ _id: 'g9', name: 'Oars', count: 1 }], ['group_switch', 'g9'], ''],
  ['can be saved again if it was not created', [], undefined, 'We lost the connection. Please save again.'],
])('after the connection broke, a new group %s', async (_what, own, request, words) => {
  await openChat('groups');
  await tap('#create_group_button');
  $('#chat_group_name').val(' Oars ');
  await tap('.bb_save_group');
  says('disconnect');
  await idle();
  chat.socket().welcome();
  await idle();
  expect(heard()).toContainEqual(['get_groups_list', 'dropdown']);
  says('groups_list_dd', own);
  await idle();
  expect([heard()[0], text('.toast'), $('.bb_save_group').is('.disabled')]).toEqual([request, words, false]);
});

test('after the connection broke, the list of groups is loaded again', async () => {
  await openChat('groups');
  says('groups_list_all', groups(1), 0, 0);
  says('disconnect');
  await tap('.bb_join_group');
  chat.socket().welcome();
  await idle();
  expect(heard()).toContainEqual(['get_all_groups_list', 1, 'count', 'desc']);
});

test("the menu has the player's groups even if the chat couldn't be reached at first", async () => {
  chatEngine().disconnect();
  await openChat('groups');
  says('connect_error');
  await idle();
  await tap('#chat_try_again');
  chat.socket().welcome();
  await idle();
  expect(heard()).toContainEqual(['get_groups_list', 'dropdown']);
});

test.each([
  ['is opened if the player has become a member', [], [['group_switch', 'g7']]],
  ['is offered again if the player has not become a member', [{ s_id: 'Ylva', name: 'Soup', g_id: 'g7' }], []],
])('after the connection broke, a group whose invitation was accepted %s', async (_what, left, requests) => {
  await openChat('groups');
  says('notifications_list', [{ s_id: 'Ylva', name: 'Soup', g_id: 'g7' }]);
  await tap('#group_notifs_button');
  await tap('.bb_accept_group');
  says('disconnect');
  await idle();
  chat.socket().welcome();
  await idle();
  heard();
  says('notifications_list', left);
  await idle();
  expect(heard()).toEqual(requests);
});

test('the name returns to the field if no player has it', async () => {
  await start({ 'do_get_gc_invite_code/g1': {} });
  await settings('is_owner');
  $('#chat_invited_player').val('Yvla');
  await tap('.bb_invite_by_name');
  expect([heard(), $('#chat_invited_player').val()]).toEqual([[['group_invite', 'Yvla', 'g1', 'name']], '']);
  says('group_invite_response', 'No player has that name.');
  expect([text('.toast'), $('#chat_invited_player').val()]).toEqual(['No player has that name.', 'Yvla']);
});

test.each([
  ['opens the group', { txn_result: true, g_id: 'g7' }, ['joining_group_msg'], ['group_switch', 'g7']],
  ['is reported as expired', { txn_result: false }, ['expired_group_invite_url'], undefined],
])('a tapped group code %s', async (_what, join_response, first, second) => {
  await start({ 'do_join_group_chat_via_code/TOVE': { join_response } });
  await openChat('job');
  says(
    'history',
    [linkMessage('Come', 'groups', { gc_code: 'TOVE' }), linkMessage('No', 'groups', { gc_code: '..' })],
    0,
  );
  heard();
  await tap('.bubble:last-child .game-link');
  await tap('.game-link');
  expect(heard().filter(([event]) => !event.startsWith('get'))).toEqual([first, second].filter(Boolean));
  expect(requestedPaths().filter((path) => path.startsWith('do_join'))).toEqual(['do_join_group_chat_via_code/TOVE']);
  expect(OrrinMobile.getCurrentContext()).toBe('chat_view');
});
