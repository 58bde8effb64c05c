import $ from 'jquery';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Platform } from '../../../platform';
import { startGame, type Visit } from '../../../testing/game';
import { phone } from '../../../testing/page';
import { tap } from '../../../testing/player';
import { fails, type GameServer, garbled, timesOut } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { showCard } from '../../application/navigation/show-card';
import { AppConfig } from '../../config';

const iphone = { ...phone, platform: 'iOS', version: '17.4' };

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

const arrive = (device?: Platform, answers?: Visit['answers']) => startGame({ device, answers, network: false });
const isSeen = (selector: string) => $(selector).is(':visible');
const type = (email: string, pass: string) => {
  $('#tp_login_email').val(email);
  $('#tp_login_pass').val(pass);
};
/** Opens the form of Tessel Play and submits it. */
async function signIn(server: GameServer, pass = 'fjord'): Promise<void> {
  tap('#tp_login');
  type('kari@example.com', pass);
  tap('.login_submit_login');
  await server.idle();
}

test.each<[string, Platform | undefined, string[]]>([
  ['a browser', undefined, ['fb_login', 'tp_login']],
  ['Android', { device: phone }, ['fb_login', 'gg_login', 'anon_login', 'tp_login']],
  ['iOS', { device: iphone }, ['fb_login', 'aa_login', 'anon_login', 'tp_login']],
  ['an old iOS', { device: { ...iphone, version: '12.5' } }, ['fb_login', 'anon_login', 'tp_login']],
  ['Fire OS', { device: phone, amazonStore: { present: true } }, ['fb_login', 'amz_login', 'tp_login']],
])('the ways to sign in on %s', async (_, device, ways) => {
  await arrive(device);
  const buttons = $('#login_content button').filter(':visible').toArray();
  expect(buttons.map(({ id }) => id)).toEqual(ways);
});

test('a double tap signs in to Tessel Play only once', async () => {
  const server = await arrive(undefined, { 'login_tp_user/': { result: true, access_token: 'token' } });
  tap('#tp_login');
  type('kari@example.com', 'fjord');
  tap('.login_submit_login');
  tap('.login_submit_login');
  await server.idle();
  const asked = server.requests.filter(({ path }) => path === 'login_tp_user/');
  expect(asked.map(({ data }) => [data.email, data.pass])).toEqual([['kari@example.com', 'fjord']]);
  expect(OrrinMobile.isCurrentContext('home_view')).toBe(true);
  expect(isSeen('#login_content')).toBe(false);
  expect($('#tp_login_pass')).toHaveLength(0);
});

test('the password is neither reported nor stored', async () => {
  const captureMessage = vi.fn();
  const trace = { startChild: () => trace, finish() {} };
  const crashReports = { captureMessage, captureException() {}, setScope() {}, startTransaction: () => trace };
  const server = await arrive({ crashReports }, { 'login_tp_user/': fails(500) });
  await signIn(server, 'fjord-7');
  expect(captureMessage).toHaveBeenCalled();
  expect(JSON.stringify([captureMessage.mock.calls, { ...localStorage }])).not.toContain('fjord-7');
});

const WRONG = 'Invalid Email / Password Combination';
const SILENT = "The server can't be reached. Please try again.";

test.each([
  ['a refusal', { result: false }, WRONG],
  ['a success without a token', { result: true }, WRONG],
  ['a broken server', fails(500), SILENT],
  ['a lost answer', timesOut, SILENT],
  ['an unreadable answer', garbled('<html>'), SILENT],
])('after %s the player sees the reason and only has to type the password again', async (_, answer, text) => {
  const server = await arrive(undefined, { 'login_tp_user/': answer });
  await signIn(server);
  expect($('#loading_panel_text_detail').text()).toBe(text);
  vi.advanceTimersByTime(2000);
  expect(isSeen('#loading_panel')).toBe(false);
  expect(isSeen('#card_container')).toBe(false);
  expect($('#login_error_response:visible').text()).toBe(text);
  expect([$('#tp_login_email').val(), $('#tp_login_pass').val()]).toEqual(['kari@example.com', '']);

  server.answers['login_tp_user/'] = { result: true, access_token: 'token' };
  $('#tp_login_pass').val('fjord');
  tap('.login_submit_login');
  await server.idle();
  expect(OrrinMobile.isCurrentContext('home_view')).toBe(true);
});

test('players see that a sign-in failed and can try again', async () => {
  const service = vi.fn().mockRejectedValueOnce('closed').mockResolvedValue({ token: 'token' });
  const server = await arrive({ device: phone, google: { signIn: service } });
  tap('#gg_login');
  tap('#gg_login');
  await server.idle();
  expect(service).toHaveBeenCalledOnce();
  expect($('.toast').text()).toContain('Sign-in failed.');
  expect(isSeen('#loading_panel')).toBe(false);
  tap('#gg_login');
  await server.idle();
  expect(OrrinMobile.isCurrentContext('home_view')).toBe(true);
});

test('the form keeps its text when the session ends again, until the player closes it', async () => {
  const server = await arrive(undefined, { load_rivals: { invalid: true } });
  tap('#tp_login');
  type('kari@example.com', 'fjord');
  await OrrinMobile.framework.qAjaxRequest('load_rivals');
  await server.idle();
  expect([$('#tp_login_email').val(), $('#tp_login_pass').val()]).toEqual(['kari@example.com', 'fjord']);
  tap('#bb_back_to_login_screen');
  expect(isSeen('#fb_login')).toBe(true);
  tap('#tp_login');
  expect([$('#tp_login_email').val(), $('#tp_login_pass').val()]).toEqual(['', '']);
});

test('the end of a session closes cards, and the form leads back to the other ways to sign in', async () => {
  const server = await startGame({ answers: { load_rivals: { invalid: true } } });
  showCard('modal', 'A gift!');
  await OrrinMobile.framework.qAjaxRequest('load_rivals');
  await server.idle();
  expect(isSeen('#card_container')).toBe(false);
  tap('#tp_login');
  tap('#bb_back_to_login_screen');
  expect(isSeen('#fb_login')).toBe(true);
});

test('the back button closes the password dialog, then the form, also after a refusal', async () => {
  let press = () => {};
  const backButton = { onPress: (handler: () => void) => void (press = handler) };
  const server = await arrive({ device: phone, backButton });
  const portal = `${AppConfig.framework_settings.base_url}web/mobile/login_tp_user/` as `http${string}`;
  server.answers[portal] = { result: false };
  await signIn(server);
  expect($('#login_error_response').text()).toBe(WRONG);
  vi.advanceTimersByTime(2000);
  tap('#forgot_password_link');
  press();
  expect([isSeen('#reset_email'), isSeen('#tp_login_email')]).toEqual([false, true]);
  press();
  expect([isSeen('#tp_login_email'), isSeen('#fb_login')]).toEqual([false, true]);
});

test('closing the form of Tessel Play leads a signed-in player back to the game', async () => {
  await startGame();
  const screen = OrrinMobile.framework.getPersistentView('login_view', 'LoginView');
  if (screen) screen.render({ login_type: 'pass', event: 'auth_attempt' });
  expect(isSeen('#tp_login_email')).toBe(true);
  tap('#bb_back_to_login_screen');
  expect(isSeen('#login_content')).toBe(false);
});

test.each([
  ['gives a reason', { txn: false, msg: 'No <b>such</b> player' }, 'No such player'],
  ['gives no reason', { txn: false }, 'Unable to reset password'],
  ['sends an unreadable answer', garbled('null'), 'Unable to reset password'],
])('the dialog says that the password cannot be reset if the server %s', async (_, answer, text) => {
  const server = await arrive(undefined, { 'reset_email/': answer });
  tap('#tp_login');
  tap('#forgot_password_link');
  tap('#bb_forgot_password_submit');
  await server.idle();
  expect($('#forgot_password_error:visible').text()).toBe(text);
});

test('players can request an e-mail to reset their password', async () => {
  const server = await arrive(undefined, { 'reset_email/': { txn: true } });
  tap('#tp_login');
  tap('#forgot_password_link');
  $('#reset_email').val('kari@example.com');
  tap('#bb_forgot_password_submit');
  await server.idle();
  expect(server.requests.at(-1)).toMatchObject({ path: 'reset_email/', data: { email: 'kari@example.com' } });
  expect($('#secure_acct_email_panel').text()).toContain('Password Reset Email Sent');
  tap('#secure_acct_continue');
  expect([isSeen('#secure_account_bg'), isSeen('#tp_login_email')]).toEqual([false, true]);
});

test('players in a test group with a reward see it on the login screen', async () => {
  await arrive();
  const { framework } = OrrinMobile;
  framework.setConfig('ab_testing', { login_view: { active_groups: ['login_fb_200fp'] } });
  OrrinMobile.displayLoginView('failed_auth');
  expect($('#login_content').text()).toContain('instantly receive 200 FP!');
  expect($('#fb_login').text()).toBe('Sign in with Facebook');
});

test('new players see the story once, and can skip its panels', async () => {
  await arrive();
  const { framework } = OrrinMobile;
  const panels = () => $('#story_board_container [id]').filter(':visible').length;
  framework.setConfig('ftue_story_board_enabled', true);
  OrrinMobile.displayLoginView('failed_auth');
  expect([panels(), isSeen('#fb_login')]).toEqual([1, false]);
  tap('#story_board_container');
  expect(panels()).toBe(2);
  vi.advanceTimersByTime(9000);
  expect(panels()).toBe(5);
  expect(framework.isFlagSet('story_board')).toBe(false);
  vi.advanceTimersByTime(3000);
  expect(isSeen('#fb_login')).toBe(true);
  OrrinMobile.displayLoginView('failed_auth');
  expect($('#story_board_container')).toHaveLength(0);
});
