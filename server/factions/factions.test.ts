import { expect, test, vi } from 'vitest';
import { type Ask, asOther, otherOf, startWorld } from '../testing';
import type { World } from '../world';
import { countActions } from '../world/actions';
import { befriend } from '../world/allies';
import { addGamerPoints } from '../world/gamer-points';
import { joinGuild } from '../world/guilds';
import type { Player } from '../world/player';

const FORM = { name: 'Oars', tag: 'OAR', icon_id: '1', division: '0', auto_invite: '1', recruiting: '1' };
const EDIT = { name: '', tag: '', icon_id: '1', officer_1_id: '0', officer_2_id: '0', officer_3_id: '0' };

const wait = (minutes: number) => vi.setSystemTime(Date.now() + minutes * 60_000);
const guildOf = ({ guilds }: World, tag: string) => [...guilds.values()].find((guild) => guild.tag === tag)?.id ?? 0;
const strays = ({ neighbours }: World): Player[] => neighbours.filter(({ guild }) => !guild);
const found = async (ask: Ask): Promise<number> => (await ask('create_faction/', FORM)).f_id;

test("the guild list has pages and orders, and shows the player's own guild on every page", async () => {
  const { ask } = await startWorld();
  const names = async (path: string) => {
    const { page, page_count, next_pg, prev_pg, factions } = (await ask(`load_sorted_faction_list/${path}`))
      .faction_list;
    return [page, page_count, next_pg, prev_pg, factions.map(({ tag }: { tag: string }) => tag).join(' ')];
  };
  expect(await names('1/name_asc')).toEqual([1, 2, 2, 0, 'CROW FIVE WALL HOG']);
  expect(await names('2/name_asc')).toEqual([2, 2, undefined, 1, 'GREY LEFT']);
  await found(ask);
  expect(await names('2/name_desc/0')).toEqual([2, 2, undefined, 1, 'OAR FIVE CROW']);
});

test('a request is answered after a minute, if there is room, and can be cancelled until then', async () => {
  const { ask, player, server } = await startWorld(Date.UTC(2031, 0, 7));
  const [crow, grey, full, closed] = ['CROW', 'GREY', 'WALL', 'FIVE'].map((tag) => guildOf(server.world, tag));
  const request = (id = 0) => ask(`do_send_faction_request/${id}/0/0/1`);
  expect((await request(closed)).faction_response.f_id).toBeUndefined();
  expect(await request(full)).toMatchObject({ faction_response: { f_id: full } });
  expect(await request(crow)).toMatchObject({ in_faction: false, requests: [{ tag: 'CROW' }, { tag: 'WALL' }] });
  expect(await ask(`cancel_faction_request/${crow}`)).toMatchObject({ txn: true });
  expect(await ask(`cancel_faction_request/${crow}`)).toMatchObject({ txn: false });
  wait(1);
  expect((await ask('load_home_new/')).faction).toMatchObject({ in_faction: false, requests: [{ tag: 'WALL' }] });

  await request(grey);
  wait(1);
  const home = await ask('load_home_new/');
  expect([home.faction.faction_id, home.user.in_faction, home.user.faction_id]).toEqual([grey, true, grey]);
  // New members get no reward for quests that were finished before they joined.
  expect(home).not.toHaveProperty('faction_quest_reward');
  expect(await request(crow)).toMatchObject({ code: 'in_faction' });
  expect(player.guild?.tag).toBe('GREY');
  expect((await ask('load_news_new/')).activity[0].msg).toContain('The Grey Pack');
});

test('players of level 6 get a suggestion for a guild that they can join at once', async () => {
  const { ask, player, server } = await startWorld();
  const [hog, grey] = ['HOG', 'GREY'].map((tag) => guildOf(server.world, tag));
  expect((await ask('load_home_new/')).suggested_faction).toBeUndefined();
  player.level = 6;
  expect((await ask('load_home_new/')).suggested_faction).toMatchObject({ id: hog });
  await ask('faction_suggestion_modal_shown');
  expect((await ask('load_home_new/')).suggested_faction).toBeUndefined();
  expect(await ask(`send_auto_join_request/${grey}/0/0/1/0`)).toMatchObject({ txn_result: 0 });
  expect(await ask(`send_auto_join_request/${hog}/0/0/1/1`)).toMatchObject({ txn_result: 1, faction_id: hog });
  expect(await ask(`load_faction/${hog}/0`)).toMatchObject({ is_in_faction: true, capacity: '3 / 30' });
});

test.each([
  ['name', { name: 'Ox' }],
  ['name', { name: 'crowfeeders' }],
  ['tag', { tag: 'LONGER' }],
  ['tag', { tag: 'hog' }],
  ['icon_id', { icon_id: '4' }],
  ['icon_id', { icon_id: '99' }],
  ['ext_message', { ext_message: 'x'.repeat(201) }],
])("a guild with a wrong %s isn't created", async (field, wrong) => {
  const { ask, player } = await startWorld();
  const { success, error_response } = await ask('create_faction/', { ...FORM, ...(wrong as object) });
  expect([success, Object.keys(error_response)]).toEqual([undefined, [field]]);
  expect(player.guild).toBeUndefined();
});

test('a leader can accept and remove members, appoint officers, hand over and leave', async () => {
  const { ask, player, server } = await startWorld();
  const id = await found(ask);
  expect(await ask('can_create_faction/')).toMatchObject({ txn: false });
  expect(await ask('create_faction/', FORM)).toMatchObject({ error_response: { mobile: expect.any(String) } });

  const [friend, stranger] = strays(server.world) as [Player, Player];
  const { data } = await ask(`load_faction_requests/${id}`);
  expect(data.requests).toMatchObject([{ r_id: friend.id }, { r_id: stranger.id }]);
  for (const { id: asks } of [friend, stranger]) await ask(`do_faction_request/${asks}/1/1/0`);
  expect(await ask(`do_faction_request/${friend.id}/1/1/0`)).toMatchObject({ txn: false });
  expect(await ask('leave_faction/')).toMatchObject({ txn: false });

  const officer = { ...EDIT, officer_1_id: `${friend.id}` };
  expect(await ask('create_faction/', { ...EDIT, leader_id: `${friend.id}` })).toHaveProperty(
    'error_response.leader_id',
  );
  expect(await ask('create_faction/', { ...officer, officer_2_id: `${friend.id}` })).toHaveProperty(
    'error_response.officer_2_id',
  );
  expect(await ask('create_faction/', { ...officer, leader_id: '' })).toMatchObject({ success: 1, f_id: id });
  expect((await ask(`load_faction_members_new/${id}`)).members).toMatchObject({
    leader: { u_id: player.id },
    officers: [{ u_id: friend.id }],
    members: [{ u_id: stranger.id }],
  });
  expect(await ask(`do_faction_member_remove/${id}/${stranger.id}`)).toMatchObject({ txn: true });
  expect(await ask('create_faction/', { ...officer, leader_id: `${friend.id}` })).toMatchObject({ success: 1 });
  expect(await ask(`do_faction_member_remove/${id}/${friend.id}`)).toMatchObject({ txn: false });
  expect(await ask('leave_faction/')).toMatchObject({ txn: true, user: { in_faction: false, faction_id: 0 } });
  expect([...(server.world.guilds.get(id)?.members ?? [])]).toEqual([friend]);
});

test('invited neighbours ask to join the guild, and real players get one letter', async () => {
  const { ask, player, other, server } = await startWorld();
  const id = await found(ask);
  const [friend, stranger] = strays(server.world) as [Player, Player];
  for (const { id: asks } of [friend, stranger]) await ask(`do_faction_request/${asks}/1/0/0`);
  player.allies.clear();
  expect(await ask('faction_recruit/')).toMatchObject({ response: { txn: false } });
  for (const ally of [other, friend]) befriend(player, ally);
  for (let i = 0; i < 2; i++) expect(await ask('faction_recruit/')).toMatchObject({ response: { txn: true } });
  expect((await ask(`load_faction_requests/${id}`)).data.requests).toMatchObject([{ r_id: friend.id }]);
  const { msgs } = await ask('get_clan_messages/', asOther);
  expect(msgs.filter(({ fu_id }: { fu_id: number }) => fu_id === player.id)).toMatchObject([
    { msg: expect.stringContaining('[OAR] Oars') },
  ]);
});

test('creating a guild cancels requests to join others', async () => {
  const { ask, player, server } = await startWorld();
  await ask(`do_send_faction_request/${guildOf(server.world, 'CROW')}/0/0/1`);
  await found(ask);
  wait(2);
  expect((await ask('load_home_new/')).faction.faction_name).toBe('Oars');
  expect(player.guild?.members).toContain(player);
});

test("ordinary members can't manage their guild", async () => {
  const { ask, player, server } = await startWorld();
  const id = await found(ask);
  const other = otherOf(ask);
  const [applicant] = strays(server.world) as [Player];
  await other(`send_auto_join_request/${id}/0/0/1/0`);
  expect(player.guild?.members.size).toBe(2);
  expect(await other(`do_faction_request/${applicant.id}/1/1/0`)).toMatchObject({ txn: false });
  expect(await other(`do_faction_member_remove/${id}/${player.id}`)).toMatchObject({ txn: false });
  expect(await other(`get_edit_faction/${id}`)).toMatchObject({ txn: false });
  expect(await other('create_faction/', { ...EDIT, ext_message: 'Mine.' })).toHaveProperty('error_response.mobile');
  expect(await other('buy_flag/', { flag_id: '4' })).toHaveProperty('error_response.icon_id');
  expect((await other(`load_faction_requests/${id}`)).data.requests).toEqual([]);
  expect((await ask(`load_faction/${id}`)).ext_msg).toBe('');
});

test('a guild pays for a flag once', async () => {
  const { ask, player } = await startWorld();
  await found(ask);
  player.favorPoints = 24;
  expect(await ask('buy_flag/', { flag_id: '5' })).toHaveProperty('error_response.icon_id');
  player.favorPoints = 60;
  expect((await ask('buy_flag/', { flag_id: '5' })).owned_flags).toHaveProperty('5');
  expect(await ask('buy_flag/', { flag_id: '5' })).toHaveProperty('error_response.icon_id');
  expect(player.favorPoints).toBe(35);
  expect(await ask('create_faction/', { ...EDIT, icon_id: '5' })).toMatchObject({ success: 1 });
});

test('privacy and open joining can change once a week, and war mode stays on for two days', async () => {
  const { ask } = await startWorld();
  await found(ask);
  const errors = async (form: object) =>
    Object.keys((await ask('create_faction/', { ...EDIT, ...form })).error_response ?? {});
  expect(await errors({ privacy: '1', auto_invite: '2', war: '1' })).toEqual([]);
  expect(await errors({ privacy: '0', auto_invite: '1', war: '0' })).toEqual(['privacy', 'auto_invite', 'war']);
  wait(48 * 60);
  expect(await errors({ privacy: '0', war: '0' })).toEqual(['privacy']);
  wait(5 * 24 * 60);
  expect(await errors({ privacy: '0', war: '0' })).toEqual([]);
});

test('only members see the board, and a private guild hides its members and feed from others', async () => {
  const { ask } = await startWorld();
  const other = otherOf(ask);
  const id = await found(ask);
  expect((await ask('load_faction_msg_board')).social).toMatchObject([
    { msg: 'Your Private Message Board is currently empty.' },
  ]);
  expect(await other('post_faction_msg_board', { msg: 'Let me in' })).toMatchObject({ txn: false });
  await other(`send_auto_join_request/${id}/0/0/1/0`);
  expect(await ask('post_faction_msg_board', { msg: '<b>Soup</b>' })).toMatchObject({ txn: true });
  expect((await other('load_home_new/')).faction).toMatchObject({ faction_id: id });
  expect((await other('get_polled_data/0/0/1/1')).notifications.faction_count).toBe(1);
  expect((await other('load_faction_msg_board')).social).toMatchObject([{ msg: '<b>Soup</b>' }]);
  expect((await other('get_polled_data/0/0/1/1')).notifications.faction_count).toBe(0);

  await other('leave_faction/');
  expect((await other(`load_feed/${id}/public`)).feed[0]).toMatchObject({ raw_msg: 'has left' });
  await ask('create_faction/', { ...EDIT, privacy: '1' });
  expect(await other(`load_feed/${id}/member`)).toEqual({ locked: true, feed: [] });
  expect((await other(`load_faction_members_new/${id}`)).members).toBeUndefined();
  expect((await ask(`load_feed/${id}/member`)).feed).toHaveLength(3);
});

test("all members' adventures count for one quest after the other, and each member is paid once", async () => {
  // At the start of the week no neighbour has been on an adventure yet.
  const { ask, player, other } = await startWorld(Date.UTC(2031, 0, 2));
  const id = await found(ask);
  await ask(`send_auto_join_request/${id}/0/0/1/0`, asOther);
  countActions(player, { adventures: 1 });
  expect((await ask('refresh_user/')).user).toMatchObject({ fq_title: 'Feed the Hall', fq_prog: 1, fq_prog_inc: 1 });
  expect((await ask('refresh_user/')).user?.fq_prog_inc).toBeUndefined();
  countActions(other, { adventures: 30 });

  const { faction_quest } = await ask(`load_faction/${id}`);
  expect(faction_quest.event_info).toMatchObject({ complete_quests: 1, total_quests: 3, event_active: true });
  expect(faction_quest.quests).toMatchObject([
    { state: 'complete', progress: 30, my_actions: 1 },
    { state: 'active', progress: 1 },
    { locked: true },
  ]);
  const isTold = async () => 'faction_quest_reward' in (await ask('load_home_new/'));
  expect((await ask('load_home_new/')).faction_quest_reward).toMatchObject({ event_info: { quests_complete: 1 } });
  expect(await isTold()).toBe(false);
  await ask('load_user/');
  expect(await isTold()).toBe(true);
  const { cash } = player;
  expect(await ask('faction_quest_collect')).toMatchObject({ result: true });
  expect(await ask('faction_quest_collect')).toMatchObject({ result: false });
  expect(player.cash).toBe(cash + 500);
  await ask('load_user/');
  expect(await isTold()).toBe(false);
});

test('a quest that neighbours have finished is announced on the next visit to the home screen', async () => {
  const { ask, player, server } = await startWorld(Date.UTC(2031, 0, 2));
  await found(ask);
  for (const stray of strays(server.world)) if (player.guild) joinGuild(stray, player.guild);
  wait(48 * 60);
  expect((await ask('load_home_new/')).faction_quest_reward).toMatchObject({ event_info: { quests_complete: 1 } });
});

test('members who have scored in a season are paid once, after its end', async () => {
  const { ask, player } = await startWorld(Date.UTC(2031, 0, 2));
  await found(ask);
  const isWaiting = async () => (await ask('get_goals_data/')).season;
  addGamerPoints(player, { boss: 5000 });
  expect(await isWaiting()).toBe(false);
  wait(7 * 24 * 60);
  expect(await isWaiting()).toBe(true);
  const { gp, xp } = await ask('collect_faction_season_rewards/');
  expect([gp.rank, gp.season_percent, xp > 0]).toEqual([7, 4, true]);
  expect(await ask('collect_faction_season_rewards/')).toMatchObject({ txn: false });
  expect(await isWaiting()).toBe(false);
});
