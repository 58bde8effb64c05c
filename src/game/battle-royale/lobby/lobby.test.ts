/*
 * Plays through the battle royale lobby in a running game, with test helpers in place of the
 * server and the player. `open` loads the lobby from `LOBBY` plus a test's own fields and returns
 * the server, whose answers a test may replace for the requests that follow. Taps and faked timers
 * then move the lobby on, and the checks read the page, the current context and the requested
 * paths. Answers arrive asynchronously, so checks come after `idle`, `tap` or `wait`.
 */
import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { fails, held, idle, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { battleRoyale } from '../../application/navigation/screens';
import type { LobbyData, RoyaleAchievement, RoyaleAnswer } from '../answers';

/**
 * Payouts are keyed by buy-in first and by rank second: a buy-in of 10 gives '1,200' to rank 1 and
 * '300' to rank 2. Tests spread this object into their own answers, so a changed number here
 * shifts texts expected further down.
 */
const LOBBY: LobbyData = {
  is_active_lobby: 1,
  lobby_id: 7,
  curr_lobby_size: 2,
  max_lobby_size: 12,
  lobby_join_purchase_type: 'stamina',
  is_main_event: 1,
  has_xp_payout: true,
  all_xp_payouts_by_rank: { 5: { 1: '500', 2: '100' }, 10: { 1: '1,200', 2: '300' }, 25: { 1: '4,000' } },
  default_stamina_buy_in: 10,
  stamina_join_cost: 0,
  has_auto_start_time: true,
  game_start_ts: false,
};
const POLL = 'battle_royale_lobby_poll/7';

/**
 * The value is also part of the name, so 3 becomes 'Feat 3', and a test can read the order of the
 * achievements from their names.
 */
const achievement = (value: number, complete = false): RoyaleAchievement => ({
  ...{ value, complete, image: '', name: `Feat ${value}`, description: '', progress: '40', cash: 12345 },
});

/** Starts the game with the lobby open. */
async function open(lobby: Partial<LobbyData> = {}, answers: Replies = {}) {
  // The caller's answers are spread last, so they can even replace the lobby itself.
  const server = await startGame({
    answers: { 'load_battle_royale/': { lobby_view_data: { ...LOBBY, ...lobby } }, ...answers },
  });
  battleRoyale().loadBattleRoyale();
  await idle();
  return server;
}

/** Waits for the given number of polls. */
async function wait(polls = 1): Promise<void> {
  // The next timer is set only after an answer has been handled, so each interval needs its own
  // `idle`. Advancing 10,000 ms at once would send one poll, not two.
  for (let i = 0; i < polls; i++) {
    vi.advanceTimersByTime(5000);
    await idle();
  }
}
const polls = () => requestedPaths().filter((path) => path === POLL).length;

beforeEach(() => {
  // Only the two functions that schedule polls are faked. Promises and the other timers stay real,
  // so they go on without `advanceTimersByTime`.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  // Vitest runs the returned function after each test, so faked timers don't leak into the next
  // one.
  return () => vi.useRealTimers();
});

test('the buy-in starts with the default amount and shows its reward', async () => {
  await open();
  expect(text('#br_stamina_buy_in_amount')).toBe('10 Stamina');
  expect(text('#br_exp_reward_amount')).toBe('+1,200 XP');
  // The steps are the keys of the payouts: 5, 10 and 25. One step up from 10 reaches the last,
  // which disables the button.
  await tap('#br_stamina_buy_in_increase');
  expect(text('#br_exp_reward_amount')).toBe('+4,000 XP');
  expect($('#br_stamina_buy_in_increase').hasClass('disabled')).toBe(true);
  await tap('#br_view_rewards');
  expect(text('#battle_royale_rewards_wrapper ol')).toBe('1 +4,000 XP');
  // The payouts for the chosen buy-in came with the lobby, so there is nothing to request.
  expect(requestedPaths()).not.toContain('get_battle_royale_lobby_rewards/');
});

test('joining pays once, and polls then update the number of missing players', async () => {
  const polled = { curr_lobby_size: 9, max_lobby_size: 12 };
  const joining = held({ ...LOBBY, joined_lobby: true, stamina_join_cost: '10', curr_lobby_size: 3 });
  await open({}, { 'join_battle_royale_lobby/10': joining, [POLL]: () => polled });
  // The answer is held until `release`, so the second click comes while the first request is still
  // open.
  $('#br_join_lobby').trigger('click').trigger('click');
  joining.release();
  await idle();
  expect(requestedPaths().filter((path) => path.startsWith('join'))).toHaveLength(1);
  expect($('#br_join_lobby').length).toBe(0);
  // 12 places less the 3 players from the join answer leave 9. The 2 players from the first load
  // no longer count.
  expect(text('.br-joined')).toBe('Next match will start when 9 more people join');
  await wait();
  expect(text('.br-lobby-roster-desc')).toBe('9 / 12 Players');
  expect($('.fleet > .in').length).toBe(9);
  // With 12 of 12 nobody is missing, so the text below gives no number.
  polled.curr_lobby_size = 12;
  await wait();
  expect(text('.br-joined')).toBe("You're in! Your ship sails with the next match.");
});

test("a refusal shows the server's message, and a lost answer reloads the lobby", async () => {
  const server = await open({}, { 'join_battle_royale_lobby/10': { result: false, msg: 'You need more Stamina.' } });
  await tap('#br_join_lobby');
  expect(text('body')).toContain('You need more Stamina.');

  // After a 500 it is unknown whether the join went through, so the lobby is loaded again and its
  // `joined_lobby` decides. Both answers must be in place before the tap that sets this off.
  server.answers['join_battle_royale_lobby/10'] = fails(500);
  server.answers['load_battle_royale/'] = { lobby_view_data: { ...LOBBY, joined_lobby: true } };
  await tap('#br_join_lobby');
  expect($('.br-joined').length).toBe(1);
});

test('polls continue after failures, one at a time, until the match opens', async () => {
  const server = await open({ joined_lobby: true }, { [POLL]: fails(500) });
  await wait(2);
  expect(polls()).toBe(2);

  // The answer to a poll from before the lobby was reopened is ignored.
  const late = held({ game_started: true });
  server.answers[POLL] = late;
  // Sends the third poll, which hangs until `release`. The reload starts a new run in between, so
  // `game_started` arrives for the old one and must not open the match.
  vi.advanceTimersByTime(5000);
  battleRoyale().loadBattleRoyale();
  late.release();
  await idle();
  server.answers[POLL] = {};
  await wait(2);
  // Two failed polls, the held one and two from the new run make 5. If the old run went on as
  // well, there would be more.
  expect(polls()).toBe(5);

  // The match has started but can't be loaded. The next poll tries again.
  server.answers[POLL] = { game_started: true };
  // The failed load makes the call to the player unsuccessful, which keeps the polls going. The
  // match then opens one interval later.
  server.answers['load_battle_royale/'] = fails(500);
  await wait();
  server.answers['load_battle_royale/'] = { game_view_data: { sr: 'sr', cost_values: {} } };
  await wait();
  expect(OrrinMobile.getCurrentContext()).toBe('battle_royale_game_view');
  const before = polls();
  await wait(2);
  expect(polls()).toBe(before);
});

test('players who have left the lobby get one notice when the match starts', async () => {
  await open({ joined_lobby: true }, { [POLL]: { game_started: 1 } });
  const notify = vi.spyOn(OrrinMobile.framework, 'notify');
  // Away from the lobby the match isn't opened over the player's screen; they are notified
  // instead. That counts as a successful call and ends the polls, so the second interval adds no
  // notice.
  await tap('#nav_home');
  await wait(2);
  const calls = notify.mock.calls.filter(([event]) => event === 'prepend_notif_to_queue');
  expect(calls).toHaveLength(1);
  expect(calls[0]?.[2]).toMatchObject({ template_vars: { desc: 'Join Now' } });
});

// `shown` follows the order on the page, where the second picture is the middle one. In the first
// case 1 and 2 are complete, so 3, 4 and 5 come next, and 5 takes the second place. The list
// arrives from 6 down to 1, so its own order can't be relied on.
test.each<[name: string, list: RoyaleAchievement[], shown: string[]]>([
  [
    'the next three open achievements, the hardest in the middle',
    [6, 5, 4, 3, 2, 1].map((n) => achievement(n, n < 3)),
    ['3', '5', '4'],
  ],
  [
    'the last three achievements when all are complete',
    [1, 2, 3, 4, 5, 6].map((n) => achievement(n, true)),
    ['4', '6', '5'],
  ],
  ['fewer than three achievements', [achievement(2), achievement(1)], ['1', '2']],
])('the lobby shows %s', async (_, achievement_data, shown) => {
  await open({ achievement_data, is_main_event: 0 });
  const names = $('.br-lobby-rewards-container .niche').map((_, picture) => $(picture).parent().text().trim());
  expect(names.get()).toEqual(shown.map((value) => `Feat ${value}`));
  await tap('#br_view_achievements');
  expect($('#battle_royale_achievements_wrapper .row').length).toBe(achievement_data.length);
  // The amounts must not be formatted twice.
  expect(texts('#battle_royale_achievements_wrapper .amount')[0]).toBe('12.3k Cash');
});

// The first place decides the last column for the whole table. In the first case that is Ylva on
// place 9, whose '3' is a number, so Odd's 0 is shown too. A time of 0 counts as not measured, so
// the third case has no such column. Places sort as numbers: as text, 10 would come before 9.
test.each<[name: string, players: object, shown: string]>([
  ['kills', { 10: { name: 'Odd', kills: 0 }, 9: { name: 'Ylva', kills: '3' } }, 'Rank Name Kills 9 Ylva 3 10 Odd 0'],
  ['the survival time if there are no kills', { 1: { name: 'Odd', time: '2:10' } }, 'Rank Name Time 1 Odd 2:10'],
  ['only names if there is neither', { 1: { name: 'Odd', time: 0 } }, 'Rank Name 1 Odd'],
])('the last leaderboard shows %s', async (_, players, shown) => {
  await open({}, { 'get_battle_royale_lobby_leaderboard/': { players } as never });
  await tap('#br_view_leaderboard');
  expect(texts('.heads > *, .ranked').join(' ')).toBe(shown);
});

test('a lobby without a buy-in shows the rewards of the last match, including pending ones', async () => {
  const reward = {
    ranked_items: { result: true, name: 'Drum', image: '' },
    ranked_fp: { result: 1, quantity: 12 },
  };
  const fee = { lobby_join_purchase_type: 'fp', fp_join_cost: '2', all_xp_payouts_by_rank: undefined } as const;
  // A null entry keeps its place in the list and is shown as pending. `result` comes as true or as
  // 1, and both count as set.
  await open(fee, { 'get_battle_royale_lobby_rewards/': { rewards: { 1: reward, 2: null } } });
  expect(text('#br_join_lobby')).toBe('Join Match 2 FP');
  await tap('#br_view_rewards');
  expect(text('#battle_royale_rewards_wrapper ol')).toBe('1 Drum +12 Favor Points 2 Rewards Pending...');
  // The rewards page stays within the lobby's context, so going back has to return to the lobby
  // instead of leaving it.
  expect(OrrinMobile.getCurrentContext()).toBe('battle_royale_lobby_view');
  OrrinMobile.revertContext();
  await idle();
  expect($('#battle_royale_lobby').length).toBe(1);
});

test('the lobby says that the event is over, or that a match is being prepared', async () => {
  // The flags arrive as the text '0', which is truthy in JavaScript. Taken as plain booleans, they
  // would describe an active lobby.
  const server = await open({ is_active_lobby: '0', is_in_maintenance_mode: '0' });
  expect(text('#battle_royale_lobby')).toContain('No more games starting, check back for the next event!');
  expect($('#br_join_lobby').length).toBe(0);
  server.answers['load_battle_royale/'] = { lobby_view_data: { ...LOBBY, game_start_ts: '5' } };
  battleRoyale().loadBattleRoyale();
  await idle();
  expect(text('#br_join_match_description_text')).toBe('Building game...');
});

const RESULT: RoyaleAnswer['payout_result'] = {
  show_modal: true,
  player_stats: { rank: 2, placed: 1 },
  payout_result: {},
};

test('the last result opens over the lobby, and leads back to it or to the last leaderboard', async () => {
  const server = await open();
  // From here on a load brings the result, so it opens again on the second load below.
  server.answers['load_battle_royale/'] = { lobby_view_data: LOBBY, payout_result: RESULT };
  server.answers['get_battle_royale_lobby_leaderboard/'] = { players: {} };
  battleRoyale().loadBattleRoyale();
  await idle();
  await tap('.bb-br-leave-game');
  expect($('.bb-br-leave-game').length).toBe(0);
  expect($('#battle_royale_lobby').length).toBe(1);

  battleRoyale().loadBattleRoyale();
  await idle();
  // With the result gone from the answer, a later load can't open it over the leaderboard or the
  // lobby.
  server.answers['load_battle_royale/'] = { lobby_view_data: LOBBY };
  await tap('.bb-br-leaderboard');
  expect($('#battle_royale_leaderboard_wrapper').length).toBe(1);
  // The page opens only once.
  battleRoyale().loadBattleRoyale();
  await idle();
  expect($('#battle_royale_lobby').length).toBe(1);
});

test("a leaderboard that can't be loaded leads from the finished match to the lobby", async () => {
  const server = await startGame({
    answers: { 'load_battle_royale/': { game_view_data: { sr: 'sr', cost_values: {} } } },
  });
  battleRoyale().loadBattleRoyale();
  await idle();
  // Makes the next load open the leaderboard. Since that request fails, the lobby has to appear,
  // or the player would remain in the finished match.
  battleRoyale().page_override = 'leaderboard';
  server.answers['load_battle_royale/'] = { lobby_view_data: LOBBY };
  server.answers['get_battle_royale_lobby_leaderboard/'] = fails(500);
  battleRoyale().loadBattleRoyale();
  await idle();
  expect($('#battle_royale_lobby').length).toBe(1);
});

test('players who leave the lobby while joining get a toast, and polls start', async () => {
  const joining = held({ ...LOBBY, joined_lobby: true });
  await open({}, { 'join_battle_royale_lobby/10': joining, [POLL]: {} });
  $('#br_join_lobby').trigger('click');
  // The player leaves while the join is unanswered, so the lobby can't show the confirmation and a
  // toast has to.
  $('#nav_home').trigger('click');
  joining.release();
  await idle();
  expect(text('body')).toContain("You're in! Your ship sails with the next match.");
  await wait();
  expect(polls()).toBe(1);
});

// None of these answers holds a complete screen. A result alone isn't enough either: it opens over
// a lobby, so without one it must stay closed, which the last check covers. Half a match lacks its
// `cost_values`.
test.each<[name: string, answer: object | null]>([
  ['a list', []],
  ['null', null],
  ['only a result', { payout_result: RESULT }],
  ['no fields', {}],
  ['half a lobby', { lobby_view_data: { lobby_id: 3 } }],
  ['half a match', { game_view_data: { sr: 'sr' } }],
])('an answer with %s shows an error and leaves the player on their screen', async (_, answer) => {
  await startGame({ answers: { 'load_battle_royale/': answer as RoyaleAnswer } });
  battleRoyale().loadBattleRoyale();
  await idle();
  expect(text('body')).toContain('Something went wrong!');
  expect(OrrinMobile.getCurrentContext()).toBe('home_view');
  expect($('.bb-br-leave-game').length).toBe(0);
});
