import { beforeEach, expect, test } from 'vitest';
import { startGame } from '../../testing/game';
import { text } from '../../testing/player';
import { fails, type GameServer, type Replies, requestedPaths } from '../../testing/server';
import { OrrinMobile } from '../application';
import { faction } from '../application/navigation/screens';

const LIST = { 'load_sorted_faction_list/1/member_count/0': { faction_list: { factions: [] } } };
const guild = (f_id: number) => ({ f_id, name: `Guild ${f_id}`, tag: 'G' });

let server: GameServer;
beforeEach(async () => {
  server = await startGame({ answers: { ...LIST, 'load_faction/7': guild(7), 'load_faction/8': guild(8) } as Replies });
  server.requests.length = 0;
});

const open = async (id: number | string, ...more: [boolean?, boolean?, boolean?, object?]) => {
  faction().renderFactionExternal(id, ...more);
  await server.idle();
};

test.each([
  ['is unknown', {}, 'Invalid Faction'],
  ['refuses the visitor', { txn: false, msg: 'They saw you first.' }, 'They saw you first.'],
  ["can't be loaded", fails(500), 'Invalid Faction'],
  ["can't be read", 'half an ans', 'Invalid Faction'],
])('a guild that %s leads to the list, and the back button skips it', async (_how, answer, why) => {
  await open(7);
  Object.assign(server.answers, { 'load_faction/8': answer });
  await open(8);
  expect([OrrinMobile.getCurrentContext(), text('.toast')]).toEqual(['faction_list_view', why]);
  expect(OrrinMobile.framework.getString('last_viewed_faction_id')).toBe(false);
  OrrinMobile.revertContext();
  await server.idle();
  expect(OrrinMobile.getCurrentContext()).toBe('home_view');
});

test('an answer that ends the session opens no guild', async () => {
  Object.assign(server.answers, { 'load_faction/7': { invalid: true } });
  await open(7);
  expect(OrrinMobile.getCurrentContext()).toBe('initial_login_view');
});

test('when two guilds are tapped, the second one opens', async () => {
  faction().renderFactionExternal(7);
  await open(8);
  expect(OrrinMobile.framework.getString('last_viewed_faction_id')).toBe('8');
});

test('a guild without a name and a flag can be visited', async () => {
  Object.assign(server.answers, { 'load_faction/7': { ...guild(7), name: null, flag: null } });
  await open(7);
  expect(OrrinMobile.getCurrentContext()).toBe('faction_view');
});

test.each(['', 0, '0'])('the empty guild id %o opens the list', async (id) => {
  await open(id);
  expect(requestedPaths()).toEqual(['load_sorted_faction_list/1/member_count/0']);
});
