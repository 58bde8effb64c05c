import $ from 'jquery';
import { beforeEach, expect, test } from 'vitest';
import { startGame } from '../../testing/game';
import { tap, text, texts } from '../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../testing/server';
import { OrrinMobile, player, Router } from '../application';
import { leaderboards } from '../application/navigation/screens';
import type { Board, BoardRow, BoardsAnswer } from './answers';

let server: GameServer;
beforeEach(async () => {
  server = await startGame();
  Router.redirect({ menu: {} });
});

const people = (names: string, more?: Partial<BoardRow>): Board =>
  Object.fromEntries(
    names.split(' ').map((name, place) => [place, { uid: place + 5, name, lvl: 90 - place, ...more }]),
  );
const page = (board: string, sort: string, number: number, count: number, first = 'Ada'): Board => ({
  ...people([first, ...Array(count - 1).fill('Bo')].join(' ')),
  count,
  page: number,
  board,
  sort,
});

const BOARDS: BoardsAnswer = {
  friends: { ...people('Ada Bo Cy Di Eve'), sort: 'level', self_rank: { data: { uid: 1001, name: 'Me', lvl: 1 } } },
  world: { ...people('Ulf Odd Una Kol Ann'), sort: 'level' },
  world_battle: { ...people('Fritz Odd Una Kol', { b_kills: '1200' }), sort: 'battle_kills' },
  faction_current: { 0: { uid: 77, name: 'Crows', div: 'Raiders', pts: 1234567 } },
};

const reply = (answers: Replies) => Object.assign(server.answers, answers);
async function open(boards: unknown = BOARDS): Promise<void> {
  reply({ 'get_leaderboard/': boards as BoardsAnswer });
  leaderboards().render();
  await server.idle();
  server.requests.length = 0;
}
const names = () => texts('#leaderboard_content h3');
const places = () => texts('#leaderboard_rows .who > b');
const isOpen = () => $('#leaderboard_view_container').length > 0;

test('the leaderboards open with friends, and each has its own categories and columns', async () => {
  await open();
  expect(texts('.tabs > a')).toEqual(['FRIENDS', 'WORLD', 'Guilds']);
  expect([names(), places()]).toEqual([
    ['Ada', 'Bo', 'Cy', 'Di', 'Eve', 'Me'],
    ['4', '5'],
  ]);
  await tap('#toggle_world');
  await tap('#filter_header');
  await tap('[data-key="battle"]');
  expect(texts('#leaderboard_heads a')).toEqual(['Battle Kills ▼', 'Battle Wins', 'Hardest Slap']);
  expect(texts('#leaderboard_rows .ranked > b')).toEqual(['1,200', '0', '0']);
  await tap('#toggle_faction');
  expect([names(), texts('.sort_button'), text('#filter_header_state')]).toEqual([
    ['Crows'],
    [],
    'Current Season (In Progress)',
  ]);
  expect([text('.pedestal p'), $('#load-more-btn').length]).toEqual(['Raiders Points 1.23m', 0]);
  expect(requestedPaths()).toEqual([]);
});

test('pages that were seen before are read from the device, but not for another player', async () => {
  await open();
  await tap('#toggle_world');
  const [first, second, last] = [
    page('world', 'level', 1, 30),
    page('world', 'level', 2, 30),
    page('world', 'level', 3, 7),
  ];
  reply({
    'get_filter_leaderboard/world/level': first,
    'get_filter_leaderboard/world/level/1': first,
    'get_filter_leaderboard/world/level/2': second,
    'get_filter_leaderboard/world/level/3': last,
  });
  await tap('[data-sort="level"]');
  await tap('#load-more-btn');
  await tap('#load-more-btn');
  expect([places().slice(0, 2), $('#load-more-btn').length]).toEqual([['61', '62'], 0]);
  await tap('#load-less-btn');
  await tap('#load-less-btn');
  expect([places()[0], $('#load-less-btn').is('.hide')]).toEqual(['4', true]);
  const sorted = 'get_filter_leaderboard/world/level';
  expect(requestedPaths()).toEqual([sorted, `${sorted}/2`, `${sorted}/3`]);

  player().set({ user_id: 1002 });
  await tap('#load-more-btn');
  await tap('#load-less-btn');
  expect(requestedPaths().slice(3)).toEqual([`${sorted}/2`, `${sorted}/1`]);
});

test('pages of friends are as long as the first one, and an empty page is ignored', async () => {
  await open({ friends: { ...page('friends', 'level', 1, 25), count: undefined } });
  reply({
    'get_filter_leaderboard/friends/level/2': page('friends', 'level', 2, 25),
    'get_filter_leaderboard/friends/level/3': { count: 0, page: 3, board: 'friends', sort: 'level' },
  });
  await tap('#load-more-btn');
  await tap('#load-more-btn');
  expect([places().slice(0, 2), $('#load-more-btn').length]).toEqual([['26', '27'], 0]);
});

test("the player's own row appears once, with its rank if that is known", async () => {
  const me = { uid: 1001, name: 'Me', lvl: 1 };
  const self_rank = { data: me };
  await open({
    friends: { ...people('Ada Bo Cy Di'), 4: { ...me, self: '1' }, self_rank },
    world: { ...BOARDS.friends },
  });
  const own = () => texts('.ranked.own .who > b');
  expect([own(), $('#load-more-btn').length]).toEqual([['5'], 0]);
  await tap('#toggle_world');
  expect(own()).toEqual(['']);
  await open({ friends: { ...people('Ada Bo Cy Di'), sort: '', self_rank: { data: [] } } });
  expect([own(), text('.sort_button.chosen')]).toEqual([[], 'Level ▼']);
});

test('a sort order whose answer fails or comes too late changes nothing', async () => {
  await open();
  const late = held(page('friends', 'gamer_points', 1, 5, 'Late'));
  reply({
    'get_filter_leaderboard/friends/bank_balance': fails(500),
    'get_filter_leaderboard/friends/gamer_points': late,
  });
  await tap('[data-sort="bank_balance"]');
  expect([text('.sort_button.chosen'), names()[0]]).toEqual(['Level ▼', 'Ada']);
  $('[data-sort="gamer_points"]')[0]?.click();
  $('#toggle_world')[0]?.click();
  late.release();
  await server.idle();
  expect(names()[0]).toBe('Ulf');
});

test("tapping a name opens the profile, and the way back from a guild leads to the guilds' board", async () => {
  await open();
  reply({ 'view_profile/5': fails(500) });
  await tap('[data-uid="5"]');
  expect(isOpen()).toBe(true);
  reply({ 'view_profile/5': { profile: { u_id: 5, name: 'Ada' } } });
  await tap('[data-uid="5"]');
  expect([isOpen(), text('#profile_modal_content')]).toEqual([false, expect.stringContaining('Ada')]);
  OrrinMobile.revertContext();
  expect(OrrinMobile.getCurrentContext()).toBe('menu_view');

  await open();
  await tap('#toggle_faction');
  reply({ 'load_faction/77': { f_id: 77, name: 'Crows', tag: 'CROW' } });
  await tap('[data-uid="77"]');
  expect([isOpen(), OrrinMobile.getCurrentContext()]).toEqual([false, 'faction_view']);
  OrrinMobile.revertContext();
  await server.idle();
  expect([isOpen(), OrrinMobile.getCurrentContext(), $('#toggle_faction.chosen').length]).toEqual([
    true,
    'leaderboard_view',
    1,
  ]);
});

test.each([{}, [], { friends: null, world: [], faction_current: '' }])(
  'the boards are empty if the server sends %o',
  async (boards) => {
    await open(boards);
    for (const board of ['friends', 'world', 'faction']) {
      await tap(`#toggle_${board}`);
      expect(texts('#leaderboard_rows')).toEqual(['Nobody is on this board yet.']);
    }
    await tap('#leaderboard_header_back');
    expect([isOpen(), OrrinMobile.getCurrentContext()]).toEqual([false, 'menu_view']);
  },
);
