/*
 * Starts a game against a simulated server, sends it to the background and back with pause() and
 * resume(), and checks what was closed, stored, sent or reloaded. Only Date is faked, so a sleep
 * of hours is one jump of the clock, while promises and timers still run for real. The stored
 * hxm_sleep_time links both halves: pausing writes it, and waking compares it with the clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type Platform, page } from '../../../platform';
import { startGame } from '../../../testing/game';
import { phone } from '../../../testing/page';
import { held } from '../../../testing/server';
import { OrrinMobile } from '../index';
import { BadgeManager } from './badge-manager';

/**
 * The extra 500 ms show that session times drop the fraction: 1_700_000_060.5 seconds must be
 * stored as 1_700_000_060, where rounding would give 061.
 */
const NOW = 1_700_000_000_500;

const pause = () => {
  window.isAppBackgrounded = true;
  OrrinMobile.framework.appResigningCallback();
};
const resume = () => {
  window.isAppBackgrounded = false;
  OrrinMobile.framework.appActivatingCallback();
};

beforeEach(() => {
  vi.spyOn(page, 'reload').mockReturnValue();
  // The next poll would only run after the end of the test.
  vi.spyOn(BadgeManager.prototype, 'wakeUp').mockReturnValue();
  vi.useFakeTimers({ toFake: ['Date'], now: NOW });
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('when the game goes to the background, it stores the time, and closes the chat and polling', async () => {
  await startGame();
  const { framework } = OrrinMobile;
  const chat = framework.getPersistentView('chat', 'ChatView');
  const engine = framework.fetchObject('chat_engine');
  const badges = framework.fetchObject('badges');
  if (!chat || !engine || !badges) throw new Error('the game is not up');
  const closed = vi.spyOn(chat, 'hardClose');
  const disconnected = vi.spyOn(engine, 'disconnect');
  const asleep = vi.spyOn(badges, 'goToSleep');
  vi.setSystemTime(NOW + 60_000);
  pause();
  for (const step of [closed, disconnected, asleep]) expect(step).toHaveBeenCalledOnce();
  expect(framework.getString('hxm_sleep_time')).toBe(String(NOW + 60_000));
  expect(framework.getObject('session_object')).toEqual({ count: 1, ts: 1_700_000_060, cts: 1_700_000_000 });
});

// The limit counts as a long sleep: 17,999 seconds stay below session.reboot_interval, and 18,000
// (five hours) reach it.
test.each([
  [17_999, false],
  [18_000, true],
])('after %i seconds asleep the page reloads: %s', async (seconds, anew) => {
  const server = await startGame({ answers: { load_rivals: {} } });
  pause();
  // Asked for while the game is in the background, this request waits in the queue. A reload
  // leaves it unsent, because qWakeUp then returns before it processes the queue.
  OrrinMobile.framework.qAjaxRequest('load_rivals', { can_queue: true });
  vi.setSystemTime(NOW + seconds * 1000);
  resume();
  await server.idle();
  expect(page.reload).toHaveBeenCalledTimes(anew ? 1 : 0);
  expect(server.requests.some(({ path }) => path === 'load_rivals')).toBe(!anew);
});

test('a player who leaves during the start can continue, however long the game had slept before', async () => {
  const { start } = OrrinMobile;
  // Puts a very old sleep time in place before the real start runs. If that time still counted
  // afterwards, resume() would see about 1.7 billion seconds of sleep and reload. The real `start`
  // is taken out first, since calling the spy from here would never end.
  vi.spyOn(OrrinMobile, 'start').mockImplementation((framework) => {
    framework.writeInteger('hxm_sleep_time', 1);
    start.call(OrrinMobile, framework);
  });
  await startGame();
  resume();
  expect(page.reload).not.toHaveBeenCalled();
});

test('the game wakes up step by step after the queued requests are answered', async () => {
  const refresh = vi.fn();
  const device: Platform = { device: phone, network: { connectionType: 'wifi', refresh } };
  // The answer stays open until release(), which leaves time to check that no step runs before it.
  const answer = held({});
  const server = await startGame({ device, answers: { load_rivals: answer } });
  const steps = (
    ['wakeBadgeManager', 'trackSessionStart', 'playBackgroundMusic', 'qWakeChat', 'clearNotificationBadge'] as const
  ).map((name) => vi.spyOn(OrrinMobile, name));
  pause();
  OrrinMobile.framework.qAjaxRequest('load_rivals', { can_queue: true });
  resume();
  // The refresh comes before the first await in appActivating, so it has already happened when
  // resume() returns.
  expect(refresh).toHaveBeenCalledOnce();
  for (const step of steps) expect(step).not.toHaveBeenCalled();

  answer.release();
  await server.idle();
  // Vitest numbers the calls of all mocks in one sequence, so these numbers can be compared
  // between spies.
  const order = steps.map((step) => step.mock.invocationCallOrder[0] ?? Number.NaN);
  expect(order).toEqual([...order].sort((a, b) => a - b));
  expect(order).not.toContain(Number.NaN);
});

test('the badges are updated after the page was hidden or the computer asleep for a while', async () => {
  await startGame();
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(false);
  // Moves the clock on, runs one check and returns how often the badges were woken by it. The
  // calls build on each other, because detectSleep keeps last_seen between them.
  const wakes = (seconds: number, isHidden: boolean) => {
    vi.mocked(BadgeManager.prototype.wakeUp).mockClear();
    vi.setSystemTime(Date.now() + seconds * 1000);
    hidden.mockReturnValue(isHidden);
    OrrinMobile.detectSleep();
    return vi.mocked(BadgeManager.prototype.wakeUp).mock.calls.length;
  };
  // Hidden checks leave last_seen alone, so the time adds up: 50 + 50 + 3 = 103 seconds at the
  // fourth call, which is over the limit of 60. That call resets last_seen, and the fifth sees
  // only 3 seconds.
  expect([wakes(3, false), wakes(50, true), wakes(50, true), wakes(3, false), wakes(3, false)]).toEqual([
    0, 0, 0, 1, 0,
  ]);
  expect(wakes(3600, false)).toBe(1);
});

test("polling starts again even if the queued requests can't be sent", async () => {
  await startGame();
  const { framework } = OrrinMobile;
  vi.spyOn(framework, 'qProcessRequestQueue').mockRejectedValue('broken');
  const err = vi.spyOn(framework, 'err').mockReturnValue();
  expect(await OrrinMobile.qWakeUp()).toBe(false);
  expect(BadgeManager.prototype.wakeUp).toHaveBeenCalledOnce();
  const message = 'OrrinMobile :: Unable to process network queue on wake';
  expect(err).toHaveBeenCalledWith(message, { error: 'broken' });
});
