import $ from 'jquery';
import { beforeEach, expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { minigames } from '../../application/navigation/screens';
import type { Minigame } from '../answers';
import type { DoorOpened, DoorsAnswer } from './answers';
import { dateOf, prepareDoors } from './doors';
import { payoutOf } from './payout';

const GAME: Minigame = {
  id: 71,
  u_id: 1001,
  game_type: 'calendar',
  game_name: 'Nine Doors',
  num_shots: 3,
  shot_label: 'Key',
  offer: 20,
  game_timer: { time: 90_000, ts: '1d 1h' },
  shot_timer: null,
  active: true,
  background_img: 'ship.png',
};
const MOVE = 'do_minigame_shoot_target/71/1001/2/1';
const DOORS = 'get_calendar_doors/71';
const doors = (...open: number[]): DoorsAnswer => ({
  doors: [1, 2, 3].map((door) => ({ door, row: 1, open: open.includes(door) })),
  targets_left: 3 - open.length,
  total_targets: 3,
});
const opened = (more: DoorOpened['response'] = {}): DoorOpened => ({
  minigame: { num_shots: 2, shot_timer: { time: 600 } },
  response: { txn: 1, message: 'A goat.', payout: { cash: 20, xp: 1 }, clear_payout: [], ...more },
});

let server: GameServer;
const answer = (answers: Replies) => Object.assign(server.answers, answers);

beforeEach(async () => {
  server = await startGame({
    answers: {
      'load_minigame_list/all': { minigames: [GAME] },
      'load_minigame/71': { minigame: GAME },
      [DOORS]: doors(1),
      [MOVE]: opened(),
      'do_minigame_payoutlist/71': {},
    },
  });
  minigames().render();
  await server.idle();
  await tap('.minigame-play');
  server.requests.length = 0;
});

const closed = () => texts('.minigame-day_shooter-target');
const isOpen = () => $('#minigame_overlay').length === 1;
const stock = () => text('.bb_minigame_header_token');

test('a key opens a door without redrawing the others, and the prize is shown', async () => {
  const [other] = $('#target_area_3');
  expect([closed(), stock()]).toEqual([['2', '3'], '3 Keys + in']);
  answer({ [DOORS]: doors(1, 2) });
  await tap('#target_area_2');
  expect(closed()).toEqual(['3']);
  expect($('#target_area_3')[0]).toBe(other);
  expect(text('#minigame_response_container')).toBe('You won a payout! A goat. +20+1 XP');
  expect(stock()).toMatch(/^2 Keys \+ in (10:00|9:5\d)$/);
  expect(text('.minigame-doors-left')).toMatch(/^1\/3/);
  await tap('#minigame_response_results');
  expect($('#minigame_response_container')).toHaveLength(0);
});

test("the last door reveals the picture, and late answers don't cover it again", async () => {
  const late = held(doors(1, 2));
  answer({ [DOORS]: late, 'do_minigame_shoot_target/71/1001/3/1': opened(BONUS) });
  const second = tap('#target_area_2');
  await expect.poll(closed).toEqual(['3']);
  $('#target_area_3').trigger('click');
  await expect.poll(() => text('#minigame_response_results')).toContain('You have completed the challenge!');
  late.release();
  await second;
  expect(text('#minigame_response_results')).toContain('Amber +25+4 XP');
  expect(text('#minigame_footer_container')).toBe('View Image Play Again (1/2)');
  expect($('.cleared')).toHaveLength(1);

  answer({ [DOORS]: doors() });
  await tap('#bb_minigame_play_again');
  expect([closed(), $('.cleared').length, $('#minigame_help').length]).toEqual([['1', '2', '3'], 0, 1]);
});
const BONUS = {
  clear_payout: { cash: '5', xp: 3, items: [{ simple_name: 'Amber', src: 'amber.png' }] },
  completed: 1,
  max_plays: 2,
};

test("after a lost answer the doors are reloaded, and a finished game doesn't start over", async () => {
  answer({ [MOVE]: fails(500), [DOORS]: doors(1, 2), 'load_minigame/71': { minigame: { ...GAME, num_shots: 2 } } });
  await tap('#target_area_2');
  await server.idle();
  expect([closed(), stock()]).toEqual([['3'], '2 Keys + in']);
  server.requests.length = 0;
  answer({ 'do_minigame_shoot_target/71/1001/3/1': fails(500), [DOORS]: doors(1, 2, 3) });
  await tap('#target_area_3');
  await server.idle();
  expect($('.cleared')).toHaveLength(1);
  expect(requestedPaths()).not.toContain('load_minigame/71');
});

test.each([
  ['for lack of a key', 'Purchase more keys.', /Out of Keys/],
  ['for another reason', 'The lock is frozen.', /The lock is frozen\./],
  ['without a reason', ' ', /^$/],
])('a door can stay closed %s', async (_why, message, card) => {
  answer({ [MOVE]: { response: { txn: 0, message } } });
  await tap('#target_area_2');
  expect(closed()).toEqual(['2', '3']);
  expect(text('#inline_card_container')).toMatch(card);
});

test('"Out of Keys!" closes when new keys arrive', async () => {
  const slow = held({ response: { txn: 1, message: 'A key.' }, minigame: { num_shots: 1 } });
  answer({
    [MOVE]: { response: { txn: 0, message: 'Purchase more keys.' }, minigame: { num_shots: 0 } },
    'load_minigame/71': { minigame: { num_shots: 0 } },
    'do_minigame_store/71': { items: [{ payout: '1 Key', cost: 3 }] },
    'do_minigame_buyshots/71/1': slow,
  } as Replies);
  await tap('#target_area_2');
  await server.idle();
  await tap('#bb_buy_keys_inline_card');
  const bought = tap('#minigame_buy_shots_action');
  await expect.poll(() => requestedPaths()).toContain('do_minigame_buyshots/71/1');
  OrrinMobile.catchBackButton();
  expect(text('#inline_card_container')).toContain('Out of Keys');
  slow.release();
  await bought;
  expect([text('#inline_card_container'), text('.toast'), stock()]).toEqual(['', 'A key.', '1 Key + in']);
});

test('a calendar that ends while it is open leads to the list and shows a message', async () => {
  const over = { msg: 'It is over.' };
  answer({
    [MOVE]: { response: { txn: 0, message: 'It is over.' } },
    [DOORS]: over,
    'load_minigame/71': over,
  } as Replies);
  await tap('#target_area_2');
  await server.idle();
  expect([isOpen(), OrrinMobile.getCurrentContext()]).toEqual([false, 'mini_game_view']);
  expect(text('#game_container')).toContain('It is over.');
});

test('doors with the same number are told apart by their row', async () => {
  const rows = (...open: boolean[]) => ({
    doors: open.map((isDoorOpen, i) => ({ door: 1, row: i + 1, open: isDoorOpen })),
  });
  await tap('#minigame_header_back');
  answer({ [DOORS]: rows(true, false, false), 'do_minigame_shoot_target/71/1001/1/3': opened() });
  await tap('.minigame-play');
  expect(closed()).toEqual(['2', '3']);
  answer({ [DOORS]: rows(true, false, true) });
  await tap('.door[data-row="3"]');
  expect([closed(), $('.found').attr('data-row')]).toEqual([['2'], '3']);
});

test.each<[string, object, string[]]>([
  ['without a response', { minigame: { num_shots: 2 } }, ['2', '3']],
  ['with an empty response', { response: null }, ['2', '3']],
  ['with texts for numbers', { response: { txn: '1', message: null, payout: null, clear_payout: null } }, ['3']],
])('a move that is answered %s opens only the doors that the server has opened', async (_how, reply, left) => {
  answer({ [MOVE]: reply, [DOORS]: {} } as Replies);
  await tap('#target_area_2');
  expect([closed(), text('.minigame-doors-left')]).toEqual([left, '2/3 remaining to open']);
});

test("a missing count of doors doesn't end the game", async () => {
  answer({ [DOORS]: { doors: doors(1, 2).doors } });
  await tap('#target_area_2');
  expect([$('.cleared').length, text('.minigame-doors-left')]).toEqual([0, '1/3 remaining to open']);
});

test.each([
  ["the server's text after the countdown has ended", { game_timer: { time: 0, ts: 'Over' } }, 'Over'],
  ['a time without a countdown', { game_timer: null, time_left: '2 days' }, '2 days'],
])('the header shows %s', async (_what, news, words) => {
  await tap('#minigame_header_back');
  answer({ 'load_minigame/71': { minigame: news } } as Replies);
  await tap('.minigame-play');
  expect(text('#\\37 1_1001_clock')).toBe(words);
});

test.each([
  ['over', 'load_minigame/71', { txn: false, msg: 'It is over.' }, 'It is over.'],
  ['missing its doors', DOORS, {}, "You can't do that right now."],
])('a game that is %s leads to the list and shows a message', async (_how, path, refusal, words) => {
  await tap('#minigame_header_back');
  answer({ [path]: refusal } as Replies);
  await tap('.minigame-play');
  await server.idle();
  expect([isOpen(), OrrinMobile.getCurrentContext()]).toEqual([false, 'mini_game_view']);
  expect(text('#game_container')).toContain(words);
});

test('players who leave before a door opens see the prize as a toast', async () => {
  const slow = held(opened({ message: 'Behind it: <b>a goat</b>.' }));
  answer({ [MOVE]: slow });
  const move = tap('#target_area_2');
  $('#minigame_header_back').trigger('click');
  await expect.poll(isOpen).toBe(false);
  slow.release();
  await move;
  expect(text('#mobile_wrapper .toast')).toBe('Behind it: a goat.');
});

test('two quick taps open only one door', async () => {
  const slow = held(opened());
  answer({ [MOVE]: slow });
  const first = tap('#target_area_2');
  $('#target_area_2').trigger('click');
  $('#target_area_3').trigger('click');
  slow.release();
  await first;
  expect(requestedPaths().filter((path) => path.startsWith('do_minigame_shoot'))).toEqual([MOVE]);
});

test('the back button closes the log, then the game, then the list', async () => {
  answer({ 'do_minigame_feed/71': { feed_items: [{ text: 'Day 3: opened&nbsp;at 12:30' }] } });
  await tap('#bb_minigame_feed');
  expect(text('#minigame_feed_content')).toBe('Day 3: opened at 12:30');
  await tap('#minigame_header_back');
  expect([isOpen(), $('#minigame_feed_container').length, requestedPaths()]).toEqual([
    true,
    0,
    ['do_minigame_feed/71'],
  ]);
  await tap('#minigame_header_back');
  expect([isOpen(), OrrinMobile.getCurrentContext(), $('#minigame_items li').length]).toEqual([
    false,
    'mini_game_view',
    1,
  ]);
  OrrinMobile.catchBackButton();
  await server.idle();
  expect(OrrinMobile.getCurrentContext()).toBe('home_view');
});

test('closed doors are numbered by their position, and neighbours look different', () => {
  const looks = { door_imgs: ['a', 'b'], even_color: 'ffe2a6', odd_color: 'red;top:0' };
  const prepared = prepareDoors({ ...doors(2), ...looks });
  expect(prepared.map(({ num, color }) => [num, color])).toEqual([
    [1, 'ffe2a6'],
    [undefined, undefined],
    [3, 'ffe2a6'],
  ]);
  const all = { 1: { door: 1 }, 2: { door: 2 }, 3: { door: 3 }, 4: { door: 4 } };
  const pictures = prepareDoors({ doors: all, ...looks }).map(({ door_img }) => door_img);
  expect(['abab', 'baba']).toContain(pictures.join(''));
  expect(prepareDoors({ doors: all, ...looks })[1]).toMatchObject({ num: 2, color: undefined });
  expect(prepareDoors({ doors: all, door_imgs: ['a'] }).map(({ door_img }) => door_img)).toEqual(['a', 'a', 'a', 'a']);
});

test('dates and amounts can be numbers or texts', () => {
  expect(dateOf(new Date(2026, 11, 1, 12, 5).getTime() / 1000)).toBe('Dec 1, 12:05pm');
  expect(dateOf(`${new Date(2026, 11, 1, 0, 30).getTime() / 1000}`)).toBe('Dec 1, 12:30am');
  expect(dateOf(undefined)).toBeUndefined();
  const gains = (payout: object | null) => payoutOf({ payout }).gains.map(({ text: words }) => words);
  expect([gains({ cash: '1200', xp: 3 }), gains({ cash: false, xp: 3 }), gains(null)]).toEqual([
    ['+1,200', '+3 XP'],
    ['+3 XP'],
    ['+0 XP'],
  ]);
});
