import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile, player } from '../../application';
import { faction, factionList, home, inlineCard } from '../../application/navigation/screens';
import type { GuildRow, HomeGuild } from '../answers';
import type { GuildListAnswer } from './answers';
import { destinationOf } from './faction-router';

const FIRST = 'load_sorted_faction_list/1/member_count/0';
const FROM_CARD = 'load_sorted_faction_list/1/member_count/1';
const rowOf = (f_id: number, more: object = {}): GuildRow => ({
  id: f_id,
  f_id,
  tag: `G${f_id}`,
  name: `Guild ${f_id}`,
  ...more,
});
const pageOf = (...factions: GuildRow[]): GuildListAnswer => ({
  faction_list: { page: '1', page_count: '2', next_pg: '2', prev_pg: '0', factions },
});

let server: GameServer;
beforeEach(async () => {
  server = await startGame({ answers: { [FIRST]: pageOf(rowOf(7)), [FROM_CARD]: pageOf(rowOf(7)) } as Replies });
  server.requests.length = 0;
});
const answer = (answers: Record<string, unknown>) => Object.assign(server.answers, answers as Replies);
const open = () => factionList().showFactionList();
const listed = () => texts('#faction_join_list h3');

test.each<[string, HomeGuild, string]>([
  ['no data', {}, 'list'],
  ['no request', { in_faction: false, requests: [] }, 'list'],
  ['a request', { in_faction: false, requests: [rowOf(7)] }, 'requests'],
  ['a yes written as text', { in_faction: 'true' as never, faction_id: 7 }, 'list'],
  ['a guild', { in_faction: true }, 'guild'],
  ['running quests, whatever their value', { in_faction: true, faction_quest_active: false, war: {} }, 'quests'],
  ['a war to join', { in_faction: true, war: { can_join: true } }, 'war'],
  ["the guild's own war", { in_faction: true, war: { is_enrolled: true } }, 'war'],
  [
    'a war without the guild',
    { in_faction: true, war: { is_enrolled: '0' as never, can_join: '0' as never } },
    'guild',
  ],
])("with %s the home screen's guild button opens the right page: %o", (_what, homeGuild, destination) => {
  expect(destinationOf(homeGuild)).toBe(destination);
});

test("the home screen's button names the guild, as plain text", async () => {
  const label = async (faction: HomeGuild) => {
    await home().render({ faction });
    return text('#guild_button_text');
  };
  expect(await label({ in_faction: false })).toBe('Join a Guild');
  expect(await label({ in_faction: true, faction_id: 7 })).toBe('GUILD');
  const war = { in_faction: true, faction_tag: 'OAR', faction_name: '<i>Oars</i>', war: {} };
  expect(await label(war)).toBe('[OAR] <i>Oars</i>');
});

test.each([
  ['quests', { faction_quest_active: true }, 'Quests'],
  ['war', { war: { can_join: true } }, 'War Status'],
  ['guild', {}, 'Info & Stats'],
])(
  "the home screen opens the %s of the player's guild, and stays if that can't be loaded",
  async (_where, homeGuild, tab) => {
    const guild = { f_id: 7, name: 'Oars', tag: 'OAR', is_in_faction: true, faction_quest: { quests: [{ id: 1 }] } };
    answer({ 'load_faction/7': fails(500) });
    await home().render({ faction: { in_faction: true, faction_id: 7, ...homeGuild } });
    await tap('#bb_home_guild');
    expect([OrrinMobile.getCurrentContext(), $('#bb_home_guild').length, text('.toast')]).toEqual(['home_view', 1, '']);
    answer({ 'load_faction/7': guild });
    await tap('#bb_home_guild');
    expect(text('.tabs .chosen')).toBe(tab);
  },
);

test("players without a guild can create one, and the list of others leaves out the player's own", async () => {
  await open();
  expect([$('#create_faction').length, listed()]).toEqual([1, ['[G7] Guild 7']]);
  // The player's guild is on another page of the list.
  player().set({ in_faction: true });
  await open();
  expect($('#create_faction')).toHaveLength(0);
  answer({ [FIRST]: pageOf(rowOf(7, { in_faction: '0' }), rowOf(9, { in_faction: 1, ext_msg: 'Row!' })) });
  await open();
  expect([text('.hero h2'), listed()]).toEqual(['Guild 9', ['[G7] Guild 7']]);
  // The leader has removed the player. The server only says so on the home screen.
  await home().render({ faction: { in_faction: '0' as never } });
  answer({ [FIRST]: pageOf(rowOf(7)) });
  await open();
  expect($('#create_faction')).toHaveLength(1);
});

test('the list can be sorted and has pages', async () => {
  await open();
  expect($('.faction-page-prev')).toHaveLength(0);
  answer({ 'load_sorted_faction_list/1/last_active': pageOf(rowOf(8)) });
  await tap('#filter_header');
  await tap('[data-key="last_active"]');
  expect([listed(), text('#filter_header_state')]).toEqual([['[G8] Guild 8'], 'Other Guilds']);

  const last = { page: 2, page_count: 2, prev_pg: 1, factions: { 4: rowOf(9) } };
  answer({ 'load_sorted_faction_list/2/last_active': { faction_list: last } });
  await tap('.faction-page-next');
  expect([listed(), text('#faction_join_list_paginator'), $('.faction-page-next').length]).toEqual([
    ['[G9] Guild 9'],
    'Page 2 of 2',
    0,
  ]);
  expect(requestedPaths()).toEqual([
    FIRST,
    'load_sorted_faction_list/1/last_active',
    'load_sorted_faction_list/2/last_active',
  ]);
});

test.each([
  [
    "holds only the player's guild",
    { faction_list: { page: 2, page_count: 2, factions: [rowOf(9, { in_faction: 1 })] } },
    'Page 2 of 2',
  ],
  ['has no list', {}, ''],
])('a page that %s says that there are no other guilds', async (_what, page, pages) => {
  answer({ 'load_sorted_faction_list/2/member_count': page });
  await open();
  await tap('.faction-page-next');
  expect([text('#faction_join_list'), text('#faction_join_list_paginator')]).toEqual([
    'There are no other guilds here.',
    pages,
  ]);
});

test.each([
  ['pending', {}, 'Request Cancelled'],
  ['answered already', { txn: false, msg: 'They have taken you in.' }, 'They have taken you in.'],
])('cancelling a request that was %s reloads the list and shows the result', async (_how, verdict, words) => {
  answer({ [FIRST]: { ...pageOf(rowOf(7)), requests: [rowOf(8)] }, 'cancel_faction_request/8': verdict });
  await open();
  expect(texts('#faction_request_list h3')).toEqual(['[G8] Guild 8']);
  await tap('.bb_cancel_faction_request');
  expect([text('.toast'), requestedPaths()]).toEqual([words, [FIRST, 'cancel_faction_request/8', FIRST]]);
});

test("a lost answer isn't reported as a cancelled request", async () => {
  answer({ [FIRST]: { ...pageOf(rowOf(7)), requests: [rowOf(8)] }, 'cancel_faction_request/8': fails(500) });
  await open();
  await tap('.bb_cancel_faction_request');
  await open();
  expect(text('#mobile_wrapper')).not.toContain('Request Cancelled');
});

test('players who open a guild while a request is being cancelled stay there and see a toast', async () => {
  const slow = held({});
  answer({ [FIRST]: { ...pageOf(rowOf(7)), requests: [rowOf(8)] }, 'cancel_faction_request/8': slow });
  answer({ 'load_faction/7/0': { f_id: 7, name: 'Oars' } });
  await open();
  $('.bb_cancel_faction_request').trigger('click');
  $('#faction_join_list .button').trigger('click');
  slow.release();
  await server.idle();
  expect([OrrinMobile.getCurrentContext(), text('.toast')]).toEqual(['faction_view', 'Request Cancelled']);
});

test('the card of pending requests cancels them, and opens each guild and the list', async () => {
  const cancelled = { 'cancel_faction_request/7': {}, 'load_faction/8/0': {} };
  answer(cancelled);
  const show = async () => {
    await home().render({ faction: { in_faction: false, requests: [rowOf(7), rowOf(8)] } });
    server.requests.length = 0;
    return tap('#bb_home_guild');
  };
  await show();
  expect(text('#generic_modal_content p')).toContain('2 pending request(s)');
  await tap('#generic_modal_content .bb_cancel_faction_request');
  expect([requestedPaths(), $('#generic_modal_container').length]).toEqual([['cancel_faction_request/7', FIRST], 0]);
  await show();
  await tap('#generic_modal_content #fid_8');
  expect(requestedPaths()[0]).toBe('load_faction/8/0');
  await show();
  await tap('.bb_view_faction_list');
  expect(requestedPaths()).toEqual([FROM_CARD]);
});

test('closing the card of a suggested guild counts as a refusal only if no button was tapped', async () => {
  const refuse = vi.spyOn(OrrinMobile, 'logTessellyticsEvent').mockReturnValue(undefined as never);
  const join = vi.spyOn(faction(), 'acceptAutoJoin').mockReturnValue(undefined as never);
  answer({ faction_suggestion_modal_shown: {} });
  const suggest = () => {
    const { faction_router } = home();
    inlineCard().render('faction_recommendation', { faction_router, suggested_faction: rowOf(7) as never }, true);
  };
  suggest();
  await tap('.bb_join_suggested_faction');
  expect(join.mock.calls[0]?.[1]).toBe(true);
  suggest();
  await tap('.bb_view_suggested_faction_list');
  expect([requestedPaths(), refuse.mock.calls.length]).toEqual([
    ['faction_suggestion_modal_shown', 'faction_suggestion_modal_shown', FROM_CARD],
    0,
  ]);
  suggest();
  await tap('.alert-close');
  expect(refuse.mock.calls).toEqual([['factionSuggestModalCloseAction']]);
  vi.restoreAllMocks();
});
