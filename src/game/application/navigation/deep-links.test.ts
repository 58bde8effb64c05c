import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from '../../../platform';
import { startGame } from '../../../testing/game';
import { recordScreens } from '../../../testing/screens';
import { OrrinMobile } from '../index';
import { player } from '../session/player';
import { Router } from './router';

const events = () => {
  const { calls } = vi.mocked(OrrinMobile.logAnalyticsEvent).mock;
  return calls.filter(([name]) => name.startsWith('deeplink_'));
};

beforeEach(() => {
  vi.spyOn(Router, 'redirectWithArray').mockReturnValue();
  vi.spyOn(OrrinMobile, 'logAnalyticsEvent');
});
afterEach(() => {
  vi.restoreAllMocks();
});

test('a link is followed after the first home screen, or when the player returns to the game', async () => {
  const server = await startGame({ network: false });
  const { framework } = OrrinMobile;
  window.handleOpenURL?.('skarnvaldapp://boss/raid/77?t_1=push&t_2=raid', { invite: 'abc' });
  framework.notify('branch_boot_initialized', 'app');
  expect(Router.redirectWithArray).not.toHaveBeenCalled();

  framework.writeObject('saved_auth', { pass: { network: 'pass', ts: 1, response: { access_token: 'token' } } });
  await framework.qCheckAuthStatus();
  await server.idle();
  const params = { t_1: 'push', t_2: 'raid', invite: 'abc' };
  expect(Router.redirectWithArray).toHaveBeenCalledExactlyOnceWith(['boss', 'raid', '77'], params);
  expect(events()).toEqual([['deeplink_redirect', { type: 'boss', tracking: 'push-raid' }]]);
  expect(framework.getDeepLinkParams()).toBe(false);

  window.handleOpenURL?.('skarnvaldapp://gift');
  window.isAppBackgrounded = true;
  framework.notify('branch_resume_initialized', 'app');
  expect(Router.redirectWithArray).toHaveBeenCalledOnce();
  window.isAppBackgrounded = false;
  framework.notify('branch_resume_initialized', 'app');
  expect(Router.redirectWithArray).toHaveBeenLastCalledWith(['gift'], {});
});

test('a link that opens after the session has ended is followed after the next sign-in', async () => {
  const server = await startGame();
  const { framework } = OrrinMobile;
  OrrinMobile.resetUser();
  OrrinMobile.askLogin('invalid_server_response');
  window.handleOpenURL?.('skarnvaldapp://gift');
  framework.notify('branch_resume_initialized', 'app');
  expect(Router.redirectWithArray).not.toHaveBeenCalled();
  framework.notify('user_authenticated', 'app');
  await server.idle();
  expect(Router.redirectWithArray).toHaveBeenCalledExactlyOnceWith(['gift'], {});
});

test('a link that opens during the tutorial is followed after it', async () => {
  await startGame({ answers: { 'load_user/': { user: { u_id: 1001, ftue_key: 'fight_intro' } } } });
  const { framework } = OrrinMobile;
  window.handleOpenURL?.('skarnvaldapp://gift');
  framework.notify('branch_resume_initialized', 'app');
  expect(Router.redirectWithArray).not.toHaveBeenCalled();
  vi.spyOn(player(), 'isInFtue').mockReturnValue(false);
  framework.notify('branch_resume_initialized', 'app');
  expect(Router.redirectWithArray).toHaveBeenCalledExactlyOnceWith(['gift'], {});
});

test('a link that opens the game after a long sleep is followed after the page has reloaded', async () => {
  vi.spyOn(page, 'reload').mockReturnValue();
  await startGame();
  const { framework } = OrrinMobile;
  framework.writeInteger('hxm_sleep_time', 0);
  window.handleOpenURL?.('skarnvaldapp://gift');
  framework.appActivatingCallback();
  framework.notify('branch_resume_initialized', 'app');
  expect(page.reload).toHaveBeenCalledOnce();
  expect(Router.redirectWithArray).not.toHaveBeenCalled();
  expect(framework.getString('open_url')).toBe('skarnvaldapp://gift');
});

/** Follows a link to the gifts in a running game. */
function open(server: string): void {
  window.handleOpenURL?.('skarnvaldapp://gift', { server });
  OrrinMobile.checkDeepLink();
}

test.each([
  ['pass', 'server_2', 'deeplink_redirect'],
  ['pass', 'server_1', 'deeplink_blocked'],
  ['fb', 'server_1', 'deeplink_redirect'],
  ['fb', '<img src=x>', 'deeplink_blocked'],
] as const)('a player signed in with %s follows a link for %s: %s', async (network, server, event) => {
  await startGame();
  const { framework } = OrrinMobile;
  vi.spyOn(framework, 'getNetwork').mockReturnValue(network);
  const asked = recordScreens(framework);
  open(server);
  expect(events()).toEqual([[event, { type: 'gift', tracking: 'none' }]]);
  const blocked = event === 'deeplink_blocked';
  expect(Router.redirectWithArray).toHaveBeenCalledTimes(blocked ? 0 : 1);
  const refusal = `You are following a link intended for ${server.toUpperCase()}. Please login to the alternate game server through More -> My Accounts and try again.`;
  expect(asked).toEqual(blocked ? [['inline_card.render', 'modal', refusal]] : []);
  expect(framework.getDeepLinkArray()).toBe(false);
});

test('links are dropped while they are disabled', async () => {
  await startGame();
  const { framework } = OrrinMobile;
  framework.setFlag('disable_deeplinks');
  open('server_2');
  expect(Router.redirectWithArray).not.toHaveBeenCalled();
  expect(events()).toEqual([]);
  expect([framework.getDeepLinkArray(), framework.getString('open_url')]).toEqual([false, false]);
});
