import { afterEach, expect, test, vi } from 'vitest';
import type { Platform } from '../../platform';
import type { CrashReports, Trace } from '../../platform/crash-reports';
import type { FacebookScript } from '../../platform/facebook-sdk';
import type { FacebookLogin } from '../../platform/sign-in';
import { openPage } from '../../testing/page';
import { fails, garbled, serve } from '../../testing/server';
import type { Framework } from '../index';

const on = (platform: string): Platform => ({
  device: { platform, model: 'X', version: '1', manufacturer: 'Y', uuid: 'device-7' },
});
const facebook = (calls: Partial<FacebookLogin>): Platform => ({ facebook: calls as FacebookLogin });
/** Returns a device whose crash reports go to `captureMessage`. */
function reportsTo(captureMessage: CrashReports['captureMessage']): Platform {
  const trace: Trace = { startChild: () => trace, finish() {} };
  return { crashReports: { captureMessage, captureException() {}, startTransaction: () => trace, setScope() {} } };
}
const LOGGED_IN = async () => ({ authResponse: { accessToken: 'fb-token', signedRequest: 'fb-signed' } });

/** Starts the app again on the same device. */
async function restart(device: Platform = {}, saved = localStorage.getItem('saved_auth')) {
  const framework = await openPage(device);
  if (saved !== null) localStorage.setItem('saved_auth', saved);
  const heard: [event: string, data: unknown][] = [];
  framework.subscribe({ handleEvent: (...event: [string, unknown]) => void heard.push(event) }, 'app');
  return { framework, heard };
}
const savedAuth = () => JSON.parse(localStorage.getItem('saved_auth') ?? 'null');
const credentials = (framework: Framework) => [
  framework.getNetwork(),
  framework.getAccessToken(),
  framework.getAuthSecret(),
  framework.getSignedRequest(),
];

afterEach(() => {
  vi.restoreAllMocks();
  localStorage.clear();
  delete window.FB;
  delete window.deviceShell;
});

type Way = 'qAuthFB' | 'qAuthGoogle' | 'qAuthApple' | 'qAuthAmazon' | 'qAuthAnon';

test.each<[Way, Platform, unknown[]]>([
  ['qAuthFB', facebook({ login: LOGGED_IN }), ['fb', 'fb-token', false, 'fb-signed']],
  ['qAuthGoogle', { google: { signIn: async () => ({ token: 'gg-token' }) } }, ['gg', 'gg-token', false, false]],
  [
    'qAuthApple',
    { apple: { getToken: async () => ['aa-token', 'aa-secret'] } },
    ['aa', 'aa-token', 'aa-secret', false],
  ],
  [
    'qAuthAmazon',
    {
      ...on('amazon-fireos'),
      amazon: { login: async () => {}, getToken: async () => ({ access_token: 'amz-token' }) },
    },
    ['anon', 'amz-token', false, false],
  ],
  [
    'qAuthAnon',
    {
      ...on('Android'),
      firebaseAuthentication: { signInAnonymously: async () => {}, getIdToken: async () => 'guest' },
    },
    ['anon', 'guest', false, false],
  ],
])('%s signs the player in, now and at the next start', async (way, device, expected) => {
  const { framework, heard } = await restart(device);
  expect(await framework[way]()).toBe(true);
  expect(credentials(framework)).toEqual(expected);
  expect(heard).toEqual([['user_authenticated', {}]]);

  const next = await restart();
  expect(await next.framework.qCheckAuthStatus()).toBe(true);
  expect(credentials(next.framework)).toEqual(expected);
  expect(next.heard).toEqual([['user_authenticated', {}]]);
});

test.each<Way>(['qAuthFB', 'qAuthGoogle', 'qAuthApple', 'qAuthAmazon', 'qAuthAnon'])(
  '%s fails on devices without the service',
  async (way) => {
    const { framework, heard } = await restart();
    await expect(framework[way]()).rejects.toBe(false);
    expect(heard).toEqual([]);
  },
);

test('the next start signs in with the account that was used last', async () => {
  const entry = (network: string, ts: number) => ({ network, ts, response: { access_token: `${network}-token` } });
  const saved = { fb: entry('fb', 1000), anon: entry('anon', 2000) };
  const { framework } = await restart({}, JSON.stringify(saved));
  await framework.qCheckAuthStatus();
  expect(framework.getAccessToken()).toBe('anon-token');

  expect(await framework.qAuthSaved('gg')).toBe(false);
  expect(await framework.qAuthSaved('fb')).toBe(true);
  const next = await restart();
  await next.framework.qCheckAuthStatus();
  expect(next.framework.getAccessToken()).toBe('fb-token');
});

test.each([
  ['no sign-in was ever saved', null, 'fb'],
  ['the saved record is empty', '{}', false],
  ['the saved sign-in has no token', '{"gg":{"network":"gg","ts":1,"response":{}}}', false],
])('signing in at the start when %s', async (_when, saved, network) => {
  const { framework, heard } = await restart(facebook({ status: LOGGED_IN }), saved);
  expect(await framework.qCheckAuthStatus()).toBe(network !== false);
  expect(framework.getNetwork()).toBe(network);
  expect(heard.map(([event]) => event)).toEqual(network ? ['user_authenticated'] : []);
});

test('a new signed request is saved for the next start, but the sign-in keeps its date', async () => {
  const { framework } = await restart(facebook({ login: LOGGED_IN }));
  await framework.qAuthFB();
  const { ts } = savedAuth().fb;
  vi.setSystemTime(ts + 5000);
  framework.refreshSignedRequest('renewed');
  vi.useRealTimers();
  expect(framework.getSignedRequest()).toBe('renewed');
  expect(savedAuth().fb).toMatchObject({ ts, response: { signed_request: 'renewed' } });
});

test('logging out deletes all saved sign-ins and also logs out of Facebook', async () => {
  const logout = vi.fn(async () => {});
  const { framework, heard } = await restart({
    ...facebook({ login: LOGGED_IN, logout }),
    google: { signIn: async () => ({ token: 'gg-token' }) },
  });
  await framework.qAuthFB();
  await framework.qAuthGoogle();
  expect(await framework.qLogout()).toBe(true);
  expect(logout).toHaveBeenCalledOnce();
  expect(credentials(framework)).toEqual([false, false, false, false]);
  expect(localStorage.getItem('saved_auth')).toBeNull();
  expect(heard.at(-1)).toEqual(['user_logout', {}]);
});

test.each([
  ['was cancelled by the player', { errorMessage: 'User CANCELLED dialog.' }, 0, 0],
  ['belongs to another user of the device', new Error('User logged in as different Facebook user.'), 1, 0],
  ['has no connection', 'no connection', 0, 1],
])('a Facebook login that %s rejects with the reason', async (_how, failure, logouts, reports) => {
  const logout = vi.fn(async () => {});
  const captureMessage = vi.fn();
  const { framework, heard } = await restart({
    ...facebook({ login: () => Promise.reject(failure), logout }),
    ...reportsTo(captureMessage),
  });
  await expect(framework.qAuthFB()).rejects.toBe(failure);
  expect(logout).toHaveBeenCalledTimes(logouts);
  expect(captureMessage).toHaveBeenCalledTimes(reports);
  expect(heard).toEqual([]);
});

test('the sign-in screen is notified if Facebook answers without a token', async () => {
  const { framework, heard } = await restart(facebook({ login: async () => ({}) }));
  expect(await framework.qAuthFB()).toBe(false);
  expect(heard).toEqual([
    ['auth_fail', { login_type: 'fb', event: 'auth_fail', error: 'invalid_token' }],
    ['auth_fail', { login_type: 'fb', event: 'auth_fail', error: undefined }],
  ]);
});

test('on web pages, only players who are not signed in to Facebook yet see its login', async () => {
  const answers = [{ authResponse: null }, await LOGGED_IN()];
  const calls: unknown[] = [];
  const script: Partial<FacebookScript> = {
    init: (options) => calls.push(options),
    getLoginStatus: (callback) => callback(answers.shift() ?? {}),
    login: (callback, { scope }) => {
      calls.push(scope);
      callback({ authResponse: { accessToken: 'asked' } });
    },
  };
  const { framework } = await restart();
  Object.assign(window, { script });
  useScript(framework, scriptOf('window.FB = window.script'));
  expect(await framework.qInitFB()).toBe(true);
  expect(await framework.qAuthFB()).toBe(true);
  expect(framework.getAccessToken()).toBe('asked');
  expect(await framework.qAuthFB()).toBe(true);
  expect(framework.getAccessToken()).toBe('fb-token');
  expect(calls).toEqual([
    expect.objectContaining({ appId: framework.config('facebook.app_id'), version: 'v2.2' }),
    'public_profile,email,user_friends',
  ]);
});

test.each([
  ['is missing', 'blob:nothing'],
  ['holds something else', scriptOf('')],
])('loading a Facebook script that %s fails', async (_what, address) => {
  const { framework } = await restart();
  useScript(framework, address);
  await expect(framework.qInitFB()).rejects.toThrow();
});

function scriptOf(text: string): string {
  return URL.createObjectURL(new Blob([text], { type: 'text/javascript' }));
}
function useScript(framework: Framework, sdk_url: string): void {
  framework.setConfig('facebook_settings', { ...framework.config('facebook_settings'), sdk_url });
}

// --- guests on iOS

const iPhone = (get: () => Promise<{ found: true; value: string } | { found: false }>) => {
  const set = vi.fn(async () => {});
  return { device: { ...on('iOS'), keyStore: { get, set } }, set };
};

test('guests sign in with the token in the key store', async () => {
  const { device, set } = iPhone(async () => ({ found: true, value: 'kept' }));
  const { framework } = await restart(device);
  await framework.qAuthAnon();
  expect(framework.getAccessToken()).toBe('kept');
  expect(set).not.toHaveBeenCalled();
});

test.each([
  ['earlier-version', 'earlier-version'],
  [null, 'device-7'],
])('if the key store is empty and the old token is %s, a guest gets %s', async (stored, token) => {
  const { device, set } = iPhone(async () => ({ found: false }));
  const { framework } = await restart(device);
  if (stored) localStorage.setItem('access_token', stored);
  await framework.qAuthAnon();
  expect(framework.getAccessToken()).toBe(token);
  expect(set.mock.calls).toEqual([['user_id', 'tesselplay', token]]);
});

test('if the key store cannot be read, the guest is not signed in and their token is not overwritten', async () => {
  const { device, set } = iPhone(() => Promise.reject(new Error('locked')));
  const { framework } = await restart(device);
  await expect(framework.qAuthAnon()).rejects.toBe(false);
  expect(set).not.toHaveBeenCalled();
  expect(framework.isAuthenticated()).toBe(false);
});

// --- the portal

const PORTAL = 'https://portal.test/login/';
const askPortal = (framework: Framework) =>
  framework.qAuthPass(PORTAL, 'ylva@example.com', 'hunter2', {
    absolute_url: true,
    data_type: 'html',
    data: { email: 'ylva@example.com', pass: 'hunter2' },
  });

test('the password for the portal is neither stored nor logged', async () => {
  const traces: unknown[] = [];
  for (const level of ['log', 'info', 'warn', 'error'] as const) {
    vi.spyOn(console, level).mockImplementation((...line) => void traces.push(line));
  }
  const { framework } = await restart(reportsTo((...report) => void traces.push(report)));
  framework.activeMonitor();
  framework.setNetworkDebugStatus(true);
  const server = serve({ [PORTAL]: '{"result":true,"access_token":"pp-token","signed_request":"pp-signed"}' });

  expect(await askPortal(framework)).toBe(true);
  expect(credentials(framework)).toEqual(['pass', 'pp-token', false, 'pp-signed']);
  expect(server.requests).toEqual([
    { method: 'POST', path: PORTAL, data: { email: 'ylva@example.com', pass: 'hunter2' } },
  ]);
  for (const answer of [fails(500), garbled('{"access_token":"pp-token', 'text/html')]) {
    server.answers = { [PORTAL]: answer };
    await expect(askPortal(framework)).rejects.toBeDefined();
  }
  expect(JSON.stringify(localStorage)).not.toContain('hunter2');
  expect(traces.length).toBeGreaterThan(0);
  expect(JSON.stringify(traces)).not.toMatch(/hunter2|pp-token/);
});

test.each([
  ['{"result":false,"access_token":"x"}', 'login_failed'],
  ['{"result":true}', 'invalid_token'],
])('the portal answer %s does not sign the player in', async (answer, error) => {
  const { framework, heard } = await restart();
  serve({ [PORTAL]: answer });
  expect(await askPortal(framework)).toBe(false);
  expect(heard).toEqual([['auth_fail', { login_type: 'pass', event: 'auth_fail', error }]]);
});

test('the sign-in screen learns why the portal could not be reached', async () => {
  const { framework, heard } = await restart();
  serve({ [PORTAL]: fails(500) });
  const failure = await askPortal(framework).catch((reason) => reason);
  expect(heard).toEqual([['auth_fail', { login_type: 'pass', event: 'auth_fail', error: failure }]]);
});
