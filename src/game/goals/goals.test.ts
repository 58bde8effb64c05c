/*
 * Plays through the goals in a started game: the list and its badge, the daily reward, a guild's
 * season and quest, Gamer Points, the activities and the tutorial. A new game starts before each
 * test, with canned answers and fixed player numbers, so a test states only what differs, through
 * `reply` for the server and `player().set` for the player. The tests then act through the router,
 * taps or framework events. They read the outcome from the page, the current context and the
 * logged requests.
 */
import $ from 'jquery';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { startGame } from '../../testing/game';
import { tap, text, texts } from '../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../testing/server';
import { OrrinMobile, player, Router } from '../application';
import { dailyRewards, goals, inlineCard } from '../application/navigation/screens';
import type { Activity, GoalsAnswer } from './answers';

const WAITING = { has_collected_today: false, days_current: 4 };
/**
 * The same fields as text, so that tests with this record also cover answers in which flags and
 * numbers arrive as strings.
 */
const HAD = { has_collected_today: '1', days_current: '4' };
/**
 * None of this counts for the badge: the reward is collected, the season is 0, and quests and
 * chests only appear in the list.
 */
const GOALS: GoalsAnswer = { rewards: HAD, season: 0, daily_quest: '2', loot_chest: 3 };

let server: GameServer;
beforeEach(async () => {
  server = await startGame({ answers: { 'get_goals_data/': GOALS, 'refresh_user/': {} } });
  // Drops the requests of the start, so that `requestedPaths` returns only what the test itself
  // causes.
  server.requests.length = 0;
  // 5000 + 5000 + 5000 + 999 = 15,999, one point short of the daily total of 16,000. Three of the
  // four activities are therefore complete.
  player().set({ gp_boss: 5000, gp_battle: 5000, gp_quest: 5000, gp_help: 999, ach: 12, ach_max: 40 });
});

/**
 * Replaces only the given paths, and from the next request on. The other answers stay as they
 * were.
 */
const reply = (answers: Replies) => Object.assign(server.answers, answers);
const titles = () => texts('#goals_content h3');
/**
 * A hidden badge doesn't match the selector, so it reads as empty text whatever number it still
 * contains.
 */
const badge = () => text('#daily_goals_badge:not(.hide)');
const icon = () => {
  const view = OrrinMobile.framework.fetchView('goals');
  if (!view) throw new Error('The view "goals" is missing.');
  return view;
};

test('the list shows the goals that the player has, in the right order', async () => {
  Router.redirect(GOALS);
  const usual = ['DAILY REWARD - Day 4', 'DAILY GAMER POINTS', 'The Gods Quests', 'My Loot Chests', 'Achievements'];
  expect(titles()).toEqual(usual);
  // 15,999 of 16,000 is 99.99 percent, which has to be rounded down: an unfinished goal must not
  // show 100%.
  expect(texts('#gp_goal p, #gp_goal .goal-percent')).toEqual(['15,999 / 16,000 GP', '99%']);
  player().set({ fq_title: 'Feed the Hall', fq_prog: 40, fq_max: 50, fq_prog_type: 'Adventures', in_faction: true });
  // An uncollected reward moves from the `h3` titles to a heading of its own. The quests and
  // chests of the previous answer vanish, because a count that is missing from an answer resets
  // the old one.
  Router.redirect({ rewards: WAITING, season: 1 });
  expect([titles(), text('#goals_content h2')]).toEqual([
    ['Feed the Hall', 'Guild Season Rewards', 'DAILY GAMER POINTS', 'Achievements'],
    'Your Daily Reward',
  ]);
  // The title of the guild's quest is still set, so only `in_faction` can hide the goal now.
  player().set({ in_faction: false });
  Router.redirect({ rewards: { days_current: 5 } });
  expect(text('#daily_reward_goal')).toContain('Day 5');
  // Neither record has a day or a collected flag, which is how a player without daily rewards is
  // recognized. A free ticket alone doesn't bring the goal back.
  for (const rewards of [[], { lottery_free_ticket: true }]) {
    Router.redirect({ rewards });
    expect([titles(), text('#goals_content h2')]).toEqual([['DAILY GAMER POINTS', 'Achievements'], '']);
  }
});

// The badge adds one each for an uncollected reward, a free ticket and a season, so the third row
// gives 1 + 1 + 1 = 3. In the fourth row, the text "0" has to count as a no. A record without a
// collected flag adds nothing, because only an explicit no means that a reward is waiting.
test.each<[GoalsAnswer, string]>([
  [GOALS, ''],
  [{ rewards: WAITING }, '1'],
  [{ rewards: { ...WAITING, lottery_free_ticket: '1' }, season: true }, '3'],
  [{ rewards: { ...HAD, lottery_free_ticket: '0' }, season: '0' }, ''],
  [{}, ''],
])('with %o the badge on the home screen shows %j', async (answer, count) => {
  reply({ 'get_goals_data/': answer });
  await tap('#nav_home');
  expect(badge()).toBe(count);
});

test('the icon and the screen share their state', async () => {
  Router.redirect({ rewards: WAITING });
  expect(badge()).toBe('1');
  icon().renderBadge({ rewards: HAD });
  // Chests change the list but not the badge, so the badge stays empty after this event.
  OrrinMobile.framework.notify('set_loot_chest_count', 'goals', 1);
  expect(badge()).toBe('');
  Router.redirect({ rewards: HAD, daily_quest: 1 });
  OrrinMobile.framework.notify('daily_quest_complete', 'goals');
  // Rendering with an empty record must keep the state of the last answer. With an empty state,
  // the list would have just two titles and no third one.
  goals().render({});
  expect([badge(), titles()[2]]).toEqual(['', 'The Gods Quests']);
  Router.redirect({ rewards: WAITING });
  // The waiting reward has just put a 1 on the badge. After this event it must no longer count,
  // even when the icon is drawn again.
  OrrinMobile.framework.notify('user_authenticated', 'app');
  icon().updateGoalsIcon();
  expect(badge()).toBe('');
});

// --- daily reward

const leave = { reward: () => tap('.alert-close'), chests: () => tap('.dr-view-lootchests') };

test.each([
  ['goals_view', 'get_goals_data/', leave.reward],
  ['shop_loot_view', 'view_loot_chest_list', leave.chests],
])('after collecting the reward, the player gets to %s', async (context, path, go) => {
  const chest = { reward_type: 'lootchest', name: 'Ship', image: '/c.png' };
  reply({
    'get_daily_reward_data/': { daily_rewards_details: [], has_collected_today: false },
    'collect_daily_rewards/': { has_collected_today: true, collection_results: chest },
    view_loot_chest_list: { chests: {} },
  });
  dailyRewards().preRender();
  await server.idle();
  await tap('#collect_daily_reward');
  expect(text('#generic_modal_container')).toContain('Ship');
  // Forgets the requests made so far, so that the check below sees only the one that leaving the
  // card causes.
  server.requests.length = 0;
  await go();
  expect([OrrinMobile.getCurrentContext(), requestedPaths()]).toEqual([context, [path]]);
  // The way out of the reward's card must work only once: closing a later, unrelated card leaves
  // the player where they are.
  inlineCard().render('modal', 'Later.');
  await tap('.alert-close');
  expect(OrrinMobile.getCurrentContext()).toBe(context);
});

const openAnother = () => inlineCard().render('modal', 'Later.');

// In the last case the collection succeeds but its answer is an error, so the list can learn about
// it only from a new request.
test.each([
  ['closes the card before the answer comes', { has_collected_today: true }, () => {}],
  ['opens another card before the answer comes', { has_collected_today: true }, openAnother],
  ['closes the card before the answer gets lost', fails(500), () => {}],
])('a collected reward disappears from the list if the player %s', async (_case, answer, goOn) => {
  const late = held(answer);
  reply({
    'get_goals_data/': { rewards: WAITING },
    'get_daily_reward_data/': { daily_rewards_details: [], has_collected_today: false },
    'collect_daily_rewards/': late,
  });
  goals().showGoals();
  await server.idle();
  expect($('#daily_reward_goal .button')).toHaveLength(1);
  await tap('.daily_rewards');
  // Not awaited, because the answer is held until `release` below and the player has to act in the
  // meantime.
  tap('#collect_daily_reward');
  inlineCard().dismissCard();
  goOn();
  // Set before the release, so that whatever is requested after the late answer already finds the
  // reward collected.
  reply({ 'get_goals_data/': GOALS, 'get_daily_reward_data/': { has_collected_today: true } });
  late.release();
  await server.idle();
  expect([$('#daily_reward_goal .button').length, badge()]).toEqual([0, '']);
});

test('after a lost answer, closing the card of the collected reward leads to the goals, too', async () => {
  reply({
    'get_daily_reward_data/': { daily_rewards_details: [], has_collected_today: false },
    'collect_daily_rewards/': fails(500),
  });
  dailyRewards().preRender();
  await server.idle();
  // The server has collected the reward although the request is going to fail, so its next answer
  // about the reward says so.
  reply({ 'get_daily_reward_data/': { daily_rewards_details: [], has_collected_today: true } });
  await tap('#collect_daily_reward');
  await tap('#attribute_response_panel_contents .button');
  await tap('#daily_rewards_container .alert-close');
  expect(OrrinMobile.getCurrentContext()).toBe('goals_view');
});

// --- guild

test("the reward of a guild's season disappears from the list when it is collected", async () => {
  const answer = { rewards: HAD, season: 1 };
  // A refusal must leave the goal and its badge in place, so that the player can tap it again
  // below.
  reply({ 'get_goals_data/': answer, 'collect_faction_season_rewards/': { txn: false, msg: 'Nothing.' } });
  Router.redirect(answer);
  await tap('#goals_faction_season');
  expect([text('#attribute_response_panel_contents'), badge()]).toEqual(['Nothing. Continue', '1']);
  reply({ 'collect_faction_season_rewards/': { txn: true, xp: 120 } });
  await tap('#goals_faction_season');
  expect([text('#season_panel_contents > p:first-of-type'), badge(), $('#goals_faction_season').length]).toEqual([
    "You've collected 120 XP",
    '',
    0,
  ]);
});

// The increment is added as a number: "3" and "1" give 4 of 8, which is 50%, and not 31. Progress
// stops at the maximum, so 0 + 1 of 0 remains 0/0, and a maximum of 0 gives 0% instead of a failed
// division.
test.each([
  [{ fq_prog: '3', fq_max: 8 }, '4/8 (50%)', '50%'],
  [{ fq_prog: 8, fq_max: 8, fq_comp: 'Done' }, 'Done (100%)', '100%'],
  [{ fq_prog: 0, fq_max: 0 }, '0/0 (0%)', '0%'],
])("with %o the notice about the guild's quest shows %s", (record, words, width) => {
  player().set(record as object);
  player().set({ fq_prog_inc: '1' });
  expect([
    text('.faction-quest-progress-header .bar'),
    $('.faction-quest-progress-header i[style]').attr('style'),
  ]).toEqual([words, `width: ${width}`]);
});

// --- gamer points

test('the Gamer Points card marks completed activities, and congratulates when all are done', async () => {
  const marks = () => $('#gp_progress .icon-check').length;
  goals().showGPModal();
  expect([marks(), text('#alert_contents_container')]).toEqual([3, expect.not.stringContaining('Congrats')]);
  player().set({ gp_help: 1200 });
  goals().showGPModal();
  expect([marks(), text('#alert_contents_container')]).toEqual([4, expect.stringContaining('Congrats')]);
  await tap('.bb_skill_info');
  // `#gp_help` is the card's page with explanations here, not the player's field of the same name.
  expect([$('#gp_progress').is('.hide'), $('#gp_help').is('.hide')]).toEqual([true, false]);
});

test('the card stays open until the linked screen has loaded', async () => {
  Router.redirect(GOALS);
  // The first tap fails, and the card must survive it, together with its context.
  reply({ 'load_quest/': fails(500) });
  goals().showGPModal();
  await tap('.gp-quest-link');
  expect([OrrinMobile.getCurrentContext(), $('#gp_progress').length]).toEqual(['gamer_point_view', 1]);
  reply({ 'load_quest/': { quests: [] } });
  await tap('.gp-quest-link');
  expect([OrrinMobile.getCurrentContext(), $('#gp_progress').length]).toEqual(['quest_list_view', 0]);
});

// --- activities

const banner = (class_id: string, more?: Partial<Activity>): Activity => ({ class_id, title: class_id, ...more });
const banners = () => texts('#goals_daily_activities_carousel:not(.hide) h2');

test('the activities stay until an answer brings others or none', () => {
  const daily_activities = [banner('b', { order: 2 }), banner('a', { order: 1, active: 1 })];
  // A missing field keeps the banners, while an explicit null removes them. The banners are given
  // as b, a and shown by their `order`.
  for (const [answer, shown] of [
    [{ daily_activities }, ['a', 'b']],
    [{}, ['a', 'b']],
    [{ daily_activities: null }, []],
  ] as const) {
    Router.redirect({ ...GOALS, ...answer } as GoalsAnswer);
    expect(banners()).toEqual(shown);
  }
});

test('a banner opens its activity', async () => {
  reply({ 'load_bosses_new/world': { bosses: [] } });
  Router.redirect({ ...GOALS, daily_activities: [banner('daily_worldboss_banner', { time: 60, worldboss: 1 })] });
  expect(text('.carousel_world_boss_timer')).toBe('1:00');
  await tap('.activity');
  expect(OrrinMobile.getCurrentContext()).toBe('boss_list_view');
});

test('the countdown starts again for the next world boss', () => {
  // Only the date is faked, so real timers still run and the game can go on working.
  vi.useFakeTimers({ toFake: ['Date'] });
  // Restores the clock even if an expectation fails, so that later tests don't inherit the fake
  // one.
  onTestFinished(() => void vi.useRealTimers());
  const comes = (time: number) =>
    Router.redirect({ ...GOALS, daily_activities: [banner('daily_worldboss_banner', { time, worldboss: 1 })] });
  comes(60);
  Router.redirect({ quests: [] });
  // One second past the end of the first countdown, which had 60 seconds. The next one must count
  // its 90 seconds from the new answer, which gives 1:30.
  vi.setSystemTime(Date.now() + 61_000);
  comes(90);
  expect(text('.carousel_world_boss_timer')).toBe('1:30');
});

// --- beginners

test('the tutorial leads a beginner to the reward, without loading the badge', async () => {
  server = await startGame({
    answers: {
      'load_user/': { user: { u_id: 1001, char_sel: false, ftue_key: 'daily_rewards' } },
      'get_goals_data/': { rewards: WAITING },
    },
  });
  // The log isn't emptied after this start, so the check covers the requests of the start itself.
  expect(requestedPaths()).not.toContain('get_goals_data/');
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  $('.bb_close_panel').trigger('click');
  await server.idle();
  vi.useRealTimers();
  expect($('.ftue-yellow-glow-highlight-daily-icon').attr('id')).toBe('daily_reward_icon');
  await tap('#daily_reward_icon');
  // The highlight has moved on: the goal has it, and the icon has lost its own.
  expect([$('.ftue-yellow-glow-highlight').attr('id'), $('.ftue-yellow-glow-highlight-daily-icon').length]).toEqual([
    'daily_reward_goal',
    0,
  ]);
  expect($('#goals_content > .ftue-black-overlay')).toHaveLength(1);
});
