/*
 * Feeds records to a `User` on an opened page and checks what it stores and what it reports. Two
 * event channels, the analytics and the plug-in calls all write to the one list `heard`, so a test
 * can compare the order across these sources. Each test gets its own page, list and player.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Framework } from '../../framework/index';
import { openPage } from '../../testing/page';
import { OrrinMobile } from '../application';
import type { Numeric } from '../views/server-values';
import type { PlayerRecord } from './player-record';
import { User } from './user';

let framework: Framework;
let user: User;
/** Events, analytics and plug-in calls of the model, in order. */
let heard: unknown[][];

beforeEach(async () => {
  framework = await openPage();
  heard = [];
  // The recorders look up `heard` at each call, so a test may replace the list with an empty one
  // and still catch everything that follows.
  framework.subscribe({ handleEvent: (event, data) => heard.push([event, data]) }, ['goals', 'app_user']);
  // Only the operation and its arguments are recorded, without the plug-in's name. The answer is
  // false for every call.
  vi.spyOn(framework, 'plugin').mockImplementation((_name, operation, args) => {
    heard.push([operation, ...(args as unknown[])]);
    return false;
  });
  vi.spyOn(OrrinMobile, 'logAnalyticsEvent').mockImplementation((...event) => heard.push(event));
  OrrinMobile.framework = framework;
  // The constructor already sets the defaults, but without a framework nothing is announced.
  // `postInit` then attaches the handlers for changes of the level, the points, the guild and the
  // server's events.
  user = new User();
  user.framework = framework;
  user.postInit({});
});
afterEach(() => {
  vi.restoreAllMocks();
});

const quest = (...types: Numeric[]) => ({
  types,
  name: 'Hunter',
  subname: 'Win fights',
  progress: { string_p1: '5/5', string_p2: 'fights', percent: 100 },
  rewards: [{ name: 'Axe', image: 'axe.png', quantity: 2 }],
});

test('numbers and flags that come as text are converted', () => {
  const record = {
    lvl: '9',
    offer_num: '1,200',
    has_email: '0',
    in_faction: 1,
    faction_id: '0',
    gated_features: '0',
    char_sel: '0',
    name: '12',
  };
  // The field decides the conversion, not the text: '0' becomes false in `has_email` but 0 in
  // `faction_id`, and `name` stays the text '12'.
  user.set(record as object);
  expect(user.attributes).toMatchObject({
    lvl: 9,
    offer_num: 1200,
    has_email: false,
    in_faction: true,
    faction_id: 0,
    gated_features: 0,
    char_sel: false,
    name: '12',
  });
});

test('a finished daily quest is shown after the new chest count and before its event', () => {
  // With the card in place, the model finds it by its name and announces the quest on it. The
  // recorder replaces its `progress`, so the card's entry lands between the two events.
  const card = framework.getPersistentView('inline_card', 'InlineCardView');
  if (card) Object.assign(card, { progress: { announce: (...args: unknown[]) => heard.push(['card', ...args]) } });
  user.set({ daily_quest_complete: [quest(3)], loot_chest_count: 4 });
  const shown = {
    quest_name: 'Hunter',
    quest_progress_string_count: '5/5',
    reward_quantity: 2,
    loot_chest_quantity: 4,
    game_lang: { quest_title: 'The Gods Quests' },
  };
  expect(heard).toMatchObject([
    ['set_loot_chest_count', 4],
    ['card', 'daily_quest_complete', shown],
    ['daily_quest_complete', {}],
  ]);
});

// Each row has a title, a record and the expected events. The quest with the types 3 and '12' is
// filtered out, because one suppressed type is enough, even as a text. No quest is left then, so
// the chest count of 4 isn't announced either.
test.each<[string, Partial<PlayerRecord>, unknown[][]]>([
  ['a quest before the cards exist', { daily_quest_complete: [{ name: '', subname: '' }] }, [['daily_quest_complete']]],
  ['a quest shown elsewhere', { daily_quest_complete: [quest(3, '12')], loot_chest_count: 4 }, []],
  ['no quest', { daily_quest_complete: [] }, []],
  ['no quest, written as false', { daily_quest_complete: false as never }, []],
  ['no quest, written as a text', { daily_quest_complete: '' as never }, []],
  ['no quest, written as a map', { daily_quest_complete: {} as never }, []],
  ['progress of the faction quest', { fq_prog_inc: '1' }, [['faction_quest_increment']]],
  ['other progress', { fq_prog_inc: 2 }, []],
  ['another skill point', { skl: 4 }, [['skill_point_updated', 4]]],
  ['the same skill points as a text', { skl: '3' as never }, []],
  ['no locked features any more', { gated_features: false }, [['gated_features_updated', false]]],
  ['a fuller piggy bank', { piggy_bank: { amount: 9, icon_image: 'pig' } }, [['slider_updated']]],
  ['the same piggy bank', { piggy_bank: { amount: 5, icon_image: 'pig', max: 50 } }, []],
])('the events for a record with %s', (_what, record, news) => {
  // These first values cause events of their own, so the list is emptied before the record under
  // test. The rows with `skl` and `piggy_bank` are compared with them; `max` is no part of that
  // comparison.
  user.set({ skl: 3, piggy_bank: { amount: 5, icon_image: 'pig' } });
  heard = [];
  user.set(record);
  // A row without data accepts whatever came with the event, except null and undefined. An
  // expected false is still compared, because `??` only replaces those two.
  expect(heard).toEqual(news.map(([event, data]) => [event, data ?? expect.anything()]));
});

test('listeners for new skill points still read the old ones', () => {
  user.set({ skl: 3 });
  let read: number | undefined;
  framework.subscribe({ handleEvent: () => (read = user.get('skl')) }, 'app_user');
  user.set({ skl: 4 });
  expect([read, user.get('skl')]).toEqual([3, 4]);
});

test('a level-up is reported once, even if the player has signed in several times', () => {
  vi.spyOn(OrrinMobile, 'getLeaderboardId').mockReturnValue('levels');
  vi.spyOn(OrrinMobile, 'getAchievementId').mockImplementation((name) => name === 'level_25' && 'at-25');
  // This second call must first remove the handlers of the first one, or the level-up below would
  // be reported twice.
  user.postInit({});
  // A new level without `lvl_up` isn't a level-up, as when the first record arrives.
  user.set({ lvl: 25 });
  expect(heard).toEqual([]);
  // Level 26 unlocks the achievement for level 25, because the name is built from 26 - 1.
  user.set({ lvl: 26, lvl_up: true, char_id: 2 });
  expect(heard).toEqual([
    ['level_up', { level: 26, character: 2 }],
    ['setUserProperty', 'level', 26],
    ['logEvent', 'fb_mobile_level_achieved'],
    ['submitLeaderboardScore', 'levels', 26],
    ['unlockAchievement', 'at-25'],
  ]);
});

test('points, guilds and events of the game server are reported', () => {
  const events = [
    { name: 'old', is_sent: true },
    { name: 'bought', params: { id: 1 }, value_to_sum: '2.5' },
  ];
  // Backbone stores the whole record before it triggers the change events, so `join_faction` can
  // already read level 7. The event that is marked as sent is skipped.
  user.set({ lvl: 7, in_faction: true, user_fb_events: events });
  user.set({ points_spent: { offer_type: 'refill', offer_cost: '12' }, points_earned: { points: 5 } });
  // The list is handled a second time here. 'bought' was marked as sent the first time, so it
  // appears only once below.
  user.handleUserFacebookEvent();
  expect(heard).toEqual([
    ['join_faction', { level: 7 }],
    ['logEvent', 'bought', { id: 1 }, 2.5],
    ['spend_virtual_currency', { virtual_currency_name: 'points', item_name: 'refill', value: 12 }],
    ['logEvent', 'fb_mobile_spent_credits', {}, 12],
    ['earn_virtual_currency', { virtual_currency_name: 'points', value: 5 }],
  ]);
});

test("the tutorial is kept until the player signs out, and finished stages aren't stored", () => {
  const router = {
    init: vi.fn(),
    doRoute: vi.fn(() => true),
    isInFtue: vi.fn(() => true),
    getCurrentStep: () => '7',
    destroy: vi.fn(),
  };
  // The model gets this router when the first `ftue_key` arrives. Until then it has none and
  // answers false, false and an empty text.
  vi.spyOn(framework, 'newObject').mockReturnValue(router as never);

  expect([user.isInFtue(), user.isOnFTUEStep(7), user.getCurrentFtueStep()]).toEqual([false, false, '']);
  user.set({ ftue_key: 'quest_1', name: 'Olaf' });
  expect(router.doRoute).toHaveBeenCalledExactlyOnceWith('quest_1', {
    from_launch: false,
    draws_screen: true,
    name: 'Olaf',
  });
  expect([user.isInFtue(), user.isOnFTUEStep(7), user.getCurrentFtueStep()]).toEqual([true, true, '7']);

  // False from `doRoute` means that the stage is over. The model then drops `ftue_key` from the
  // record but stores the rest, so 'quest_1' stays while the level becomes 2.
  router.doRoute.mockReturnValue(false);
  user.set({ ftue_key: 'login', lvl: 2 });
  expect([user.get('ftue_key'), user.get('lvl')]).toEqual(['quest_1', 2]);

  expect(router.destroy).not.toHaveBeenCalled();
  // Clearing passes through `set` with `unset`, which counts as no update and announces nothing.
  user.clear({ silent: true });
  expect(router.destroy).toHaveBeenCalledOnce();
  expect([user.ftue_router, user.isInFtue()]).toEqual([null, false]);
});

test('only the first strong item is suggested for equipping', () => {
  // The sums are 15, 10 and 15: a text such as 'x' and a missing value count as 0. The configured
  // limit must therefore lie above 10 and be at most 15.
  const items = [{ att: '10', def: 5 }, { att: 10, def: 'x' }, { att: 15 }];
  expect(items.map((item) => user.shouldDisplayArmingModal(item))).toEqual([true, false, true]);
  // The method only reads this flag and doesn't set it, which is why two items could pass above.
  framework.setFlag('arm_modal_displayed');
  expect(user.shouldDisplayArmingModal({ att: 99 })).toBe(false);
});
