import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { fails, type GameServer, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile, player } from '../../application';
import { faction } from '../../application/navigation/screens';
import type { JoinRequest } from './answers';

const REQUESTS = 'load_faction_requests/7';
const LIST = 'load_sorted_faction_list/1/member_count/0';
const GUILD = { f_id: 7, name: 'Oars', tag: 'OAR', is_in_faction: true };

const asks = (r_id: number): JoinRequest => ({
  r_id,
  member_id: r_id + 100,
  link_title: `Player ${r_id}`,
  request_type: 1,
  connection_type: 0,
});

let server: GameServer;
beforeEach(async () => {
  const answers = {
    [REQUESTS]: { data: { requests: [asks(1), asks(2)] }, is_admin: false },
    [LIST]: { faction_list: { page: 1 } },
  };
  server = await startGame({ answers: answers as Replies });
});
const answer = (answers: Record<string, unknown>) => Object.assign(server.answers, answers as Replies);
async function open(): Promise<void> {
  faction().render(GUILD);
  await tap('.bb_faction_settings');
  server.requests.length = 0;
}
const card = () => text('#inline_card_container');

test("only players who can edit the guild see the link to the form, and an empty list can't be opened", async () => {
  await open();
  expect([$('#bb_faction_edit_link').length, texts('.list h3')]).toEqual([1, ['Player 1', 'Player 2']]);
  answer({ [REQUESTS]: { data: {} } });
  await open();
  expect([$('#bb_faction_edit_link').length, text('#bb_faction_request_link')]).toEqual([0, 'Requests (0)']);
});

test.each([
  ['with a message', { faction_response: { msg: 'Welcome!' } }, 'Welcome!'],
  ['without a message', { txn: '1' }, ''],
  ["with only the player's record", { user: {} }, ''],
])('a request that is answered %s stays in the list with disabled buttons', async (_how, reply, words) => {
  answer({ 'do_faction_request/1/1/1/0': reply });
  await open();
  await tap('.bb_faction_request_accept');
  expect([card(), $('.list .disabled').length, $('.list .button').length]).toEqual([words, 2, 4]);
});

test('a request that somebody else has answered disappears from the list', async () => {
  answer({ 'do_faction_request/1/1/0/0': { txn: false, faction_response: { msg: 'They are gone.' } } });
  await open();
  answer({ [REQUESTS]: { data: { requests: [asks(2)] } } });
  await tap('.bb_faction_request_deny');
  expect([card(), texts('.list h3')]).toEqual(['They are gone.', ['Player 2']]);
});

test.each([
  ['with a message', { response: 'They keep your spoon.' }, 'They keep your spoon.'],
  ['without a message', { txn: 1 }, 'You have left your Guild.'],
  ["with only the player's record", { user: { in_faction: false } }, 'You have left your Guild.'],
])(
  'leaving the guild is confirmed %s and opens the list, and the back button skips the guild',
  async (_how, verdict, words) => {
    const renew = vi.spyOn(OrrinMobile, 'refreshHandshake').mockResolvedValue();
    answer({ 'leave_faction/': verdict });
    player().set({ in_faction: true });
    await open();
    await tap('#bb_faction_leave_link');
    await tap('.bb_faction_leave');
    expect([card(), $('#faction_list_content').length, $('.panel').length]).toEqual([words, 1, 0]);
    expect([renew.mock.calls.length, player().get('in_faction')]).toEqual([1, false]);
    await tap('.alert-close');
    OrrinMobile.revertContext();
    await server.idle();
    expect(OrrinMobile.getCurrentContext()).toBe('home_view');
    vi.restoreAllMocks();
  },
);

test.each([
  ['refused', { txn: false, response: 'Somebody else has to lead first.' }, true, 'Settings'],
  ['lost before the server acted', fails(500), true, 'Settings'],
  ['lost after the server acted', fails(500), false, 'Oars'],
])(
  'a request to leave that is %s shows whether the player is still a member',
  async (_how, verdict, is_in_faction, title) => {
    answer({ 'leave_faction/': verdict, 'refresh_user/': {}, 'load_faction/7': { ...GUILD, is_in_faction } });
    player().set({ in_faction: true, faction_id: 7 });
    await open();
    await tap('#bb_faction_leave_link');
    await tap('.bb_faction_leave');
    expect([text('#app_title'), requestedPaths().includes(LIST)]).toEqual([title, false]);
    expect(player().get('in_faction')).toBe(is_in_faction);
    OrrinMobile.revertContext(OrrinMobile.getCurrentContext() || undefined);
    await server.idle();
    expect(OrrinMobile.getCurrentContext()).toBe(is_in_faction ? 'faction_view' : 'home_view');
  },
);

test.each([
  ['are still members can leave the guild', true, 'Settings'],
  ['were removed see the public profile', false, 'Oars'],
])('after an empty answer, players who %s', async (_why, is_in_faction, title) => {
  answer({ [REQUESTS]: {}, 'load_faction/7': { ...GUILD, is_in_faction } });
  await open();
  expect([text('#app_title'), $('#bb_faction_leave_link').length]).toEqual([title, Number(is_in_faction)]);
});
