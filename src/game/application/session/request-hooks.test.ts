import { afterEach, expect, test, vi } from 'vitest';
import type { Platform } from '../../../platform';
import { startGame, type Visit } from '../../../testing/game';
import { phone } from '../../../testing/page';
import { fails } from '../../../testing/server';
import { AppConfig } from '../../config';
import { OrrinMobile } from '../index';
import { player } from './player';

const on = (platform: string): Platform => ({ device: { ...phone, platform } });

/** Returns the fields that the game server gets with a request without data. */
async function commonFieldsFor(visit: Visit, link?: string): Promise<object | undefined> {
  const server = await startGame({ ...visit, answers: { load_rivals: {} } });
  const { framework } = OrrinMobile;
  if (link) framework.writeString('open_url', link);
  framework.checkDeepLink();
  await framework.qAjaxRequest('load_rivals');
  return server.requests.at(-1)?.data;
}

afterEach(() => {
  vi.restoreAllMocks();
});

test('every request includes the player, the device and the link that opened the game', async () => {
  const client_version = AppConfig.version;
  expect(await commonFieldsFor({ network: false })).toEqual({ client_version });

  const device = {
    device_platform: 'Android',
    device_version: '14',
    device_manufacturer: 'Google',
    device_model: 'Pixel',
  };
  const player = { access_token: 'token', auth_network: 'pass', oauth2_v3: 'true' };
  const link = { t_1: 'ad', t_2: 'spring', tag: 'kari' };
  const sent = await commonFieldsFor({ device: on('Android') }, 'skarnvaldapp://quest?t_1=ad&t_2=spring&tag=kari');
  expect(sent).toEqual({ client_version, ...device, ...player, ...link });
  expect(OrrinMobile.framework.getString('referral_tag')).toBe('kari');

  expect(await commonFieldsFor({ device: on('iOS') }, 'skarnvaldapp://quest?t_1=ad')).not.toHaveProperty('t_1');
});

test.each([
  ['iOS', 'anon', 'ios/mobile/'],
  ['Android', 'fb', 'fband/mobile/'],
  ['amazon-fireos', 'anon', 'amz/mobile/'],
  ['browser', 'fb', 'fbweb/mobile/'],
] as const)('on %s, signed in with %s, requests go to %s', async (platform, network, folder) => {
  await startGame({ device: on(platform), network });
  const { framework } = OrrinMobile;
  expect(framework.config('base_url')).toBe(framework.config('framework.base_url') + folder);
});

test('a staff account plays as another player until the next start, and requests say so', async () => {
  const server = await startGame();
  const { framework } = OrrinMobile;
  framework.writeString('alt_login_id', '77');
  OrrinMobile.checkAltLoginId();
  await framework.qAjaxRequest('load_home_new/');
  expect(server.requests.at(-1)?.data).toMatchObject({ tessel_force_uid: '77' });
  expect(framework.getString('alt_login_id')).toBe(false);
});

test("the player's record is updated before the caller gets the answer", async () => {
  const server = await startGame();
  server.answers.load_rivals = { user: { lvl: 11 } };
  const { framework } = OrrinMobile;
  const seen = await framework.qAjaxRequest('load_rivals').then(() => player().get('lvl'));
  expect(seen).toBe(11);
});

test("another player's record in an answer is ignored", async () => {
  const server = await startGame();
  const { framework } = OrrinMobile;
  server.answers.load_rivals = { user: { u_id: 1002, lvl: 99 } };
  await framework.qAjaxRequest('load_rivals');
  expect(player().get('lvl')).toBe(10);
  server.answers.load_rivals = { user: { u_id: '1001' as never, lvl: 11 } };
  await framework.qAjaxRequest('load_rivals');
  expect(player().get('lvl')).toBe(11);
});

test.each([
  ['pass', { invalid: true }, true],
  ['gg', { invalid: true, expired_token: true }, true],
  ['fb', { invalid: true, expired_token: true }, false],
] as const)('an answer that ends the session on %s: %o, login screen %s', async (network, envelope, loginScreen) => {
  const server = await startGame({ network });
  const relogin = vi.spyOn(OrrinMobile, 'displayFacebookReloginPrompt').mockResolvedValue();
  const answer = { ...envelope, user: { lvl: 99 }, signed_request: 'renewed' };
  server.answers.load_rivals = answer;
  const { framework } = OrrinMobile;
  await framework.qAjaxRequest('load_rivals');
  expect([player().get('lvl'), player().get('is_valid')]).toEqual([undefined, false]);
  expect(framework.getSignedRequest()).toBe('renewed');
  expect(OrrinMobile.isCurrentContext('initial_login_view')).toBe(loginScreen);
  expect(relogin).toHaveBeenCalledTimes(loginScreen ? 0 : 1);
});

test('screens and failed requests are reported with the first segment of their path', async () => {
  const server = await startGame();
  server.answers['load_quest/7'] = { quests: [] };
  server.answers.load_rivals = fails(500);
  const { framework } = OrrinMobile;
  const screen = vi.spyOn(OrrinMobile, 'setAnalyticsScreen');
  const event = vi.spyOn(OrrinMobile, 'logAnalyticsEvent');
  await framework.qAjaxRequest('load_quest/7');
  await framework.qAjaxRequest('load_quest/7', { dont_track: true });
  expect(screen.mock.calls).toEqual([['ajax_load_quest']]);
  await framework.qAjaxRequest('load_rivals', { dont_track: true }).catch(() => {});
  expect(event.mock.calls).toEqual([['request_error', { screen: 'load_rivals', status: 'connection_404' }]]);
});

test('the game counts as asleep in the background and while offline', async () => {
  await startGame();
  expect(OrrinMobile.isSleeping()).toBe(false);
  window.isAppBackgrounded = true;
  expect(OrrinMobile.isSleeping()).toBe(true);
  window.isAppBackgrounded = false;
  vi.spyOn(OrrinMobile.framework, 'isConnected').mockReturnValue(false);
  expect(OrrinMobile.isSleeping()).toBe(true);
});
