/*
 * Drives the real `BadgeManager` of a started game with fake timers and a fake server. Polls are
 * observed through the requested paths, whose last two digits tell whether a poll is the first
 * after a pause and whether the running count is odd or even. Other tests skip the timer and hand
 * answers straight to `updatePolledData`, then look at the badges, the listeners or the player.
 */
import $ from 'jquery';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../../testing/server';
import type { PolledData } from '../answers';
import { OrrinMobile } from '../index';
import type { BadgeManager } from './badge-manager';
import { player } from './player';

let server: GameServer;
let badges: BadgeManager;

beforeEach(() => {
  // Only these two functions are faked, so promises still settle by themselves while
  // `server.idle()` is awaited.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * Requests made while the game starts are dropped, so `polls()` lists only what a test itself
 * causes.
 */
async function start(answers: Replies = {}): Promise<void> {
  server = await startGame({ answers });
  server.requests.length = 0;
  badges = OrrinMobile.framework.fetchObject('badges') as BadgeManager;
}
/**
 * The wait for the server matters as much as the clock: the next poll is scheduled only after the
 * answer to the current one, or its failure, has arrived.
 */
async function wait(milliseconds: number): Promise<void> {
  vi.advanceTimersByTime(milliseconds);
  await server.idle();
}
const polls = () => requestedPaths().filter((path) => path.startsWith('get_polled_data/'));

test('polls are 15 seconds apart, and the last digit of the path also counts skipped ones', async () => {
  const slow = held({ quests: [] });
  await start({ 'get_polled_data/0/0/0/0': fails(500), 'get_polled_data/0/0/0/1': {}, 'load_quest/': slow });
  await wait(14_999);
  expect(polls()).toEqual([]);
  await wait(1);
  await wait(15_000);
  expect(polls()).toEqual(['get_polled_data/0/0/0/0', 'get_polled_data/0/0/0/1']);

  OrrinMobile.framework.qAjaxRequest('load_quest/');
  // The clock is moved without `wait`, because the poll has to come due while the quest request is
  // still held.
  vi.advanceTimersByTime(15_000);
  slow.release();
  await server.idle();
  await wait(15_000);
  // The skipped poll raised the count from 3 to 4, so this path ends in (4 + 1) % 2 = 1. Had it
  // not been counted, the digit would be 0.
  expect(polls().slice(2)).toEqual(['get_polled_data/0/0/0/1']);
});

test('polling stops in the background and starts again on waking up', async () => {
  await start({ 'get_polled_data/0/0/1/0': {} });
  badges.goToSleep();
  await wait(60_000);
  badges.wakeUp();
  // Going to sleep again within the 500 milliseconds cancels the poll that `wakeUp` had planned.
  badges.goToSleep();
  await wait(500);
  badges.wakeUp();
  // The second call replaces the timer of the first, so two calls still lead to one poll.
  badges.wakeUp();
  await wait(499);
  expect(polls()).toEqual([]);
  await wait(1);
  expect(polls()).toEqual(['get_polled_data/0/0/1/0']);
});

test('a game that wakes up offline polls once the connection is back', async () => {
  await start();
  badges.goToSleep();
  const offline = vi.spyOn(OrrinMobile, 'isSleeping').mockReturnValue(true);
  badges.wakeUp();
  await wait(500);
  offline.mockRestore();
  await wait(15_000);
  // The poll skipped offline passes its `initial` mark on to the next one, hence the 1 in third
  // place. It was counted as well, which makes the last digit (2 + 1) % 2 = 1.
  expect(polls()).toEqual(['get_polled_data/0/0/1/1']);
});

test('polling stops while the login screen is open', async () => {
  await start({ 'get_polled_data/0/0/0/0': { invalid: true } });
  await wait(15_000);
  // The spy is set after the invalid answer has been handled, so it would catch only a second
  // opening of the login screen.
  const askLogin = vi.spyOn(OrrinMobile, 'displayLoginView');
  await wait(60_000);
  // Even an explicit start sends nothing, because the check for a signed-in player applies to
  // initial polls too.
  badges.loadData();
  expect(polls()).toHaveLength(1);
  expect(askLogin).not.toHaveBeenCalled();
});

// The news counts add up to 50 + 40 + 20 = 110, with the string '40' parsed as a number, and are
// shown as '99+'. A sum of exactly 99 is still written out. `footer_badge` adds messages and
// faction: 60 + 50 = 110.
test.each<[PolledData['notifications'], Record<string, string>]>([
  [{ alliance_count: 3 }, { menu_alert_badge: '3' }],
  [{ feed_count: 50, updates_count: '40', history_count: 20 }, { footer_badge_news: '99+' }],
  [{ feed_count: 99 }, { footer_badge_news: '99' }],
  [
    { message_count: 60, faction_count: 50 },
    { menu_message_badge: '60', menu_faction_badge: '50', footer_badge: '99+' },
  ],
])('the counts %j appear on their badges', async (notifications, shown) => {
  const ids = ['menu_alert_badge', 'menu_message_badge', 'menu_faction_badge', 'footer_badge', 'footer_badge_news'];
  await start();
  $('body').append(ids.map((id) => $('<b class="hide"></b>').attr('id', id)));
  badges.updatePolledData({ notifications });
  // Badges whose sum is 0 keep the class `hide` and drop out here, so `shown` also tells which
  // ones must stay hidden.
  const visible = ids.filter((id) => !$(`#${id}`).hasClass('hide')).map((id) => [id, $(`#${id}`).text()]);
  expect(Object.fromEntries(visible)).toEqual(shown);
});

test("the next player doesn't see the counts of the previous one, not even while signing in", async () => {
  await start();
  $('body').append('<b id="footer_badge"></b>');
  badges.updatePolledData({ notifications: { alliance_count: 4, message_count: 7 } });
  expect($('#footer_badge').text()).toBe('7');
  // The event `session_over` clears the counts and redraws the badges at once, without waiting for
  // another answer.
  OrrinMobile.endSession();
  expect($('#footer_badge').hasClass('hide')).toBe(true);
  badges.updatePolledData({ notifications: { alliance_count: 1 } });
  expect([badges.getAlertCount(), badges.getMessageCount()]).toEqual([1, 0]);
});

test('an answer only changes the counts in it, and runs the listener of the header', async () => {
  await start();
  const listener = vi.fn();
  badges.registerListener('alerts', OrrinMobile.framework.newCallback({ fn: listener, scope: {}, args: [] }));
  badges.updatePolledData({ notifications: { alliance_count: 4, message_count: 7 } });
  // Zero is a valid count and replaces the 4, while 'x' can't be parsed and leaves the 7 in place.
  badges.updatePolledData({ notifications: { alliance_count: 0, message_count: 'x' } });
  badges.updatePolledData(false);
  expect([badges.getAlertCount(), badges.getMessageCount()]).toEqual([0, 7]);
  // An answer of `false` changes no count, but the badges are still redrawn and the listener runs
  // a third time.
  expect(listener).toHaveBeenCalledTimes(3);
});

test('a new handshake is stored and sent to the chat once', async () => {
  await start();
  const chat = OrrinMobile.framework.fetchObject('chat_engine', 'ChatEngine');
  const update = chat && vi.spyOn(chat, 'updateHandshake');
  // The second 'a' equals the code already stored with the player, so it is neither stored nor
  // sent again.
  for (const encoded_handshake of ['a', 'a', 'b']) {
    badges.updatePolledData({ encoded_handshake });
    await server.idle();
  }
  expect(update).toHaveBeenCalledTimes(2);
  expect(player()).toHaveProperty('attributes.encoded_handshake', 'b');
});

// The notice is built before the counts are applied, so an exception over the missing
// `event_data_array` would lose them.
test('the counts are updated even if an event has no data', async () => {
  const top_event = { event_type_code: '2' } as never;
  await start({ 'get_polled_data/0/0/0/0': { top_event, notifications: { message_count: 7 } } });
  await wait(15_000);
  expect(badges.getMessageCount()).toBe(7);
});

test('an event is queued as a notice at the top of the screen', async () => {
  const heard = vi.fn();
  const top_event = { event_type_code: '80', event_data_array: { '%message%': 'The raid begins' } };
  await start({ 'get_polled_data/0/0/0/0': { top_event } });
  OrrinMobile.framework.subscribe({ handleEvent: heard }, 'top_notif');
  await wait(15_000);
  const template_vars = { text: 'The raid begins' };
  expect(heard).toHaveBeenCalledWith('add_to_queue', {
    template_name: 'faction_raid_top_notif_template',
    template_vars,
  });
});
