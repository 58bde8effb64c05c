import $ from 'jquery';
import { beforeEach, expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { minigames } from '../../application/navigation/screens';
import { MinigameModel } from '../minigame-model';
import { openGame } from '../open-game';
import type { CardGame, HandAnswer } from './answers';

const GAME: CardGame = {
  id: 72,
  u_id: 1001,
  game_type: 'high_roller',
  game_name: 'High Roller',
  num_shots: 7,
  offer: 20,
  shot_timer: { time: 600 },
  active: true,
  first_game: true,
  total_targets: 5,
  targets_left: 3,
};
const DEALT: HandAnswer = { txn: true, cards: { dealer: { class: 1, symbol: '7' } } };
const played = (symbol: string, game_won: boolean | string, more: HandAnswer = {}): HandAnswer => ({
  txn: true,
  cards: { dealer: { class: 1, symbol: '7' }, player: { class: 4, symbol } },
  process: { game_won },
  payout: { response_array: { cash: 12_345, xp: '6' } },
  data: { chips: '5', wins_earned: 3, wins_required: 5 },
  ...more,
});
const BONUS = { cash: 1200, fps: 2, items: [{ name: 'Amber', cdn_url: 'https://cdn.test/', src: 'a.png' }] };
const LAST = played('7', false, {
  complete: { response_message: BONUS },
  data: { chips: 5, wins_earned: 5, wins_required: 5 },
});

const [DEAL, HIGH, LOW] = ['deal_card', 'high_card', 'low_card'].map((name) => `#highroller_${name}_button`) as [
  string,
  string,
  string,
];
let server: GameServer;
const answer = (answers: Replies) => Object.assign(server.answers, answers);
const sent = (path = 'deal_card/') =>
  server.requests
    .filter((request) => request.path === path)
    .map(({ data }) => {
      const { game, wager, bet_type, minigame_id } = data;
      return [game ?? minigame_id, wager ?? bet_type];
    });

async function play(more: Partial<CardGame> = {}): Promise<void> {
  openGame(new MinigameModel({ ...GAME, ...more }));
  await server.idle();
  server.requests.length = 0;
}

async function playHand(call: string, outcome: HandAnswer | ReturnType<typeof fails>): Promise<void> {
  answer({ 'deal_card/': DEALT });
  await tap(DEAL);
  answer({ 'deal_card/': outcome });
  await tap(call);
  await server.idle();
}

const buttons = () => text('#highroller_buttons');
const result = () => text('#highroller_result');
const cards = () => $('.playing-card:not(.down, .swept)').length;
const progress = () => text('.highroller-wins');

beforeEach(async () => {
  server = await startGame({
    answers: {
      'load_minigame_list/all': { minigames: [GAME] },
      'load_minigame/72': { minigame: GAME },
      'do_minigame_payoutlist/72': {},
      'deal_card/': DEALT,
    },
  });
  minigames().render();
  await server.idle();
  await play();
});

test('several hands can be played with the chosen wager', async () => {
  expect([buttons(), progress()]).toEqual(['Wager 1 chip(s) Deal Card', 'game progress: 2 of 5 wins']);
  await tap('#bb_highroller_wager_button');
  const step = (button: string) =>
    $(`#bb_highroller_${button}_wager`).trigger('pointerdown').trigger('pointerup').trigger('click');
  const shown = () => [text('#highroller_wager_amount'), text('.highroller-badge')];
  const steps = ['increase', 'increase', 'increase', 'decrease'].map((button) => {
    step(button);
    return shown();
  });
  expect(steps).toEqual([2, 4, 4, 2].map((wager) => [`${wager}`, `${wager} chip(s)`]));
  OrrinMobile.catchBackButton();
  expect([$('#highroller_wager_choice').length, $('#minigame_overlay').length]).toEqual([0, 1]);

  await tap(DEAL);
  expect([cards(), text('#highroller_dealer_card'), text('#minigame_key_value')]).toEqual([1, '7 7', '7']);
  answer({ 'deal_card/': played('K', true) });
  await tap(HIGH);
  expect(result()).toBe(
    'Higher - You Win! You Win! Your Card Was Higher. You earned a single hand payout! +12.3k coins+6 XP-2 chip(s)',
  );
  expect($('#highroller_result i.icon-arrow-up')).toHaveLength(1);
  expect([text('#minigame_key_value'), progress()]).toEqual(['5', 'game progress: 3 of 5 wins']);
  await tap('#minigame_highroller_response_container');
  expect([result(), cards()]).toEqual(['', 2]);
  answer({ 'deal_card/': DEALT });
  await tap(DEAL);
  expect(cards()).toBe(0);
  await tap(DEAL);
  expect(sent()).toEqual([
    ['72', '2'],
    ['72', 'higher'],
    ['72', '2'],
  ]);
});

test.each<[string, string, HandAnswer, string]>([
  ['a wrong "higher"', HIGH, played('2', false), 'Higher - You Lose! You Lose! Your Card Was Lower. -1 chip(s)'],
  ['a wrong "lower"', LOW, played('K', '0'), 'Lower - You Lose! You Lose! Your Card Was Higher. -1 chip(s)'],
  [
    'a correct "lower"',
    LOW,
    played('2', '1', { payout: null }),
    'Lower - You Win! You Win! Your Card Was Lower. You earned',
  ],
  [
    'an incomplete answer',
    HIGH,
    { txn: 1, cards: { player: {} }, process: { game_won: 1 }, complete: [] } as never,
    'Higher - You Win!',
  ],
  ['equal cards', HIGH, played('7', true), "Draw - Equal Hands! It's a Draw! Your Card Was Equal."],
])('the result of a hand with %s is displayed', async (_what, call, outcome, words) => {
  await playHand(call, outcome);
  expect(result()).toContain(words);
  expect([buttons(), $('.playing-card.away').length]).toEqual(['Wager 1 chip(s) Deal Card', 0]);
});

test('the last win pays the bonus, and the game starts over only if the server accepts that', async () => {
  await playHand(HIGH, { ...LAST, user: { offer_num: 24 } });
  expect(result()).toContain(
    "You won the clear bonus reward! Congratulations, you've completed the High Roller! Amber",
  );
  expect($('#highroller_result img').attr('src')).toBe('https://cdn.test/a.png');
  expect([buttons(), text('#minigame_offer_value')]).toEqual(['Go Back Play Again!', '24']);

  const over = { ...GAME, active: false, first_game: false };
  answer({ 'reset_minigame/': { msg: 'The dealer sleeps.' }, 'load_minigame/72': { minigame: over } });
  await tap('#highroller_reset_button');
  expect(text('#attribute_response_panel_contents')).toContain('The dealer sleeps.');
  expect(buttons()).toBe('Go Back Play Again!');
  answer({ 'reset_minigame/': { minigame: { id: 82, num_shots: 7 }, status: { targets_left: '5' } } });
  await tap('#highroller_reset_button');
  expect([buttons(), progress(), cards()]).toEqual(['Wager 1 chip(s) Deal Card', 'game progress: 0 of 5 wins', 0]);
  await tap(DEAL);
  expect([sent('reset_minigame/')[0], sent().at(-1)]).toEqual([
    ['72', undefined],
    ['82', '1'],
  ]);
});

test('a game that has already started over on another device can be played after one refusal', async () => {
  await play({ active: false, first_game: false });
  answer({ 'reset_minigame/': { msg: 'The next game has begun.' } });
  await tap('#highroller_reset_button');
  await server.idle();
  expect(buttons()).toBe('Wager 1 chip(s) Deal Card');
});

test('if a game has ended and no other follows, "Play Again!" leads to the list of games', async () => {
  await play({ active: false, first_game: false });
  const refusal = { txn: false, msg: 'The table is closed.' };
  answer({ 'reset_minigame/': refusal, 'load_minigame/72': refusal } as Replies);
  await tap('#highroller_reset_button');
  await server.idle();
  expect([$('#minigame_overlay').length, $('.minigame-play').length]).toEqual([0, 1]);
  expect(text('#attribute_response_panel_contents')).toContain('The table is closed.');
});

test("a finished game can't be played when it is opened", async () => {
  await play({ active: '0', first_game: false });
  expect(buttons()).toBe('Go Back Play Again!');
});

test.each<[string, HandAnswer, string]>([
  [
    'a lack of chips',
    { txn: false, msg: { err: 'no_shots', msg: 'None left.' } },
    'Out of Chips! None left. Chips Buy More Chips',
  ],
  [
    'a lack of time',
    { txn: 0, msg: { err: 'out_of_time', msg: 'Over.' } },
    'Time Expired! Over. Ok, got it Play Again!',
  ],
  ['an unknown error', { txn: false, msg: { err: 'goat', msg: 'A goat.' } }, 'A goat. Ok, got it'],
  ['no reason', {}, "You can't do that right now. Ok, got it"],
  ['a missing card', { txn: true, cards: null }, "You can't do that right now. Ok, got it"],
])('a deal that is refused because of %s clears the table and shows the reason', async (_what, refusal, words) => {
  answer({ 'deal_card/': refusal });
  await tap(DEAL);
  expect([text('#minigame_highroller_error'), buttons()]).toEqual([words, 'Wager 1 chip(s) Deal Card']);
  OrrinMobile.catchBackButton();
  expect([$('#minigame_highroller_error').length, $('#minigame_overlay').length]).toEqual([0, 1]);
});

test('a lack of chips leads to the store, and a lack of time to the next game', async () => {
  answer({ 'deal_card/': { txn: false, msg: { err: 'not_enough_shots' } }, 'do_minigame_store/72': { items: [] } });
  await tap('#bb_minigame_store');
  expect(requestedPaths()).toContain('do_minigame_store/72');
  answer({ 'load_minigame/72': { minigame: { num_shots: 0 } } });
  await tap(DEAL);
  await server.idle();
  expect([text('#minigame_highroller_error'), text('#minigame_key_value')]).toEqual([
    'Out of Chips! Chips Buy More Chips',
    '0',
  ]);
  server.requests.length = 0;
  await tap('#buy_chips');
  expect(requestedPaths()).toContain('do_minigame_store/72');
  answer({ 'deal_card/': { txn: false, msg: { err: 'out_of_time' } }, 'reset_minigame/': { minigame: { id: 82 } } });
  await tap(DEAL);
  await tap('#minigame_reset');
  expect([$('#minigame_highroller_error').length, buttons()]).toEqual([0, 'Wager 1 chip(s) Deal Card']);
});

test('after a lost answer the table is cleared and the game reloaded', async () => {
  answer({ 'deal_card/': fails(500) });
  await tap(DEAL);
  await server.idle();
  expect([cards(), buttons()]).toEqual([0, 'Wager 1 chip(s) Deal Card']);
  answer({ 'load_minigame/72': { minigame: { ...GAME, num_shots: 6, targets_left: 2 } as CardGame } });
  await playHand(HIGH, fails(500));
  expect([cards(), text('#minigame_key_value'), progress()]).toEqual([0, '6', 'game progress: 3 of 5 wins']);
  await playHand(HIGH, { txn: true });
  expect([cards(), result()]).toEqual([0, '']);
  OrrinMobile.catchBackButton();
  answer({ 'load_minigame/72': { minigame: { active: false, first_game: false } as CardGame } });
  await playHand(HIGH, fails(500));
  expect(buttons()).toBe('Go Back Play Again!');
});

test("quick taps count as one guess, and only after the dealer's card has arrived", async () => {
  const [dealt, slow] = [held(DEALT), held(played('K', true))];
  answer({ 'deal_card/': dealt });
  const deal = tap(DEAL);
  $(HIGH).trigger('click');
  dealt.release();
  await deal;
  answer({ 'deal_card/': slow });
  const call = tap(HIGH);
  $(HIGH).trigger('click');
  $(LOW).trigger('click');
  slow.release();
  await call;
  expect(sent().map(([, move]) => move)).toEqual(['1', 'higher']);
});

test.each([
  [true, 'You Win! Your Card Was Higher.', 'bg-success-message'],
  [false, 'You Lose! Your Card Was Lower.', 'bg-error-message'],
])(
  'players who leave during a hand see its result as a toast, and the reopened table is clear',
  async (hasWon, words, look) => {
    await tap(DEAL);
    const slow = held(played('K', hasWon));
    answer({ 'deal_card/': slow });
    const call = tap(HIGH);
    await expect.poll(() => sent().length).toBe(2);
    openGame(new MinigameModel(GAME));
    answer({ 'load_minigame/72': { minigame: { num_shots: 6 } } });
    slow.release();
    await call;
    await server.idle();
    expect([text('#mobile_wrapper .toast'), $('.toast').hasClass(look)]).toEqual([words, true]);
    expect([cards(), buttons(), text('#minigame_key_value')]).toEqual([0, 'Wager 1 chip(s) Deal Card', '6']);
  },
);
