import { beforeEach, expect, test, vi } from 'vitest';
import type { Platform } from '../platform';
import { openPage } from '../testing/page';
import { fails, garbled, held, serve, timesOut } from '../testing/server';
import type { EventOn } from './events';
import type { Framework } from './index';
import type { Path } from './names';
import type { RequestOptions } from './network';

let framework: Framework;
let asleep: boolean;
let connectionType: string | undefined;
/** All that the request layer tells others, in order. */
let told: string[];
let reports: unknown[];

const tell = (what: string) => void told.push(what);
const device: Platform = {
  network: {
    get connectionType() {
      return connectionType;
    },
  },
  crashReports: {
    captureException: (error) => tell(`exception ${error}`),
    captureMessage: (...report) => void reports.push(report),
    startTransaction: () => ({ startChild: () => ({ finish() {} }), finish() {} }) as never,
    setScope() {},
  },
};

beforeEach(async () => {
  framework = await openPage(device);
  asleep = false;
  connectionType = 'wifi';
  told = [];
  reports = [];
  framework.setLoadingFunction(() => tell('loading'));
  framework.setLoadedFunction(() => tell(framework.isNetworkUnlocked() ? 'loaded, unlocked' : 'loaded, locked'));
  framework.setResponseCallbackFn(
    () => tell('answer hook'),
    (kind) => tell(`error hook ${kind}`),
  );
  framework.setApplicationSleepStatusFn(() => asleep);
  framework.subscribe({ handleEvent: (...[event]: EventOn<'system'>) => tell(`event ${event}`) }, 'system');
});

/** Sends a request and tells what its caller hears. */
function ask(path: Path, options?: RequestOptions): void {
  framework.qAjaxRequest(path, options).then(
    () => tell(`${path} answered`),
    (reason) => tell(`${path} failed: ${reason}`),
  );
}
const paths = (server: { requests: { path: string }[] }): string[] => server.requests.map(({ path }) => path);

test('an answer goes to the hooks first, then to its caller', async () => {
  const server = serve({ 'load_user/': { new_install: true } });
  ask('load_user/');
  expect(framework.isNetworkUnlocked()).toBe(false);
  await server.idle();
  expect(told).toEqual(['loading', 'loaded, unlocked', 'answer hook', 'load_user/ answered']);
});

const NOT_JSON = 'SyntaxError: the text is not JSON';
test.each([
  ['connection_timeout', timesOut, 'timeout', 0],
  ['connection_zero', fails(0), 'error', 0],
  ['connection_404', fails(503), 'error', 1],
  ['unknown', fails(304), 'notmodified', 1],
  ['json_parse_error', garbled('s3cret page'), 'parsererror', 1],
])('%s: everybody is told once', async (kind, answer, reason, reported) => {
  const server = serve({ 'load_user/': answer });
  ask('load_user/');
  await server.idle();
  expect(told).toEqual([
    'loading',
    'loaded, unlocked',
    `event ${kind}`,
    `error hook ${kind}`,
    `load_user/ failed: ${reason}`,
  ]);
  expect(reports).toHaveLength(reported);
  expect(JSON.stringify(reports)).not.toContain('s3cret');
});

test('no answer while offline is a lost connection', async () => {
  connectionType = 'none';
  const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  const server = serve({ 'load_user/': fails(0) });
  ask('load_user/');
  await server.idle();
  online.mockRestore();
  expect(told).toContain('event connection_lost');
});

test('a text answer that is no JSON is told even of a silent request, and only to the channel and the caller', async () => {
  const server = serve({ 'load_user/': garbled('<p>s3cret</p>', 'text/html') });
  ask('load_user/', { suppress_error_msg: true, suppress_load_fn: true });
  await server.idle();
  expect(told).toEqual(['event json_parse_error', `load_user/ failed: ${NOT_JSON}`]);
  expect(JSON.stringify(reports)).not.toContain('s3cret');
});

test('text is left as it is where the caller wants text', async () => {
  const server = serve({ '/terms': '<p>Be kind</p>' });
  const terms = framework.qAjaxRequest('/terms', { absolute_url: true, dont_parse: true });
  await server.idle();
  expect(await terms).toBe('<p>Be kind</p>');
});

test('a silent request fails without an event', async () => {
  const server = serve({ 'load_user/': timesOut });
  ask('load_user/', { suppress_error_msg: true });
  await server.idle();
  expect(told.slice(2)).toEqual(['error hook connection_timeout', 'load_user/ failed: timeout']);
});

test('the maintenance page is shown as a message', async () => {
  const alert = vi.fn();
  window.deviceShell = { ...device, dialogs: { alert, confirm: () => true } };
  const text = "We're undergoing scheduled maintenance! We'll be right back.";
  const server = serve({ 'load_user/': garbled(`<h1>${text}</h1>`) });
  ask('load_user/');
  await server.idle();
  expect(alert.mock.calls).toEqual([[text]]);
});

test('an answer has 20 seconds, or the time that the request gives it', async () => {
  vi.useFakeTimers();
  serve({ 'load_user/': held({}), 'check_version/': held({}) });
  ask('load_user/');
  ask('check_version/', { ignore_lock: true, timeout: 500 });
  await vi.advanceTimersByTimeAsync(500);
  expect(told.at(-1)).toBe('check_version/ failed: timeout');
  await vi.advanceTimersByTimeAsync(19_499);
  expect(told.at(-1)).toBe('check_version/ failed: timeout');
  await vi.advanceTimersByTimeAsync(1);
  expect(told.at(-1)).toBe('load_user/ failed: timeout');
  vi.useRealTimers();
});

test('while a request runs, only those that ignore the lock go out, and their end frees it', async () => {
  const first = held({});
  const server = serve({ 'load_user/': first, 'get_polled_data/': {}, 'check_version/': {} });
  ask('load_user/');
  ask('check_version/');
  ask('get_polled_data/', { ignore_lock: true });
  await vi.waitFor(() => expect(told).toContain('get_polled_data/ answered'));
  expect(framework.isNetworkUnlocked()).toBe(true);
  ask('check_version/');
  // A second tap, though the lock is free.
  ask('load_user/');
  framework.stopWaiting();
  ask('load_user/');
  first.release();
  await server.idle();
  expect(paths(server)).toEqual(['load_user/', 'get_polled_data/', 'check_version/']);
  expect(told.filter((what) => what.startsWith('check_version/'))).toHaveLength(1);
});

test('what a sleeping game may keep is sent on waking, one after the other, each with its sign-in', async () => {
  const server = serve({ 'load_user/': {}, 'check_version/': {}, 'get_polled_data/': {} });
  const options = { can_queue: true, data: { access_token: 's3cret' } };
  asleep = true;
  ask('get_polled_data/');
  ask('load_user/', options);
  ask('check_version/', { can_queue: true });
  ask('get_polled_data/', { dont_sleep: true });
  await server.idle();
  expect(paths(server)).toEqual(['get_polled_data/']);

  asleep = false;
  told = [];
  await framework.qProcessRequestQueue();
  expect(server.requests.slice(1)).toEqual([
    { method: 'POST', path: 'load_user/', data: { access_token: 's3cret' } },
    { method: 'POST', path: 'check_version/', data: {} },
  ]);
  // The continuation of a promise runs only after the next request has taken the lock.
  expect(told.indexOf('load_user/ answered')).toBeGreaterThan(told.lastIndexOf('loading'));
  expect(options.data).toEqual({ access_token: 's3cret' });
});

test('a connection that is back sends what was kept, and a replay halted by its loss comes to its end', async () => {
  const server = serve({ 'load_user/': {}, 'check_version/': {} });
  asleep = true;
  ask('load_user/', { can_queue: true });
  ask('check_version/', { can_queue: true });
  const replay = framework.qProcessRequestQueue();
  framework.resumeRequestQueue();
  expect(server.requests).toEqual([]);

  asleep = false;
  framework.resumeRequestQueue();
  framework.resumeRequestQueue();
  await replay;
  expect(paths(server).sort()).toEqual(['check_version/', 'load_user/']);
});

test('what was kept waits for a request that has outlived the sleep', async () => {
  const slow = held({});
  const server = serve({ 'check_version/': slow, 'load_user/': {} });
  ask('check_version/');
  asleep = true;
  ask('load_user/', { can_queue: true });
  asleep = false;
  const replay = framework.qProcessRequestQueue();
  slow.release();
  await replay;
  expect(paths(server)).toEqual(['check_version/', 'load_user/']);
});

test('an answer that the sleep has cost is asked for again, unless that could do something twice', async () => {
  const lost = held(timesOut);
  let times = 0;
  const answers = { 'load_user/': () => (times++ ? {} : lost()), 'break_piggy_bank/': lost };
  const server = serve(answers as never);
  ask('load_user/', { ignore_lock: true, repeats: true });
  ask('break_piggy_bank/', { ignore_lock: true, can_queue: true });
  await framework.qProcessRequestQueue();
  lost.release();
  await server.idle();
  expect(paths(server)).toEqual(['load_user/', 'break_piggy_bank/', 'load_user/']);
  expect(told).toContain('load_user/ answered');
});

test('what the player has called off is not asked for again after the sleep, and holds up no tap', async () => {
  const lost = held(timesOut);
  const server = serve({ 'load_user/': lost, 'check_version/': {} });
  ask('load_user/', { repeats: true });
  framework.stopWaiting();
  await framework.qProcessRequestQueue();
  lost.release();
  await vi.waitFor(() => expect(told).toContain('load_user/ failed: abort'));
  ask('check_version/');
  await server.idle();
  expect(paths(server)).toEqual(['load_user/', 'check_version/']);
});

test('nobody hears or pays what the last player has asked for', async () => {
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
  expect(answers.filter((answer) => (answer as { invalid?: true }).invalid)).toHaveLength(3);
  expect(paths(server)).toEqual(['load_land/', 'load_loyalty/', 'load_user/']);
  expect(told.filter((what) => what.includes('hook') || what.startsWith('event'))).toEqual(['answer hook']);
});

test('reports of a failure hold no sign-in, and the request keeps its own', async () => {
  const server = serve({ 'load_user/': fails(500, '{"signed_request":"s3cret","msg":"no such player"}') });
  const options = { req_id: 'App.load', data: { pass: 's3cret', name: 'Ylva' } };
  framework.setDataObjectModificationFn((data) => ({ ...data, access_token: 's3cret' }));
  ask('load_user/', options);
  await server.idle();
  expect(server.requests[0]?.data).toEqual({ pass: 's3cret', name: 'Ylva', access_token: 's3cret' });
  expect(options.data.pass).toBe('s3cret');
  const text = JSON.stringify(reports);
  expect(text).toContain('no such player');
  expect(text).toContain('App.load');
  expect(text).not.toContain('s3cret');
});

test('an exception in a hook or in a callback is reported and never becomes a failed connection', async () => {
  const quiet = vi.spyOn(console, 'error').mockReturnValue();
  const fail = () => {
    throw new Error('oops');
  };
  framework.setLoadingFunction(fail);
  framework.setDataObjectModificationFn(fail);
  framework.setResponseCallbackFn(fail, () => tell('error hook'));
  const server = serve({ 'load_user/': {}, 'check_version/': {} });
  const callback = framework.newCallback({ fn: fail, scope: {}, args: [] });
  framework.ajaxRequestWithCallback('load_user/', undefined, callback);
  await server.idle();
  ask('check_version/', { suppress_load_fn: true });
  await server.idle();
  expect(told.filter((what) => what !== 'exception Error: oops')).toEqual([
    'loaded, unlocked',
    'check_version/ answered',
  ]);
  expect(told.filter((what) => what === 'exception Error: oops')).toHaveLength(6);
  quiet.mockRestore();
});

test('text that no form can hold fails alone and frees the lock', async () => {
  const quiet = vi.spyOn(console, 'error').mockReturnValue();
  const server = serve({ 'load_user/': {}, 'check_version/': {} });
  ask('load_user/', { data: { name: 'Ylva \ud83d' } });
  ask('check_version/');
  await server.idle();
  quiet.mockRestore();
  expect(paths(server)).toEqual(['check_version/']);
  expect(told).toContain('load_user/ failed: URIError: URI malformed');
  expect(told.filter((what) => what.startsWith('event'))).toEqual([]);
});

test('callbacks get the answer behind their own arguments; a failure adds nothing', async () => {
  const heard = vi.fn();
  const callback = () => framework.newCallback({ fn: heard, scope: {}, args: ['mine'] });
  const server = serve({ 'load_user/': { new_install: true }, 'check_version/': fails(500) });
  framework.ajaxRequestWithCallback('load_user/', {}, callback(), callback());
  await server.idle();
  framework.ajaxRequestWithCallback('check_version/', {}, callback(), callback());
  await server.idle();
  expect(heard.mock.calls).toEqual([['mine', { new_install: true }], ['mine']]);
});

test.each<[RequestOptions, string, object]>([
  [
    { data: { ids: [3, 4], item: { id: 7, name: 'Æx & bow' }, on: true } },
    'POST',
    { 'ids[]': ['3', '4'], 'item[id]': '7', 'item[name]': 'Æx & bow', on: 'true' },
  ],
  [{ data: {}, method: 'Get' }, 'POST', {}],
  [{ data: { page: 2 }, method: 'get' }, 'GET', { page: '2' }],
])('%j goes out as a form by %s', async (options, method, data) => {
  const server = serve({ 'load_user/': {} });
  ask('load_user/', options);
  await server.idle();
  expect(server.requests).toEqual([{ method, path: 'load_user/', data }]);
});

test('an answer runs as a script only where JSONP was asked for', async () => {
  const page = window as unknown as { hear?: (name: string) => void };
  page.hear = (name) => tell(`ran for ${name}`);
  const script = (name: string) => garbled(`hear(${JSON.stringify(name)})`, 'text/javascript');
  const server = serve({ '/friends': script('friends'), '/news': script('news') });
  await framework.qAjaxRequest('/friends', { absolute_url: true }).catch(() => {});
  expect(told).not.toContain('ran for friends');
  const answer = framework.qAjaxRequest('/news', { absolute_url: true, data_type: 'jsonp', jsonpCallback: 'hear' });
  expect(await answer.catch(String)).toBe(NOT_JSON);
  expect(told).toContain('ran for news');
  expect(paths(server)).toEqual(['/friends', '/news']);
  delete page.hear;
});

test('a request without a path is reported with its options and goes nowhere', () => {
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
