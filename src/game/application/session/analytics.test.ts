/*
 * Checks what the analytics methods of `OrrinMobile` send, and where. `open` sets up a page with
 * recording fakes in place of both analytics services, then returns a fake game server. The fakes
 * append to the shared `reports`, which is emptied before each test, so the expected arrays also
 * fix the order of calls. Requests go out in the background, so a test has to await
 * `server.idle()` before it looks at them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Platform } from '../../../platform';
import { openPage, phone } from '../../../testing/page';
import { fails, type GameServer, serve } from '../../../testing/server';
import { OrrinMobile } from '../index';

const DAY = 86400;
const NOW = 1_700_000_000;

/** Calls to the analytics service and to the page's own analytics, in order. */
let reports: unknown[][];
/**
 * The first call takes a label and the second the real arguments, so `setUserId(...)` is recorded
 * as `['user id', ...]`. `logEvent` has no label, and its entries start with the event name.
 */
const report =
  (...start: unknown[]) =>
  async (...rest: unknown[]) =>
    void reports.push([...start, ...rest]);
const firebaseAnalytics = {
  logEvent: report(),
  setScreen: report('screen'),
  setUserId: report('user id'),
  setUserProperty: report('property'),
  setEnabled: report('enabled'),
};
const pageAnalytics = { event: report('page event'), pageView: report('page view'), setUserId: report('page user id') };

/**
 * `alt_login_id` is reset here because `OrrinMobile` is shared by the tests, and a value left by
 * one of them would switch off tracking in the next.
 */
async function open(device: Platform): Promise<GameServer> {
  const framework = await openPage({ firebaseAnalytics, pageAnalytics, ...device });
  framework.setConfig('framework_modules', ['zep_firebase_analytics']);
  await framework.qLoadOptionalModules(framework);
  Object.assign(OrrinMobile, { framework, alt_login_id: false });
  return serve({ 'log_tessellytics_event/': {}, 'log_notice/': {} });
}
const session = () => OrrinMobile.framework.getObject('session_object');

beforeEach(() => {
  reports = [];
  // Only `Date` is frozen. Real timers keep running for the asynchronous work that the tests wait
  // for.
  vi.useFakeTimers({ toFake: ['Date'], now: NOW * 1000 });
});
afterEach(() => {
  vi.useRealTimers();
});

// `sign_up` isn't among the server's events, so three calls give three reports but two requests.
// The 120 letters are cut to 100 in the params object itself before it is passed on, which is why
// the server gets the short value too.
test('some events are also sent to the game server, with the same values', async () => {
  const server = await open({ device: phone });
  OrrinMobile.logAnalyticsEvent('sign_up', { method: 'google' });
  OrrinMobile.logAnalyticsEvent('login', { method: 'g'.repeat(120) });
  OrrinMobile.logAnalyticsEvent('ftue_app_initialized');
  await server.idle();
  expect(reports).toEqual([
    ['sign_up', { method: 'google' }],
    ['login', { method: 'g'.repeat(100) }],
    ['ftue_app_initialized', {}],
  ]);
  expect(server.requests.map(({ data }) => data)).toEqual([
    { event_key: 'login', 'event_value[method]': 'g'.repeat(100), deviceUUID: 'device-7' },
    { event_key: 'app_initialized', 'event_value[first]': '1', deviceUUID: 'device-7' },
  ]);
});

/**
 * On a phone this makes two requests, one for `login` and one for the notice. The other three
 * calls don't reach the game server.
 */
function reportEverything(): void {
  OrrinMobile.logAnalyticsEvent('login', { method: 'google' });
  OrrinMobile.setAnalyticsScreen('home');
  OrrinMobile.setAnalyticsUserId(1001);
  OrrinMobile.setAnalyticsUserProperty('level', 7);
  OrrinMobile.logGraylogNotice('odd', { level: 7 });
}
const notice = { method: 'POST', path: 'log_notice/', data: { log_msg: 'odd', 'log_data[level]': '7' } };

test("in a browser, events go to the page's own analytics", async () => {
  const server = await open({});
  reportEverything();
  await server.idle();
  // The user property has no branch for browsers and goes through the plugin even here, so its
  // label comes from `firebaseAnalytics`.
  expect(reports).toEqual([
    ['page event', 'login', { method: 'google' }],
    ['page view', 'home'],
    ['page user id', '1001'],
    ['property', 'level', '7'],
  ]);
  // In a browser the event method returns before it gets to the server's copy, which leaves the
  // notice alone.
  expect(server.requests).toEqual([notice]);
});

// Either condition makes `canTrackAnalytics` return false. Notices don't ask it, so they still go
// out.
test.each([
  ['staff who play as a player', 7, {}],
  ['a test laboratory', false, { build: { isTestLab: true } }],
])('with %s only notices are sent', async (_who, alt_login_id, device) => {
  const server = await open({ device: phone, ...device });
  // This has to follow `open`, which sets `alt_login_id` to false.
  Object.assign(OrrinMobile, { alt_login_id });
  reportEverything();
  await server.idle();
  expect(reports).toEqual([]);
  expect(server.requests).toEqual([notice]);
});

test('failed reports stay silent', async () => {
  const server = await open({ device: phone });
  server.answers = { 'log_tessellytics_event/': fails(500), 'log_notice/': fails(500) };
  const handleEvent = vi.fn();
  OrrinMobile.framework.subscribe({ handleEvent }, 'system');
  reportEverything();
  await server.idle();
  // Both requests were really made, so the silence checked next isn't due to nothing being sent.
  expect(server.requests).toHaveLength(2);
  expect(handleEvent).not.toHaveBeenCalled();
});

test("the first sign-in of an installation has its own event, and the player's properties are set", async () => {
  await open({ device: phone });
  const player = { u_id: 1001, third_party_id: 5, lvl: 7, loyalty_tier: 2, install: 99, in_faction: true };
  const dimensions = { t1t2_custom_dimension: 'a', app_t1t2_custom_dimension: 'b', platform_custom_dimension: 'c' };
  // With this stage stored, the sign-in counts as the first one and moves the stage on to
  // `ftue_sign_up`. The second call below therefore logs a plain `login` without the additional
  // event.
  OrrinMobile.framework.writeString('ftue_tracking', 'ftue_login_prompt');
  OrrinMobile.setUserProperties({ ...player, ...dimensions }, true);
  expect(reports).toEqual([
    ['ftue_sign_up', { method: 'anonymous' }],
    ['sign_up', { method: 'anonymous', first: '1' }],
    ['property', 'network', 'myspace'],
    ['property', 'third_party_id', '5'],
    ['property', 't1t2_user', 'a'],
    ['property', 't1t2_app', 'b'],
    ['property', 'installed_platforms', 'c'],
    ['property', 'in_faction', 'true'],
    ['property', 'loyalty_tier', '2'],
    ['property', 'level', '7'],
    ['user id', '1001'],
    ['property', 'install_time', '99'],
  ]);
  // Without a stored session the first visit is written and the method returns early, so no
  // `active_time` was reported above.
  expect(session()).toEqual({ count: 1, ts: NOW, cts: NOW });

  OrrinMobile.setUserProperties(player, false);
  // The first call left 12 reports, at indexes 0 to 11, so index 12 is the first one of the second
  // call.
  expect(reports[12]).toEqual(['login', { method: 'anonymous' }]);
});

// The rows sit on the limits. After exactly 1800 seconds the visit still goes on, and 1801 start a
// new one. Five days are exactly the inactivity limit of 432000 seconds and don't count as
// inactive yet. Milestones go by the count before it is raised, and days are rounded down: an age
// of `DAY - 1` gives '0'.
test.each([
  { count: 1, away: 1800, age: DAY, events: [] },
  { count: 1, away: 1801, age: DAY - 1, events: [['repeat_user', { days_to_goal: '0' }]] },
  { count: 2, away: 5 * DAY, age: 9 * DAY, events: [] },
  {
    count: 9,
    away: 6 * DAY + 5,
    age: 20 * DAY,
    events: [
      ['inactive_to_active', { inactive_days: '6' }],
      ['regular_user', { days_to_goal: '20' }],
    ],
  },
  { count: 49, away: DAY, age: 99 * DAY, events: [['committed_user', { days_to_goal: '99' }]] },
])(
  'the events for a player who returns after $count visits and $away seconds away',
  async ({ count, away, age, events }) => {
    await open({ device: phone });
    const last = { count, ts: NOW - away, cts: NOW - age };
    OrrinMobile.framework.writeObject('session_object', last);
    OrrinMobile.trackSessionStart();
    const counted = away > 1800;
    expect(reports).toEqual([...events, ...(counted ? [['property', 'active_time', String(NOW)]] : [])]);
    // A visit that goes on leaves the stored session untouched. A new one raises the count and
    // moves `ts`, but keeps the start of the first visit.
    expect(session()).toEqual(counted ? { count: count + 1, ts: NOW, cts: last.cts } : last);
  },
);
