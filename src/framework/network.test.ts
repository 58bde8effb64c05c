/*
 * Exercises the framework's request handling from the outside, through a page opened on a fake
 * device and a fake server that can answer, fail, garble or hold back. Hooks, event subscribers
 * and callers write short strings into one shared list, so a test can check the order of
 * notifications as well as their presence. Reports go to a second list, which is searched for
 * leaked credentials. Both lists, the sleep flag and the connection type are module variables that
 * the device and the hooks read when called, so a test can change them midway. The setup before
 * each test opens a new page and resets them.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { Platform } from '../platform';
import { openPage } from '../testing/page';
import { fails, garbled, held, serve, timesOut } from '../testing/server';
import type { EventOn } from './events';
import type { Framework } from './index';
import type { Path } from './names';
import type { RequestOptions } from './network';

let framework: Framework;
/**
 * Read through the sleep hook whenever a request is about to be sent, so setting it between two
 * calls puts the app to sleep or wakes it.
 */
let asleep: boolean;
let connectionType: string | undefined;
/** Everything that hooks, subscribers and callers were notified of, in order. */
let notes: string[];
/**
 * Each entry is the full argument list of one `captureMessage` call. Exceptions go to `notes`
 * instead.
 */
let reports: unknown[];

const note = (what: string) => void notes.push(what);
const device: Platform = {
  network: {
    // A getter, because the device object is built once: a plain property would keep the value
    // from module load and ignore what a test assigns later.
    get connectionType() {
      return connectionType;
    },
  },
  crashReports: {
    captureException: (error) => note(`exception ${error}`),
    captureMessage: (...report) => void reports.push(report),
    // A sent request opens a transaction and a child step and finishes both on success, so the
    // stub needs both `finish` methods.
    startTransaction: () => ({ startChild: () => ({ finish() {} }), finish() {} }) as never,
    setScope() {},
  },
};

// The lists are emptied after the page has opened and before the hooks are set, so nothing noted
// during start-up counts towards a test.
beforeEach(async () => {
  framework = await openPage(device);
  asleep = false;
  connectionType = 'wifi';
  notes = [];
  reports = [];
  framework.setLoadingFunction(() => note('loading'));
  // Records the lock state at the moment the hook runs. The lock has to be free by then, because
  // views may react to this hook by sending their next request.
  framework.setLoadedFunction(() => note(framework.isNetworkUnlocked() ? 'loaded, unlocked' : 'loaded, locked'));
  framework.setResponseCallbackFn(
    () => note('answer hook'),
    (kind) => note(`error hook ${kind}`),
  );
  framework.setApplicationSleepStatusFn(() => asleep);
  framework.subscribe({ handleEvent: (...[event]: EventOn<'system'>) => note(`event ${event}`) }, 'system');
});

/** Sends a request and records its outcome. */
function ask(path: Path, options?: RequestOptions): void {
  // The promise is deliberately not returned: a dropped request never settles, so a test that
  // awaited it would hang. Tests wait for the server instead.
  framework.qAjaxRequest(path, options).then(
    () => note(`${path} answered`),
    (reason) => note(`${path} failed: ${reason}`),
  );
}
const paths = (server: { requests: { path: string }[] }): string[] => server.requests.map(({ path }) => path);

test('an answer goes to the hooks first, then to its caller', async () => {
  const server = serve({ 'load_user/': { new_install: true } });
  ask('load_user/');
  // The lock is taken synchronously, before `ask` returns. Otherwise a second tap in the same tick
  // would get through.
  expect(framework.isNetworkUnlocked()).toBe(false);
  await server.idle();
  expect(notes).toEqual(['loading', 'loaded, unlocked', 'answer hook', 'load_user/ answered']);
});

const NOT_JSON = 'SyntaxError: the text is not JSON';
// The columns are the failure kind, the server's behaviour, the status text that the caller
// receives, and the number of reports. Any status from 400 up counts as `connection_404`, hence
// the 503. jQuery calls 304 a success, and the success handler redirects it to the error path.
test.each([
  ['connection_timeout', timesOut, 'timeout', 0],
  ['connection_zero', fails(0), 'error', 0],
  ['connection_404', fails(503), 'error', 1],
  ['unknown', fails(304), 'notmodified', 1],
  ['json_parse_error', garbled('s3cret page'), 'parsererror', 1],
])('after %s, the hooks, subscribers and the caller are notified once', async (kind, answer, reason, reported) => {
  const server = serve({ 'load_user/': answer });
  ask('load_user/');
  await server.idle();
  expect(notes).toEqual([
    'loading',
    'loaded, unlocked',
    `event ${kind}`,
    `error hook ${kind}`,
    `load_user/ failed: ${reason}`,
  ]);
  expect(reports).toHaveLength(reported);
  expect(JSON.stringify(reports)).not.toContain('s3cret');
});

// Status 0 alone doesn't tell the two cases apart: it means `connection_zero` while the device is
// connected and `connection_lost` otherwise.
test('a request without an answer while offline counts as a lost connection', async () => {
  connectionType = 'none';
  const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  const server = serve({ 'load_user/': fails(0) });
  ask('load_user/');
  await server.idle();
  // Restored before the assertion, so that a failed expectation doesn't leave the browser offline
  // for the tests that follow.
  online.mockRestore();
  expect(notes).toContain('event connection_lost');
});

// With an HTML content type jQuery reports success, and the parsing afterwards fails. That path
// ignores `suppress_error_msg` and skips the error hook, so just the event and the rejection are
// noted. The event comes first because promise handlers wait until the running code has finished.
test('even for a silent request, subscribers and the caller learn that an answer is not JSON', async () => {
  const server = serve({ 'load_user/': garbled('<p>s3cret</p>', 'text/html') });
  ask('load_user/', { suppress_error_msg: true, suppress_load_fn: true });
  await server.idle();
  expect(notes).toEqual(['event json_parse_error', `load_user/ failed: ${NOT_JSON}`]);
  expect(JSON.stringify(reports)).not.toContain('s3cret');
});

test('an answer is not parsed if the caller asks for text', async () => {
  const server = serve({ '/terms': '<p>Be kind</p>' });
  // Without `dont_parse`, this text would be rejected as invalid JSON.
  const terms = framework.qAjaxRequest('/terms', { absolute_url: true, dont_parse: true });
  await server.idle();
  expect(await terms).toBe('<p>Be kind</p>');
});

test('a silent request fails without an event', async () => {
  const server = serve({ 'load_user/': timesOut });
  ask('load_user/', { suppress_error_msg: true });
  await server.idle();
  // The first two notes are the loading hooks, which `suppress_error_msg` leaves alone. It
  // silences the event, but not the error hook or the rejection.
  expect(notes.slice(2)).toEqual(['error hook connection_timeout', 'load_user/ failed: timeout']);
});

test('the maintenance page is shown as a message', async () => {
  const alert = vi.fn();
  window.deviceShell = { ...device, dialogs: { alert, confirm: () => true } };
  const text = "We're undergoing scheduled maintenance! We'll be right back.";
  const server = serve({ 'load_user/': garbled(`<h1>${text}</h1>`) });
  ask('load_user/');
  await server.idle();
  // The alert shows the fixed sentence, not the response, so the surrounding markup doesn't reach
  // the player.
  expect(alert.mock.calls).toEqual([[text]]);
});

test('requests time out after 20 seconds, or after the time they set themselves', async () => {
  vi.useFakeTimers();
  // Neither answer is ever released, so a timeout is the only way for these requests to end.
  serve({ 'load_user/': held({}), 'check_version/': held({}) });
  ask('load_user/');
  ask('check_version/', { ignore_lock: true, timeout: 500 });
  await vi.advanceTimersByTimeAsync(500);
  expect(notes.at(-1)).toBe('check_version/ failed: timeout');
  // 500 + 19,499 = 19,999 ms, one short of the default limit. The next millisecond must end the
  // first request.
  await vi.advanceTimersByTimeAsync(19_499);
  expect(notes.at(-1)).toBe('check_version/ failed: timeout');
  await vi.advanceTimersByTimeAsync(1);
  expect(notes.at(-1)).toBe('load_user/ failed: timeout');
  vi.useRealTimers();
});

test('while a request is running, only those that ignore the lock are sent, and their end releases it', async () => {
  const first = held({});
  const server = serve({ 'load_user/': first, 'get_polled_data/': {}, 'check_version/': {} });
  ask('load_user/');
  // Dropped, because `load_user/` holds the lock. Its promise stays pending, which is why one
  // outcome for this path is expected at the end.
  ask('check_version/');
  ask('get_polled_data/', { ignore_lock: true });
  await vi.waitFor(() => expect(notes).toContain('get_polled_data/ answered'));
  expect(framework.isNetworkUnlocked()).toBe(true);
  ask('check_version/');
  // A second tap must not send the same request again, although the lock is free.
  ask('load_user/');
  // Frees the lock that `check_version/` has just taken. `load_user/` isn't marked as repeatable,
  // so its path still counts as in progress, and that alone stops the next tap.
  framework.stopWaiting();
  ask('load_user/');
  first.release();
  await server.idle();
  expect(paths(server)).toEqual(['load_user/', 'get_polled_data/', 'check_version/']);
  expect(notes.filter((what) => what.startsWith('check_version/'))).toHaveLength(1);
});

test('requests queued while the app slept are sent when it wakes up, one by one and with their credentials', async () => {
  const server = serve({ 'load_user/': {}, 'check_version/': {}, 'get_polled_data/': {} });
  const options = { can_queue: true, data: { access_token: 's3cret' } };
  asleep = true;
  // Neither `can_queue` nor `repeats` is set, so this one is dropped. The later call with
  // `dont_sleep` accounts for the single request sent.
  ask('get_polled_data/');
  ask('load_user/', options);
  ask('check_version/', { can_queue: true });
  ask('get_polled_data/', { dont_sleep: true });
  await server.idle();
  expect(paths(server)).toEqual(['get_polled_data/']);

  asleep = false;
  notes = [];
  await framework.qProcessRequestQueue();
  expect(server.requests.slice(1)).toEqual([
    { method: 'POST', path: 'load_user/', data: { access_token: 's3cret' } },
    { method: 'POST', path: 'check_version/', data: {} },
  ]);
  // Code that awaits the promise runs only after the next request has taken the lock.
  expect(notes.indexOf('load_user/ answered')).toBeGreaterThan(notes.lastIndexOf('loading'));
  // The queue holds the caller's own options object, so removing credentials from it for a log
  // would also remove them from the request.
  expect(options.data).toEqual({ access_token: 's3cret' });
});

test('queued requests are sent once the connection is back', async () => {
  const server = serve({ 'load_user/': {}, 'check_version/': {} });
  asleep = true;
  ask('load_user/', { can_queue: true });
  ask('check_version/', { can_queue: true });
  // The app still sleeps, so the first entry is taken out, refused and put back at the end. The
  // queue is now `check_version/`, `load_user/`, which is why the paths are sorted before
  // comparing.
  const replay = framework.qProcessRequestQueue();
  framework.resumeRequestQueue();
  expect(server.requests).toEqual([]);

  asleep = false;
  framework.resumeRequestQueue();
  // The first call has already sent an entry and taken the lock. The second must leave the
  // remaining entry queued, since sending it now would drop it.
  framework.resumeRequestQueue();
  await replay;
  expect(paths(server).sort()).toEqual(['check_version/', 'load_user/']);
});

test('queued requests wait for one that was still running when the app woke up', async () => {
  const slow = held({});
  const server = serve({ 'check_version/': slow, 'load_user/': {} });
  ask('check_version/');
  asleep = true;
  ask('load_user/', { can_queue: true });
  asleep = false;
  // The queue finds the lock taken and stops without removing its entry. The end of
  // `check_version/` starts it again, and `replay` resolves after `load_user/` has ended.
  const replay = framework.qProcessRequestQueue();
  slow.release();
  await replay;
  expect(paths(server)).toEqual(['check_version/', 'load_user/']);
});

test('a request whose answer got lost while the app slept is sent again only if that is safe', async () => {
  const lost = held(timesOut);
  let times = 0;
  // `times++` yields 0 on the first call, which gives the lost answer, and 1 on the second, which
  // gives a real one.
  const answers = { 'load_user/': () => (times++ ? {} : lost()), 'break_piggy_bank/': lost };
  const server = serve(answers as never);
  ask('load_user/', { ignore_lock: true, repeats: true });
  ask('break_piggy_bank/', { ignore_lock: true, can_queue: true });
  // The queue is empty, so this resolves at once. What matters is that it marks both running
  // requests as having slept. After the timeout, `repeats` gets `load_user/` sent again, while
  // `can_queue` doesn't do that for `break_piggy_bank/`.
  await framework.qProcessRequestQueue();
  lost.release();
  await server.idle();
  expect(paths(server)).toEqual(['load_user/', 'break_piggy_bank/', 'load_user/']);
  expect(notes).toContain('load_user/ answered');
});

test('a request that the player no longer waits for is not sent again, and does not block their next tap', async () => {
  const lost = held(timesOut);
  const server = serve({ 'load_user/': lost, 'check_version/': {} });
  ask('load_user/', { repeats: true });
  framework.stopWaiting();
  await framework.qProcessRequestQueue();
  lost.release();
  // `stopWaiting` replaces the reason, so the caller hears "abort" instead of "timeout". It also
  // turns `repeats` off, which prevents the resend although the app slept.
  await vi.waitFor(() => expect(notes).toContain('load_user/ failed: abort'));
  ask('check_version/');
  await server.idle();
  expect(paths(server)).toEqual(['load_user/', 'check_version/']);
});

test('requests of one player have no effect on the next one', async () => {
  const late = [held({ msg: 'Bought!' } as never), held(fails(500) as never)];
  const server = serve({
    'load_land/': late[0],
    'load_loyalty/': late[1],
    'load_user/': { new_install: true },
  } as never);
  const answers: unknown[] = [];
  const hear = (path: Path, options?: RequestOptions) =>
    framework.qAjaxRequest(path, { ignore_lock: true, ...options }).then((answer) => answers.push(answer));
  hear('load_land/');
  hear('load_loyalty/');
  asleep = true;
  hear('break_piggy_bank/', { can_queue: true });
  asleep = false;
  framework.abandonRequests();
  hear('load_user/');
  for (const answer of late) answer.release();
  await server.idle();
  await framework.qProcessRequestQueue();
  // Two running requests and one queued request are answered with the session-over object.
  expect(answers.filter((answer) => (answer as { invalid?: true }).invalid)).toHaveLength(3);
  expect(paths(server)).toEqual(['load_land/', 'load_loyalty/', 'load_user/']);
  // The one hook call belongs to the new player's `load_user/`. The late answers are ignored
  // before they reach a hook, because their requests are no longer in the set of sent ones.
  expect(notes.filter((what) => what.includes('hook') || what.startsWith('event'))).toEqual(['answer hook']);
});

test('failure reports contain no credentials, while the request is still sent with them', async () => {
  const server = serve({ 'load_user/': fails(500, '{"signed_request":"s3cret","msg":"no such player"}') });
  const options = { req_id: 'App.load', data: { pass: 's3cret', name: 'Ylva' } };
  framework.setDataObjectModificationFn((data) => ({ ...data, access_token: 's3cret' }));
  ask('load_user/', options);
  await server.idle();
  expect(server.requests[0]?.data).toEqual({ pass: 's3cret', name: 'Ylva', access_token: 's3cret' });
  // Credentials must be removed from a copy, as the caller still owns this object.
  expect(options.data.pass).toBe('s3cret');
  const text = JSON.stringify(reports);
  expect(text).toContain('no such player');
  expect(text).toContain('App.load');
  expect(text).not.toContain('s3cret');
});

test('exceptions in hooks and callbacks are reported, and the request still succeeds', async () => {
  const quiet = vi.spyOn(console, 'error').mockReturnValue();
  const fail = () => {
    throw new Error('oops');
  };
  framework.setLoadingFunction(fail);
  framework.setDataObjectModificationFn(fail);
  framework.setResponseCallbackFn(fail, () => note('error hook'));
  const server = serve({ 'load_user/': {}, 'check_version/': {} });
  const callback = framework.newCallback({ fn: fail, scope: {}, args: [] });
  framework.ajaxRequestWithCallback('load_user/', undefined, callback);
  await server.idle();
  ask('check_version/', { suppress_load_fn: true });
  await server.idle();
  expect(notes.filter((what) => what !== 'exception Error: oops')).toEqual([
    'loaded, unlocked',
    'check_version/ answered',
  ]);
  // The first request adds four: the data hook, the loading hook, the answer hook and the
  // callback. The second adds two, the data hook and the answer hook, because it skips the loading
  // hook and its caller doesn't throw.
  expect(notes.filter((what) => what === 'exception Error: oops')).toHaveLength(6);
  quiet.mockRestore();
});

test('a request with text that cannot be encoded fails and releases the lock', async () => {
  const quiet = vi.spyOn(console, 'error').mockReturnValue();
  const server = serve({ 'load_user/': {}, 'check_version/': {} });
  // Half of a surrogate pair makes `encodeURIComponent` throw while jQuery builds the form, so
  // `$.ajax` fails before anything is sent. The next request follows in the same tick and needs
  // the lock to be free already.
  ask('load_user/', { data: { name: 'Ylva \ud83d' } });
  ask('check_version/');
  await server.idle();
  quiet.mockRestore();
  expect(paths(server)).toEqual(['check_version/']);
  expect(notes).toContain('load_user/ failed: URIError: URI malformed');
  expect(notes.filter((what) => what.startsWith('event'))).toEqual([]);
});

test('callbacks receive the answer after their own arguments, but nothing after a failure', async () => {
  const heard = vi.fn();
  const callback = () => framework.newCallback({ fn: heard, scope: {}, args: ['mine'] });
  const server = serve({ 'load_user/': { new_install: true }, 'check_version/': fails(500) });
  framework.ajaxRequestWithCallback('load_user/', {}, callback(), callback());
  await server.idle();
  framework.ajaxRequestWithCallback('check_version/', {}, callback(), callback());
  await server.idle();
  // Both callbacks share one function, so two calls for two requests show that each request ran
  // just one of them.
  expect(heard.mock.calls).toEqual([['mine', { new_install: true }], ['mine']]);
});

// Form fields carry text, so numbers and booleans arrive as strings, and jQuery writes nested
// names with brackets. "Get" in mixed case isn't recognised and falls back to POST.
test.each<[RequestOptions, string, object]>([
  [
    { data: { ids: [3, 4], item: { id: 7, name: 'Æx & bow' }, on: true } },
    'POST',
    { 'ids[]': ['3', '4'], 'item[id]': '7', 'item[name]': 'Æx & bow', on: 'true' },
  ],
  [{ data: {}, method: 'Get' }, 'POST', {}],
  [{ data: { page: 2 }, method: 'get' }, 'GET', { page: '2' }],
])('%j is sent as a %s form', async (options, method, data) => {
  const server = serve({ 'load_user/': {} });
  ask('load_user/', options);
  await server.idle();
  expect(server.requests).toEqual([{ method, path: 'load_user/', data }]);
});

test('an answer runs as a script only if the request asked for JSONP', async () => {
  const page = window as unknown as { hear?: (name: string) => void };
  page.hear = (name) => note(`ran for ${name}`);
  const script = (name: string) => garbled(`hear(${JSON.stringify(name)})`, 'text/javascript');
  const server = serve({ '/friends': script('friends'), '/news': script('news') });
  await framework.qAjaxRequest('/friends', { absolute_url: true }).catch(() => {});
  expect(notes).not.toContain('ran for friends');
  const answer = framework.qAjaxRequest('/news', { absolute_url: true, data_type: 'jsonp', jsonpCallback: 'hear' });
  // jQuery takes over the global function while the script loads, then passes the argument on to
  // the original. The answer is therefore the plain string "news", which isn't an object, so it is
  // parsed as JSON and fails.
  expect(await answer.catch(String)).toBe(NOT_JSON);
  expect(notes).toContain('ran for news');
  expect(paths(server)).toEqual(['/friends', '/news']);
  delete page.hear;
});

// The check comes before the lock, the queue and the server, and reports synchronously, so there
// is nothing to wait for. The promise stays pending.
test('a request without a path is reported and not sent', () => {
  const server = serve({});
  ask('' as Path, { req_id: 'QuestView.load' });
  expect(reports).toEqual([
    [
      'Network :: Unable to doRequest. Invalid URL',
      expect.objectContaining({ options: { req_id: 'QuestView.load' } }),
      'warning',
    ],
  ]);
  expect(server.requests).toEqual([]);
});
