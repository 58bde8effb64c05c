import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths, timesOut } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { minigames } from '../../application/navigation/screens';
import type { ShooterGame, ShotAnswer } from './answers';
import { clipOf } from './board';
import { outcomeOf } from './outcome';

const GAME: ShooterGame = {
  id: 73,
  u_id: 1001,
  game_type: 'shooter',
  game_name: 'Thirsty Crows',
  num_shots: 2,
  shot_label: 'Arrow',
  game_timer: { time: 90_000, ts: '1d 1h' },
  shot_timer: { time: 600, ts: '10m' },
  active: '1',
  can_start: 0,
  store_open: 1,
  shots_to_show: 2,
  max_shots_to_show: 4,
  ammo_label: 'Arrows',
  ammo_label_upper: 'ARROWS',
  targets_label: 'Crows',
  targets_left: '3',
  total_targets: 4,
  friends_helping: 1,
  friends_required: 3,
};
const SHOT = 'do_minigame_shoot/73/1001';
const HIT: ShotAnswer = {
  minigame: { num_shots: 1, shots_to_show: 1, targets_left: 2 },
  response: {
    txn: 1,
    message: 'A purse &amp; <b>a ring</b>.',
    state: { won_payout: 1 },
    payout: { cash: '300', fps: 1 },
  },
};

let server: GameServer;
const answer = (answers: Replies) => Object.assign(server.answers, answers);
const open = async (game: Partial<ShooterGame> = {}) => {
  answer({ 'load_minigame/73': { minigame: { ...GAME, ...game } } });
  await tap('.minigame-play');
  server.requests.length = 0;
};
const box = () => text('.response-container');
const left = () => texts('.shooter-head span').at(-1);

beforeEach(async () => {
  server = await startGame({ answers: { 'load_minigame_list/all': { minigames: [GAME] }, [SHOT]: HIT } });
  minigames().render();
  await server.idle();
});

test('after the start, each shot shows its result and the remaining targets', async () => {
  const log = vi.spyOn(OrrinMobile, 'logAnalyticsEvent');
  await open({ active: 0, can_start: 1, first_game: 1 });
  expect(
    $('#minigame-shoot-button, .minigame-store-action, .minigame-feed-action, .minigame-help-action'),
  ).toHaveLength(0);
  answer({
    'do_minigame_start/73/1001': { minigame: GAME, response: null, generic_response: { msg: 'They wait.', txn: 1 } },
  });
  await tap('.minigame-start-button-action');
  expect([box(), text('.shooter-stock > :first-child')]).toEqual([
    'They wait. Close',
    'Arrows Remaining: Free Arrow in 10:00',
  ]);
  expect(log).toHaveBeenCalledWith('minigame', { action: 'start', id: 73 });

  await tap('#minigame-shoot-button');
  expect(box()).toBe('Hit! +300+1 FP You won a payout! A purse & a ring. Close');
  expect([left(), $('.clip > :not(.empty-slot)').length]).toEqual(['Crows Remaining: 2 / 4', 1]);
  // A tap on the target also closes the result.
  await tap('#target-area.response-close');
  expect([box(), $('.response-close').length]).toEqual(['', 0]);
  OrrinMobile.catchBackButton();
  await server.idle();
  expect([OrrinMobile.getCurrentContext(), $('.minigame-play').length]).toEqual(['mini_game_view', 1]);
});

test('two quick taps count as one shot, and the next shot is possible before the result is closed', async () => {
  await open();
  const slow = held(HIT);
  answer({ [SHOT]: slow });
  const first = tap('#minigame-shoot-button');
  $('#minigame-shoot-button').trigger('click');
  slow.release();
  await first;
  expect(requestedPaths()).toEqual([SHOT]);
  const missed = { txn: 1, message: 'Into the moon.', state: { missed_payout: true } };
  answer({ [SHOT]: { response: missed } });
  await tap('#minigame-shoot-button');
  expect(box()).toBe('Missed Sorry, you did not win a payout. Into the moon. Close');
});

test('after a lost answer the board is reloaded, even if the player opens the log meanwhile', async () => {
  await open();
  const slow = held({ minigame: { ...GAME, ...HIT.minigame } });
  answer({ [SHOT]: fails(500), 'load_minigame/73': slow, 'do_minigame_feed/73': { feed_items: [] } });
  $('#minigame-shoot-button').trigger('click');
  await expect.poll(() => requestedPaths()).toContain('load_minigame/73');
  $('.minigame-feed-action').trigger('click');
  await expect.poll(() => $('#mini_game_modal_wrapper').length).toBe(1);
  slow.release();
  await server.idle();
  expect([left(), box(), $('.aiming').length]).toEqual(['Crows Remaining: 2 / 4', '', 0]);
});

test('after a refused start the running game can be played, and the reason stays on the screen', async () => {
  await open({ active: 0, can_start: 1 });
  answer({
    'do_minigame_start/73/1001': { response: { txn: 0, message: 'You have started already.' } },
    'load_minigame/73': { minigame: GAME },
  });
  await tap('.minigame-start-button-action');
  expect(box()).toBe('You have started already. Close');
  expect($('.minigame-start-button-action')).toHaveLength(0);
  await tap('#minigame-shoot-button');
  expect(left()).toBe('Crows Remaining: 2 / 4');
});

test.each([
  ['a shot', '#minigame-shoot-button', SHOT],
  ['a request for help', '.minigame-help-action', 'do_minigame_request_help/73'],
  ['the store', '.minigame-store-action', 'do_minigame_store/73'],
])(
  'if %s is refused because the game has ended, the player returns to the list and reads why',
  async (_what, button, path) => {
    await open();
    const refusal = { txn: false, msg: 'This game is over.' };
    answer({ [path]: refusal, 'load_minigame/73': refusal, 'load_minigame_help_data/73': {} } as never);
    await tap(button);
    await server.idle();
    expect([$('.minigame-play').length, text('#attribute_response_panel_contents')]).toEqual([
      1,
      'This game is over. Continue',
    ]);
  },
);

test('an empty clip leads to the store, which shows the result below the offer', async () => {
  const log = vi.spyOn(OrrinMobile, 'logAnalyticsEvent').mockClear();
  await open();
  answer({
    [SHOT]: { response: { txn: 0, buy_shots: 1, ammo_label_upper: 'BOLTS' } },
    'do_minigame_store/73': { items: [{ tier: 7, payout: '5 Arrows', cost: 12 }] },
    // A response without `txn` is a refusal.
    'do_minigame_buyshots/73/7': { response: { message: 'Insufficient points.', cost: 12 }, minigame: GAME },
  });
  await tap('#minigame-shoot-button');
  expect(box()).toBe('Buy BOLTS Close');
  await tap('.response-container .minigame-store-action');
  await tap('.buy-shots-action');
  expect(text('.store-response .ember')).toBe('Insufficient points. Close');
  expect(log).not.toHaveBeenCalledWith('minigame', expect.anything());
  const bought = { response: { txn: 1, message: 'Five.' }, minigame: { shots_to_show: 4 } };
  answer({ 'do_minigame_buyshots/73/7': bought } as Replies);
  await tap('.buy-shots-action');
  expect([text('.store-response'), $('.clip > :not(.empty-slot)').length]).toEqual(['Five. Close', 4]);
  expect(log).toHaveBeenCalledWith('minigame', { action: 'purchase', id: 73, tier: 7 });
  await tap('.store-response .response-close');
  expect($('.store-response.hide')).toHaveLength(1);
  OrrinMobile.catchBackButton();
  expect([$('#mini_game_modal_shade').length, $('#minigame-shoot-button').length]).toEqual([0, 1]);
});

test('the store closes after a lost answer, so that nobody pays twice', async () => {
  await open();
  answer({
    'do_minigame_store/73': { items: [{ payout: '5 Arrows', cost: 12 }] },
    'do_minigame_buyshots/73/1': timesOut,
  });
  await tap('.minigame-store-action');
  await tap('.buy-shots-action');
  expect([$('.buy-shots-action').length, $('#minigame-shoot-button').length]).toEqual([0, 1]);
});

test('the answer to a request for help appears over the picture', async () => {
  await open();
  answer({
    'load_minigame_help_data/73': { help: { helping: '2' } },
    'do_minigame_request_help/73': { response: { msg: 'They come.' } },
  });
  server.requests.length = 0;
  const first = tap('.minigame-help-action');
  $('.minigame-help-action').trigger('click');
  await first;
  expect([box(), text('.shooter-desk > .note')]).toEqual(['They come. Close', '2 of 3 friends helping']);
  expect($('.response-container .moss')).toHaveLength(1);
  expect(requestedPaths()).toEqual(['load_minigame_help_data/73', 'do_minigame_request_help/73']);
  answer({ 'do_minigame_request_help/73': { response: { txn: 0, msg: 'Not again.' } } });
  await tap('.minigame-help-action');
  expect(box()).toBe('Not again. Close');
});

test('the back button leads from other screens to the current state of the game', async () => {
  await open();
  answer({ 'load_minigame/73': { minigame: { targets_left: 1 } as Partial<ShooterGame> } });
  OrrinMobile.setInlineContext('game_alerts_view');
  $('#game_content').empty();
  OrrinMobile.revertContext();
  await server.idle();
  expect([left(), OrrinMobile.getCurrentContext()]).toEqual(['Crows Remaining: 1 / 4', 'mini_game_shooter_play_view']);
});

test('the cards show the rules, the log and the payouts', async () => {
  await open();
  answer({
    'do_minigame_howtoplay/73': {
      intro: { title: 'Crows', body: 'Shoot&nbsp;them.' },
      intro2: { body: 'All.' },
      store: { title: 5, body: [] } as never,
    },
    'do_minigame_feed/73': { feed_items: [{ text: 'Hit: at 12:30' }] },
    'do_minigame_payoutlist_shooter/73': {
      clear_payout_title: 1,
      clear_payout: [{ points: 2, items: [{ name: 'Rune' }] }],
      single_payout_title: '0',
      single_payout: [{ payout_percent: 25, xp: 2 }],
    },
  });
  const card = () => text('#mini_game_modal_wrapper');
  await tap('.minigame-how-top-play-action');
  expect(card()).toBe('How To Play Crows Shoot them. All. 5');
  await tap('.minigame-feed-action');
  expect(card()).toBe('Game Feed Hit: at 12:30');
  await tap('.minigame-payout-action');
  expect(card()).toBe('Payout List Clear Bonus +2 FP Rune 25%: +2 XP');
  await tap('.bb_close_mini_game_modal');
  expect(card()).toBe('');
});

test('the clip shows the shots first, then the empty places', () => {
  const drawn = (shots_to_show?: number, max_shots_to_show?: string) =>
    clipOf({ shots_to_show, max_shots_to_show })
      .map(({ is_empty }) => (is_empty ? '-' : '*'))
      .join('');
  expect([drawn(0, '3'), drawn(2, '3'), drawn(3, '3'), drawn(2), drawn()]).toEqual(['---', '**-', '***', '**', '']);
});

test.each<[string, ShotAnswer, object]>([
  ['an empty answer', {}, {}],
  ['a shot without a message', { response: { txn: null, state: { won_payout: true } } }, { shot: 'hit' }],
  [
    'the last target',
    { response: { txn: 1, title: 'Done', clear_payout: { points: 5, items: null } } },
    { box: { bonus: { title: 'Done', items: [] } } },
  ],
  ['no bonus yet', { response: { txn: 1, clear_payout: [] } }, { box: { is_done: true, bonus: undefined } }],
  [
    'a refusal',
    { response: null, generic_response: { txn: 0, msg: 'No.' } },
    { box: { is_done: false, message_html: 'No.' } },
  ],
])('%s is read correctly', (_what, reply, outcome) => {
  expect(outcomeOf(reply)).toMatchObject(outcome);
});
