import { beforeEach, expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { fails, type GameServer, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile, player } from '../../application';
import { faction } from '../../application/navigation/screens';
import type { Member, MembersAnswer } from './answers';

const LIST = 'load_faction_members_new/7';
const REMOVE = 'do_faction_member_remove/7/4';

const named = (u_id: number | string, more: Partial<Member> = {}): Member => ({
  u_id,
  name: `Member ${u_id}`,
  ...more,
});
const MEMBERS = { leader: named(1), officers: [named(2), named('3')], members: [named(4)] };
const listed = (more: MembersAnswer = {}): MembersAnswer => ({ f_id: 7, count: 4, max: 30, members: MEMBERS, ...more });

let server: GameServer;
beforeEach(async () => {
  server = await startGame({ answers: { [LIST]: listed() } as Replies });
});
const answer = (answers: Record<string, unknown>) => Object.assign(server.answers, answers as Replies);
async function open(): Promise<void> {
  faction().render({ f_id: 7, name: 'Oars', tag: 'OAR' });
  await tap('.bb_faction_members');
  server.requests.length = 0;
}
const removableNames = () => texts('.bb_faction_member_slide_up h3');

test.each([
  ['the leader', 1, ['Member 2', 'Member 3', 'Member 4']],
  ['an officer', 3, ['Member 4']],
  ['a member', 4, []],
  ['a stranger', 9, []],
])('%s can remove members of a lower rank', async (_who, user_id, below) => {
  player().set({ user_id });
  await open();
  expect([removableNames(), texts('.own h3').length]).toEqual([below, user_id < 5 ? 1 : 0]);
  answer({ [LIST]: listed({ members: { leader: named(1), members: [named(4)] } }) });
  await open();
  expect(removableNames()).toEqual([]);
});

test('the list shows who has reached the daily maximum and who is in the war', async () => {
  const members = {
    leader: named(1, { daily: '1500', war_status: 1 }),
    members: [named(4, { daily: 0, war_status: '0' })],
  };
  answer({ [LIST]: listed({ daily_max: 1500, members }) });
  await open();
  expect(texts('.ranked > b:first-of-type')).toEqual(['Full/ 1,500', '0/ 1,500']);
  expect(texts('.ranked p:last-of-type')).toEqual(['Offline In War', 'Offline']);
});

test('a leader without members can recruit friends, and a guild can hide its members', async () => {
  answer({ [LIST]: listed({ members: { leader: named(1) } }), 'faction_recruit/': { response: { msg: 'Blown.' } } });
  await open();
  expect(text('#empty_faction_container h3')).toBe('No Guild Members');
  await tap('.bb_recruit_faction');
  expect(text('#inline_card_container')).toBe('Blown.');
  answer({ [LIST]: listed({ members: undefined }) });
  await open();
  expect(text('#faction_members_content_container h3')).toBe('Members Hidden');
});

/** Removes the first ordinary member of the list. */
async function removeFirstMember(): Promise<void> {
  await tap('#faction_members_content_container ul:last-of-type .bb_faction_member_slide_up');
  await tap('#bb_remove_member');
  await tap('.bb_faction_remove_member');
}

test('after a visit to an allied guild, leaders are back in their own and can remove members', async () => {
  answer({
    [LIST]: listed({ friends: { 0: { id: 8, tag: 'HOG' } } }),
    [REMOVE]: {},
    'load_faction/8': { f_id: 8, name: 'Hogs', tag: 'HOG' },
    'load_faction_members_new/8': { count: 1, members: { leader: named(5) } },
  });
  player().set({ user_id: 1 });
  await open();
  await tap('#faction_connections_toggle');
  expect(text('#faction_connections_content_container')).toBe('Alliances (1/10) H[HOG] Enemies (0/10)');
  await tap('.bb_faction_link');
  await tap('.bb_faction_members');
  expect(texts('.ranked h3')).toEqual(['Member 5']);
  for (const _page of ['profile', 'members']) {
    OrrinMobile.revertContext();
    await server.idle();
  }
  expect(text('.tabs .chosen')).toBe('Connections (1)');
  await tap('#faction_members_toggle');
  await removeFirstMember();
  expect(requestedPaths().slice(-3)).toEqual([LIST, REMOVE, LIST]);
});

test.each([
  ['removes a member', {}, ''],
  ['refuses to remove a member', { txn: false, msg: 'Not you.' }, 'Not you.'],
  ["doesn't answer", fails(500), 'We lost the connection'],
])('the list is reloaded when the server %s', async (_how, verdict, words) => {
  player().set({ user_id: 1 });
  answer({ [REMOVE]: verdict, 'refresh_user/': {} });
  await open();
  answer({ [LIST]: listed({ members: { leader: named(1) } }) });
  await removeFirstMember();
  expect(texts('.ranked h3')).toEqual(['Member 1']);
  expect(text('#attribute_response_panel_contents')).toContain(words);
});
